/*
 * Breaks a class in three ways, by a failing routine, a missing template and a lost reference, and
 * checks that the day goes on regardless. Each test damages the running game, lets time pass and
 * then looks at which class is current and which complaints were made.
 */
#include "engine/fields/ValueType.h"
#include "engine/scene/ComponentType.h"
#include "game/day/GameLevelManager.h"
#include "minigames/common/ClassController.h"
#include "minigames/common/FireExtinguisher.h"
#include "minigames/fight/BreakUpFightEvents.h"
#include "tests/minigames/DayWith.h"
#include "tests/minigames/DueClass.h"

namespace {

class BrokenClass : public DueClass {
protected:
    BrokenClass()
        : DueClass(1)
    {
    }

    static int ClassOfDay() { return GameLevelManager::Instance()->CurrentClass(); }
};

Routine Forget()
{
    co_await Seconds(0.5);
    // Uses a reference to nothing, so the routine fails half a second in. The complaint must name
    // the controller that ran it.
    Ref<SceneObject>()->Destroy();
}

} // namespace

TEST_F(BrokenClass, IsOverWithWhatWasReached)
{
    GameplayEvents::GameStarted.Raise();
    Pass(1);
    auto* const controller = World::Get().FindFirst<ClassController>();
    ASSERT_TRUE(controller);
    controller->StartRoutine(Forget());
    Pass(6);
    EXPECT_TRUE(controller->HasFinished());
    EXPECT_EQ(timesFinished, 1);
    EXPECT_TRUE(World::Get().Find("LevelCompleteScreen(Clone)"));
    EXPECT_THAT(
        complaints,
        testing::ElementsAre(testing::StartsWith("in MarkingController of "), testing::HasSubstr("progress bar")));
}

TEST_F(BrokenClass, IsLeftAtOnceWithoutItsTemplate)
{
    MiniGame& wrapper = *MiniGameManager::Instance()->CurrentMiniGame();
    // The field is found by its name and written through a cast, so the compiler notices neither a
    // changed name nor a changed type.
    void* const named = wrapper.Type().record().FindField("m_miniGamePrefab")->of(&wrapper);
    *static_cast<Resource<Template>*>(named) = {"Prefabs/MiniGames/Markin"};
    MiniGameManager::Instance()->MiniGameComplete(false); // it is set up anew
    Pass(1);
    // Setting up has not moved the day on; only the attempt to start the class does.
    EXPECT_EQ(ClassOfDay(), 1);
    GameplayEvents::GameStarted.Raise();
    Pass(5);
    EXPECT_EQ(timesFinished, 1);
    EXPECT_EQ(ClassOfDay(), 2);
}

TEST(BrokenFight, IsFollowedByTheNextClassThoughItCantClearAway)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::BREAK_UP_FIGHT>);
    // Made after the game, so that it hears only what follows the start.
    const Complaints complaints;
    auto* const controller = World::Get().FindFirst<ClassController>();
    void* const named = controller->Type().record().FindField("m_fireExtinguisher")->of(controller);
    *static_cast<Ref<FireExtinguisher>*>(named) = nullptr;
    GameplayEvents::GameStarted.Raise();
    game.Pass(1);
    GameplayEvents::BreakItUpPressed.Raise();
    game.Pass(10);
    // The second class in the order that GiveDayWith sets.
    EXPECT_EQ(MiniGameManager::Instance()->GetCurrentMiniGame(), MiniGameTypes::MARKING_TEXT);
    EXPECT_NE(World::Get().FindFirst<ClassController>(), nullptr);
    EXPECT_EQ(World::Get().Find("BreakUpFight(Clone)"), nullptr);
    EXPECT_EQ(complaints.size(), 2u);
}
