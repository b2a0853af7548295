/*
 * Starts a fight, foams its two fighters with counted hits and checks at which hit the class
 * counts as finished.
 */
#include "game/people/Student.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/common/ClassController.h"
#include "minigames/fight/BreakUpFightEvents.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gtest/gtest.h>

TEST(Fight, IsOverWhenBothHaveCooledDown)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::BREAK_UP_FIGHT>);
    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    game.Pass(1);
    GameplayEvents::BreakUpFireExtinguisherPressed.Raise();
    const auto* const fight = World::Get().FindFirst<ClassController>();
    std::vector<Student*> fighters;
    fight->Owner()->ForEachInChildren<Student>(true, [&](Student& student) { fighters.push_back(&student); });
    // The indices below need both fighters, so the test stops here without them.
    ASSERT_EQ(fighters.size(), 2u);
    const auto spray = [](Student* fighter, int hits) {
        while (hits-- > 0)
            GameplayEvents::StudentFoamed.Raise(fighter);
    };
    spray(fighters[0], 101);
    game.Pass(2); // who is cool stays so, and the other one grows hotter again
    spray(fighters[1], 60);
    game.Pass(2);
    // 60 and 45 hits make 105, more than the 101 that were enough for the first fighter, yet the
    // fight goes on because heat came back during the pause. Ten more hits end it.
    spray(fighters[1], 45);
    EXPECT_FALSE(fight->HasFinished());
    spray(fighters[1], 10);
    EXPECT_TRUE(fight->HasFinished());
}
