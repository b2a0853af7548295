#include "platform/AnswerLater.h"

#include "engine/core/Guard.h"
#include "engine/Engine.h"

#include <utility>
#include <vector>

namespace {

std::vector<Callback<>> s_waiting;

void Answer()
{
    for (const Callback<>& answer : std::exchange(s_waiting, {}))
        Guard("the answer of a service", answer);
}

} // namespace

void AnswerLater(Callback<> answer)
{
    static const bool isListening = [] {
        Engine::OnTurn += &Answer;
        return true;
    }();
    static_cast<void>(isListening);
    s_waiting.push_back(std::move(answer));
}
