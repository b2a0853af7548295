/*
 * Keeps callbacks in a list and calls those that are due each time the engine raises OnTurn.
 */
#include "platform/AnswerLater.h"

#include "engine/Engine.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"
#include "platform/Http.h"

#include <chrono>
#include <thread>
#include <utility>
#include <vector>

namespace {

struct Waiting {
    Callback<> answer;
    std::int64_t time; // steady milliseconds
};
std::vector<Waiting> s_waiting;

void Answer()
{
    if (s_waiting.empty())
        return;
    const std::int64_t now = Time::SteadyMilliseconds();
    // The list is emptied before the loop, so an answer that calls AnswerLater adds to the new
    // list and waits for the next turn. Those not yet due are put back.
    for (Waiting& waiting : std::exchange(s_waiting, {}))
        if (waiting.time <= now)
            Guard("the answer of a service", waiting.answer);
        else
            s_waiting.push_back(std::move(waiting));
}

} // namespace

void AnswerLater(Callback<> answer, double seconds)
{
    static const bool isListening = [] {
        Engine::OnTurn += &Answer;
        return true;
    }();
    static_cast<void>(isListening);
    const auto delay = static_cast<std::int64_t>(seconds * 1000);
    // 0.5 seconds become now plus 500; no delay becomes 0, which is due at any turn.
    s_waiting.push_back({std::move(answer), delay > 0 ? Time::SteadyMilliseconds() + delay : 0});
}

void AwaitAnswers(double seconds)
{
    constexpr double Turn = 0.01;
    // Counts turns of 0.01 seconds, so 1 second gives about 100 turns, plus whatever the listeners
    // take.
    for (; (!s_waiting.empty() || Http::IsTelling()) && seconds > 0; seconds -= Turn) {
        if (Time::IsSimulated())
            Time::PassAway(Turn);
        else
            std::this_thread::sleep_for(std::chrono::duration<double>(Turn));
        Engine::OnTurn.Raise();
    }
}

void ForgetAnswers()
{
    s_waiting.clear();
}
