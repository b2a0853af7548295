/*
 * Adds script commands that play whole school days by reporting the touches of one finger. In each
 * frame a child carries on with a held pencil or a queued stroke, or else counts down to its next
 * look, when it gathers what the screen offers and picks one deed at random. Deeds mostly just
 * queue touches, which later frames report one by one. The command is over when the wanted days
 * have passed and the finger is free, and it throws if a class lasts too long.
 */
#include "screens/TeachCommand.h"

#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/script/ScriptCommands.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/Button.h"
#include "engine/window/Display.h"
#include "game/CharacterSelectMiniGame.h"
#include "game/GameLevelManager.h"
#include "minigames/pencil/PencilMiniGameController.h"
#include "minigames/questions/AnswerBox.h"

#include <functional>
#include <memory>
#include <stdexcept>
#include <utility>

namespace {

// That is 14400 frames, four minutes at 60 frames a second.
constexpr int Patience = 240 * 60; // frames for one class
constexpr int LongestLook = 40; // frames between two deeds

enum class Manner { Well, Badly, Anyhow };

// Looks at the screen, does one thing that it offers, and looks again.
class Child {
public:
    Child(Manner manner, int days) : m_manner(manner), m_days(days) { }

    // Once a frame, until all days are over.
    bool Teach()
    {
        // The comma acts first and then returns false: without a school no day is counted, but the
        // child goes on playing.
        if (!GameLevelManager::Exist())
            return Act(), false;
        const GameLevelManager& school = *GameLevelManager::Instance();
        const std::pair now{school.GetLevelNumber(), school.CurrentClass()};
        // The first sight of the school sets the goal: three days begun at level 4 end when level
        // 7 is reached.
        if (m_lastDay < 0)
            m_lastDay = now.first + m_days;
        // The exchange stores the present day and class and gives back the former, so the count
        // starts again when either changes.
        if (now != std::exchange(m_class, now))
            m_framesInClass = 0;
        if (++m_framesInClass > Patience)
            throw std::runtime_error("day " + std::to_string(now.first + 1) + " does not go on after its class "
                                     + std::to_string(now.second) + "\nOn screen:" + DescribeScreen());
        // A finger that is still down finishes first, so that no touch is left without its end.
        if (now.first >= m_lastDay && !m_isHolding && m_stroke.empty())
            return true;
        Act();
        return false;
    }

private:
    using Deed = std::function<void()>;

    void Act()
    {
        // A held pencil comes before queued touches, and both before a new look, so one deed is
        // never mixed with the next.
        if (m_isHolding) {
            HoldPencil();
        } else if (!m_stroke.empty()) {
            Input::Report(m_stroke.front());
            // The count starts at 0, so the very first look comes at once.
            m_stroke.erase(m_stroke.begin());
        } else if (--m_look <= 0) {
            m_look = Random::Between(5, LongestLook);
            // An empty deed is skipped, and the child looks again after the next pause.
            if (const Deed deed = Random::Of(Choices()))
                deed();
        }
    }

    std::vector<Deed> Choices()
    {
        // The deeds hold references to objects of the scene, so they must be run at once, as Act
        // does, and not kept for a later frame.
        std::vector<Deed> choices;
        // The first argument carries no data; it only tells the lambda which component type to
        // look for.
        const auto forEach = [&]<class T>(std::type_identity<T>, auto&& use) {
            for (const SceneObject* root : World::Get().Roots())
                root->ForEachInChildren<T>(false, use);
        };
        forEach(std::type_identity<Button>(), [&](const Button& button) {
            const bool isLetterToMakers = button.Owner()->Name() == "Feedback"; // which they log as an error
            if (button.IsInteractable() && !isLetterToMakers && CanBeTouched(*button.Owner()))
                choices.emplace_back([this, &button] { Tap(*button.Owner()); });
        });
        forEach(std::type_identity<CharacterSelectTeacher>(), [&](const CharacterSelectTeacher& teacher) {
            if (CanBeTouched(*teacher.Owner()))
                choices.emplace_back([this, &teacher] { Tap(*teacher.Owner()); });
        });
        forEach(std::type_identity<QuestionBase>(), [&](const QuestionBase& question) {
            if (question.CurrentAnswer() == QuestionBase::Answers::NOT_SET
                && CanBeTouched(*question.GetAnswerBox().Owner()))
                choices.emplace_back([this, &question] { Mark(question); });
        });
        // Holding is the last resort, when nothing can be tapped or marked. The flag then gives
        // the following frames to HoldPencil.
        if (choices.empty() && World::Get().FindFirst<PencilMiniGameController>())
            choices.emplace_back([this] { m_isHolding = true; });
        return choices;
    }

    // Now and then twice, as children do.
    void Tap(const SceneObject& object)
    {
        // Taken once, so that both taps of a double one fall on the same spot.
        const glm::vec2 point = PointOnScreen(object);
        for (int taps = Random::Chance(0.3f) ? 2 : 1; taps > 0; --taps)
            Draw({point, point});
    }

