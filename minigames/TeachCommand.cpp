#include "minigames/TeachCommand.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/script/Moves.h"
#include "engine/script/ScriptCommands.h"
#include "engine/script/ScriptPlayer.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "settings/BaseBank.h"
#include "toolkit/ScreenManager.h"

#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <utility>

namespace {

constexpr int Patience = 240 * 60; // frames for one class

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

std::string WhatThePlayerHas()
{
    const BaseBank& bank = *Riredara::GameCore->bank;
    const Bookings& bookings = Bookings::Get();
    return "at difficulty " + std::to_string(DifficultyManager::Instance()->GetCurrentDiffValue()) + " with "
        + std::to_string(bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID())) + " coins, earned "
        + std::to_string(bookings.earned) + ", spent " + std::to_string(bookings.spent) + ", and "
        + std::to_string(BucketGameplay::UnlockedShopCosmetics().size()) + " things";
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
            if (m_class.empty()) {
                m_lastDay = day + days;
                auto& bookings = Riredara::GameCore->bank->OnTransaction;
                bookings -= &Bookings::Add; // of a line before
                bookings += &Bookings::Add;
            }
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
            if (const auto choices = Moves(Random::Chance(m_shareOfRight)).All(); !choices.empty())
                m_plan = Random::Of(choices);
        }
        return false;
    }

private:
    float m_shareOfRight;
    int m_lastDay = 0;
    std::string m_class; // empty until the school is there
    int m_framesInClass = 0;
    int m_framesToLook = 0;
    Moves::Plan m_plan; // what the finger is going to do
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
