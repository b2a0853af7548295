#include "minigames/TeachCommand.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/script/Moves.h"
#include "engine/script/ScriptCommands.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/Button.h"
#include "engine/window/Display.h"
#include "engine/window/Focus.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "platform/Network.h"
#include "toolkit/screens/ScreenManager.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <optional>
#include <stdexcept>
#include <utility>

namespace {

constexpr int Patience = 1200 * 60; // frames for one class, and the shops before it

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

// What went in and out of the purse, for whoever compares it with what is in there.
struct Bookings {
    std::int64_t earned = 0, spent = 0;

    static Bookings& Get()
    {
        static Bookings s_bookings;
        return s_bookings;
    }
    static void Add(const BaseBank::Transaction& booking)
    {
        (booking.money > 0 ? Get().earned : Get().spent) += std::abs(booking.money);
    }
};

std::size_t ThingsOfPlayer()
{
    return BucketGameplay::UnlockedShopCosmetics().size();
}

std::size_t ClassesWon()
{
    std::size_t won = 0;
    for (int kind = 0; kind < static_cast<int>(MiniGameTypes::COUNT); ++kind)
        won += BucketGameplay::GetMiniGameUnlocked(NameOf(static_cast<MiniGameTypes>(kind)), false);
    return won;
}

std::string WhatThePlayerHas()
{
    const BaseBank& bank = *Riredara::GameCore->bank;
    const Bookings& bookings = Bookings::Get();
    return "at difficulty " + std::to_string(DifficultyManager::Instance()->GetCurrentDiffValue()) + " with "
        + std::to_string(bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID())) + " coins, earned "
        + std::to_string(bookings.earned) + ", spent " + std::to_string(bookings.spent) + ", and "
        + std::to_string(ThingsOfPlayer()) + " things";
}

// How somebody plays who doesn't look: of the buttons beside each other always the first one or the last, or with his
// finger anywhere. A wild one looks, and then does several things at once.
enum class Blind { No, First, Last, Anywhere, Wild };

// Of the buttons on the screen of a class that have others beside them; what a film helps with says nothing of him.
std::optional<glm::vec2> OneOfRow(bool first)
{
    std::map<const SceneObject*, std::vector<glm::vec2>> rows;
    ForEachActive<Button>([&rows](const Button& button) {
        if (button.IsInteractable() && CanBeTouched(*button.Owner()) && !button.Owner()->Find("Film"))
            rows[button.Owner()->Parent()].push_back(PointOnScreen(*button.Owner()));
    });
    for (auto& [parent, row] : rows)
        if (row.size() > 1) {
            std::ranges::sort(row, {}, [](glm::vec2 point) { return point.x - point.y; });
            return first ? row.front() : row.back();
        }
    return {};
}

// Does one of the things that the screen offers, looks at it again, and so on.
class Child {
public:
    // 1 does all of it right, 0 nothing.
    explicit Child(float shareOfRight, Blind blind)
        : m_shareOfRight(shareOfRight)
        , m_blind(blind)
    {
    }