    void Mark(const QuestionBase& question)
    {
        // The first paper takes only the mark that it explains, so whoever tries the other one has to think again.
        const bool wouldBeRight = question.CheckIfCorrectAnswer() == (m_manner == Manner::Well);
        // Playing well, wouldBeRight ticks a right answer and crosses a wrong one; playing badly,
        // it does the opposite. A coin decides for Anyhow, and also for a question met twice in a
        // row, which would otherwise get the same refused mark again and again.
        const bool isTick = m_manner == Manner::Anyhow || &question == m_marked ? Random::Chance(0.5f) : wouldBeRight;
        m_marked = &question;
        const auto at = [&box = *question.GetAnswerBox().Owner()](float x, float y) {
            return PointOnScreen(box, {x, y});
        };
        if (m_manner == Manner::Anyhow && Random::Chance(0.2f)) {
            Draw({at(0.2f, 0.3f), at(0.4f, 0.9f), at(0.5f, 0.2f), at(0.7f, 0.8f), at(0.8f, 0.3f), at(0.3f, 0.6f)});
        } else if (isTick) {
            Draw({at(0.2f, 0.5f), at(0.4f, 0.2f), at(0.85f, 0.85f)});
        } else {
            // Two strokes, queued one behind the other, so the finger lifts between the lines of
            // the cross.
            Draw({at(0.2f, 0.8f), at(0.8f, 0.2f)});
            Draw({at(0.8f, 0.8f), at(0.2f, 0.2f)});
        }
    }

    // Adds a stroke behind those already queued, one touch for each frame. The points must not be
    // empty. Each stretch between two points becomes five moves, the last of them exactly on the
    // second point: a tap with its two equal points takes 1 + 5 + 1 = 7 frames, a tick with three
    // points 12.
    void Draw(const std::vector<glm::vec2>& points)
    {
        constexpr int FramesBetween = 5;
        m_stroke.push_back({0, TouchPhase::Began, points.front()});
        for (std::size_t i = 1; i < points.size(); ++i)
            for (int frame = 1; frame <= FramesBetween; ++frame)
                m_stroke.push_back({0, TouchPhase::Moved,
                                    glm::mix(points[i - 1], points[i], static_cast<float>(frame) / FramesBetween)});
        m_stroke.push_back({0, TouchPhase::Ended, points.back()});
    }

    // Whoever does it well watches the tip.
    void HoldPencil()
    {
        const auto* const pencils = World::Get().FindFirst<PencilMiniGameController>();
        const bool isGood = pencils && pencils->GetCurrentPencil()->GetState() == PencilTipState::PERFECT;
        // Playing well, the child gives up after 150 frames even if the tip never gets perfect.
        // The others let go by chance, after some 50 frames on average.
        const bool isTired = m_manner == Manner::Well ? m_framesHeld > 150 : Random::Chance(0.02f);
        const bool lifts = !pencils || (m_manner == Manner::Well && isGood) || isTired;
        const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
        // The first frame presses even if there is already a reason to lift, and the next one may
        // lift. So an end is never reported without a beginning.
        Input::Report({0, m_framesHeld == 0 ? TouchPhase::Began : lifts ? TouchPhase::Ended : TouchPhase::Moved, middle});
        m_isHolding = m_framesHeld == 0 || !lifts;
        // Back to 0 after lifting, so that the next hold begins with a press.
        m_framesHeld = m_isHolding ? m_framesHeld + 1 : 0;
    }

    Manner m_manner;
    int m_days;
    int m_lastDay = -1; // unknown until the school is there
    std::pair<int, int> m_class{-1, -1}; // day and class
    int m_framesInClass = 0;
    int m_look = 0; // frames until the next deed
    std::vector<Touch> m_stroke; // what the finger still does, frame by frame
    const QuestionBase* m_marked = nullptr; // last; only to know it again
    bool m_isHolding = false;
    int m_framesHeld = 0;
};

} // namespace

void AddTeachCommand()
{
    constexpr std::pair<const char*, Manner> Manners[] = {
        {"teach N well", Manner::Well}, {"teach N badly", Manner::Badly}, {"teach N anyhow", Manner::Anyhow}};
    for (const auto& [form, manner] : Manners)
        ScriptPlayer::AddCommand(form, [manner, child = std::shared_ptr<Child>()](
                                           const ScriptPlayer& player, const ScriptPlayer::Words& words) mutable {
            // The first frame of a script line makes a new child, with its days and class
            // uncounted; the later frames of that line go on with the same one. The second word
            // has to be a number, or stoi throws.
            if (player.FramesInLine() == 0)
                child = std::make_shared<Child>(manner, std::stoi(words[1]));
            return child->Teach();
        });
}
