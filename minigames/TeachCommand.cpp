#include "minigames/TeachCommand.h"

#include "boot/AdsAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/script/ScriptCommands.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/Button.h"
#include "engine/window/Display.h"
#include "game/CharacterSelectMiniGame.h"
#include "game/DifficultyManager.h"
#include "game/EnumNames.h"
#include "game/GameLevelManager.h"
#include "game/MiniGameManager.h"
#include "minigames/asktheclass/AskTheClassMiniGameController.h"
#include "minigames/pencil/PencilMiniGameController.h"
#include "minigames/questions/AnswerBox.h"
#include "settings/BaseBank.h"
#include "toolkit/PopUpBase.h"
#include "toolkit/ScreenManager.h"

#include <deque>
#include <optional>
#include <stdexcept>
#include <utility>

namespace {

constexpr int Patience = 240 * 60; // frames for one class

using Strokes = std::vector<std::vector<glm::vec2>>;

// As shares of the box that they are drawn into
const Strokes Tick{{{0.2f, 0.5f}, {0.4f, 0.2f}, {0.85f, 0.85f}}};
const Strokes Cross{{{0.2f, 0.8f}, {0.8f, 0.2f}}, {{0.8f, 0.8f}, {0.2f, 0.2f}}};
const Strokes Scribble{{{0.2f, 0.3f}, {0.4f, 0.9f}, {0.5f, 0.2f}, {0.7f, 0.8f}, {0.8f, 0.3f}, {0.3f, 0.6f}}};

std::string ClassNow()
{
    const GameLevelManager& school = *GameLevelManager::Instance();
    const DifficultyManager& lesson = *DifficultyManager::Instance();
    return "Day " + std::to_string(school.GetLevelNumber() + 1) + ", class " + std::to_string(school.CurrentClass() + 1)
        + ": "
        + (lesson.HasSelectedCatagory() ? NameOf(MiniGameManager::Instance()->GetCurrentMiniGame()) + " about "
                   + NameOf(lesson.CurrentCatagory())
                                        : "the choice of a lesson");
}

std::string WhatThePlayerHas()
{
    const BaseBank& bank = *Riredara::GameCore->bank;
    return "at difficulty " + std::to_string(DifficultyManager::Instance()->GetCurrentDiffValue()) + " with "
        + std::to_string(bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID())) + " coins";
}

// Does one of the things that the screen offers, looks at it again, and so on.
class Child {
public:
    // 1 does all of it right, 0 nothing.
    explicit Child(float shareOfRight)
        : m_shareOfRight(shareOfRight)
    {
    }

    // Once a frame, until so many days are over.
    bool Teach(int days)
    {
        if (GameLevelManager::Exist()) {
            const int day = GameLevelManager::Instance()->GetLevelNumber();
            if (m_class.empty())
                m_lastDay = day + days;
            if (const std::string now = ClassNow(); now != std::exchange(m_class, now)) {
                Log::Message(m_class + ", " + WhatThePlayerHas());
                m_framesInClass = 0;
            }
            if (day >= m_lastDay && m_plan.empty())
                return true;
        }
        if (ScreenManager::Exist() && ScreenManager::Instance()->GetScreenStackCount() > 1)
            throw std::runtime_error("screens lie on each other in " + m_class + ":" + DescribeScreen());
        if (++m_framesInClass > Patience)
            throw std::runtime_error(m_class + " doesn't go on\nOn screen:" + DescribeScreen());
        if (!m_plan.empty()) {
            if (m_plan.front())
                Input::Report(*m_plan.front());
            m_plan.pop_front();
        } else if (--m_framesToLook <= 0) {
            m_framesToLook = Random::Between(5, 40);
            if (Random::Chance(0.1f))
                Input::Report(Key::Back);
            m_plan = Random::Of(Choices());
        }
        return false;
    }

private:
    using Plan = std::deque<std::optional<Touch>>; // what the finger is going to do, frame by frame