    // Once a frame, until so many days are over.
    bool Teach(int days)
    {
        if (m_blind == Blind::Wild && !GoWild())
            return false;
        if (GameLevelManager::Exist()) {
            const int day = GameLevelManager::Instance()->GetLevelNumber();
            if (m_class.empty()) {
                m_lastDay = day + days;
                auto& bookings = Riredara::GameCore->bank->OnTransaction;
                bookings -= &Bookings::Add; // of a line before
                bookings += &Bookings::Add;
            }
            if (const std::string now = ClassNow(); now != std::exchange(m_class, now)) {
                Log::Message(m_class + ", " + WhatThePlayerHas() + ", after " + std::to_string(m_framesInClass / 60)
                             + " seconds");
                m_framesInClass = 0;
                if (GameLevelManager::Instance()->CurrentClass() == 1) // an evening's present is new, too
                    m_thingsBefore = ThingsOfPlayer();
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
            if (const auto point = TouchBlindly())
                m_plan = {Touch{0, TouchPhase::Began, *point}, Touch{0, TouchPhase::Ended, *point}};
            else if (const auto choices = Look().All(); !choices.empty())
                m_plan = Random::Of(choices);
        }
        return false;
    }

private:
    Moves Look() const
    {
        // Without a network no film comes, however often one asks for it; then he also tries the other way.
        const float shareOfRight = Network::IsReachable() ? m_shareOfRight : std::min(m_shareOfRight, 0.9f);
        return {Random::Chance(shareOfRight), !m_class.empty() && ThingsOfPlayer() <= m_thingsBefore};
    }

    // False while he is away.
    bool GoWild()
    {
        if (!Focus::IsHere()) {
            if (--m_framesAway <= 0)
                Focus::Set(true);
            return false;
        }
        TellPurse();
        for (const Touch& lifted : std::exchange(m_lifted, {}))
            Input::Report(lifted);
        if (Random::Chance(1 / 900.0f)) {
            m_framesAway = Random::Between(1, 500);
            Focus::Set(false);
            return false;
        }
        if (Random::Chance(1 / 1500.0f))
            Network::SetSimulated(Random::Chance(0.6f));
        if (m_plan.empty() && Random::Chance(1 / 40.0f))
            PressTwoTogether();
        return true;
    }

    void PressTwoTogether()
    {
        const auto choices = Look().All();
        for (int finger = 0; finger < 2 && !choices.empty(); ++finger)
            if (const auto first = Random::Of(choices).front()) {
                Input::Report(Touch{finger, TouchPhase::Began, first->position});
                m_lifted.push_back(Touch{finger, TouchPhase::Ended, first->position});
            }
    }

    // What has been seen for half a second, the player relies on.
    void TellPurse()
    {
        if (!GameLevelManager::Exist())
            return;
        const GameLevelManager& school = *GameLevelManager::Instance();
        const BaseBank& bank = *Riredara::GameCore->bank;
        const std::string purse = "On day " + std::to_string(school.GetLevelNumber() + 1) + ", class "
            + std::to_string(school.CurrentClass() + 1) + ", the purse shows "
            + std::to_string(bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID())) + " coins beside "
            + std::to_string(ThingsOfPlayer() + ClassesWon()) + " things";
        if (purse != std::exchange(m_purse, purse))
            m_framesOfPurse = 0;
        if (++m_framesOfPurse == 30)
            Log::Message(m_purse);
    }

    std::optional<glm::vec2> TouchBlindly() const
    {
        const Screen* const screen = ScreenManager::Exist() ? ScreenManager::Instance()->GetCurrentScreen() : nullptr;
        if (m_blind == Blind::No || m_blind == Blind::Wild || !screen || screen->Owner()->Name() != "GameScreen(Clone)")
            return {};
        if (m_blind != Blind::Anywhere)
            return OneOfRow(m_blind == Blind::First);
        if (Random::Chance(0.3f))
            return {}; // by chance it is what the class wants
        return glm::vec2(Display::Get().size) * glm::vec2(Random::Between(0.0f, 1.0f), Random::Between(0.0f, 1.0f));
    }

    float m_shareOfRight;
    Blind m_blind;
    int m_lastDay = 0;
    std::size_t m_thingsBefore = 0;
    std::string m_class; // empty until the school is there
    int m_framesInClass = 0;
    int m_framesToLook = 0;
    Moves::Plan m_plan; // what the finger is going to do

    // Of a wild one
    int m_framesAway = 0;
    std::vector<Touch> m_lifted; // in the next frame
    std::string m_purse;
    int m_framesOfPurse = 0;
};

ScriptPlayer::Command Teach(float shareOfRight, Blind blind = Blind::No)
{
    return
        [shareOfRight, blind, child = std::optional<Child>()](const ScriptPlayer& player, const auto& words) mutable {
            if (player.FramesInLine() == 0)
                child.emplace(shareOfRight, blind);
            return child->Teach(std::stoi(words[1]));
        };
}

} // namespace

void AddTeachCommand()
{
    ScriptPlayer::AddCommand("teach N well", Teach(1));
    ScriptPlayer::AddCommand("teach N badly", Teach(0.1f));
    ScriptPlayer::AddCommand("teach N anyhow", Teach(0.5f));
    ScriptPlayer::AddCommand("teach N first", Teach(0.5f, Blind::First));
    ScriptPlayer::AddCommand("teach N last", Teach(0.5f, Blind::Last));
    ScriptPlayer::AddCommand("teach N anywhere", Teach(0.5f, Blind::Anywhere));
    ScriptPlayer::AddCommand("teach N wildly", Teach(0.5f, Blind::Wild));
}