    // Buttons, and what else there is to do in each class.
    std::vector<Plan> Choices() const
    {
        std::vector<Plan> choices;
        if (Riredara::Ads && Riredara::Ads->IsAdShowing() && !Random::Chance(0.05f))
            return {{}}; // most films are watched to their end
        const auto* const asking = World::Get().FindFirst<AskTheClassMiniGameController>();
        const std::string verdict = asking && asking->IsDisplayingCorrectAnswer() == DoesRight() ? "Right" : "Wrong";
        ForEachActive<Button>([&](const Button& button) {
            const std::string& name = button.Owner()->Name();
            const bool isOtherVerdict = asking && (name == "Right" || name == "Wrong") && name != verdict;
            const bool isLetterToMakers = name == "Feedback"; // the log tells of it as an error
            if (button.IsInteractable() && !isOtherVerdict && !isLetterToMakers && CanBeTouched(*button.Owner()))
                choices.push_back(Tap(*button.Owner()));
        });
        if (asking)
            ForEachActive<Student>([&](const Student& student) { choices.push_back(Tap(*student.Owner())); });
        ForEachActive<CharacterSelectTeacher>([&](const CharacterSelectTeacher& teacher) {
            if (CanBeTouched(*teacher.Owner()))
                choices.push_back(Tap(*teacher.Owner()));
        });
        ForEachActive<QuestionBase>([&](const QuestionBase& question) {
            if (question.CurrentAnswer() == QuestionBase::Answers::NOT_SET
                && CanBeTouched(*question.GetAnswerBox().Owner()))
                choices.push_back(Mark(question));
        });
        if (World::Get().FindFirst<PencilMiniGameController>() && !PopUpBase::IsTherePopupActive()) {
            const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
            choices.push_back(Draw({{middle, middle}}, Random::Between(30, 150)));
        }
        return choices;
    }

    bool DoesRight() const { return Random::Chance(m_shareOfRight); }

    // Now and then twice, as children do, and perhaps on what has come in its place meanwhile.
    static Plan Tap(const SceneObject& object)
    {
        const Plan once = Draw({{PointOnScreen(object)}});
        if (!Random::Chance(0.3f))
            return once;
        Plan twice = once;
        twice.resize(twice.size() + static_cast<std::size_t>(Random::Between(0, 20)));
        twice.insert(twice.end(), once.begin(), once.end());
        return twice;
    }

    Plan Mark(const QuestionBase& question) const
    {
        Strokes mark = question.CheckIfCorrectAnswer() == DoesRight() ? Tick : Cross;
        if (Random::Chance(0.1f))
            mark = Scribble;
        for (auto& stroke : mark)
            for (glm::vec2& point : stroke)
                point = PointOnScreen(*question.GetAnswerBox().Owner(), point);
        return Draw(mark);
    }

    static Plan Draw(const Strokes& strokes, int framesBetweenPoints = 5)
    {
        Plan plan;
        for (const auto& stroke : strokes) {
            plan.push_back(Touch{0, TouchPhase::Began, stroke.front()});
            for (std::size_t i = 1; i < stroke.size(); ++i)
                for (int frame = 1; frame <= framesBetweenPoints; ++frame) {
                    const float share = static_cast<float>(frame) / static_cast<float>(framesBetweenPoints);
                    plan.push_back(Touch{0, TouchPhase::Moved, glm::mix(stroke[i - 1], stroke[i], share)});
                }
            plan.push_back(Touch{0, TouchPhase::Ended, stroke.back()});
        }
        return plan;
    }

    float m_shareOfRight;
    int m_lastDay = 0;
    std::string m_class; // empty until the school is there
    int m_framesInClass = 0;
    int m_framesToLook = 0;
    Plan m_plan;
};

ScriptPlayer::Command Teach(float shareOfRight)
{
    return [shareOfRight, child = std::optional<Child>()](const ScriptPlayer& player, const auto& words) mutable {
        if (player.FramesInLine() == 0)
            child.emplace(shareOfRight);
        return child->Teach(std::stoi(words[1]));
    };
}

} // namespace

void AddTeachCommand()
{
    ScriptPlayer::AddCommand("teach N well", Teach(1));
    ScriptPlayer::AddCommand("teach N badly", Teach(0.1f));
    ScriptPlayer::AddCommand("teach N anyhow", Teach(0.5f));
}
