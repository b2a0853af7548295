#include "engine/animation/Animator.h"
#include "game/day/MiniGameManager.h"
#include "game/people/StudentManager.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "progress/GameCoreEvents.h"
#include "social/SocialPlatformEvents.h"
#include "tests/minigames/DueClass.h"

namespace {

// The last class of the first day, in which the children are asked.
class PunishedDay : public DueClass {
protected:
    PunishedDay()
        : DueClass(2)
    {
        GameCoreEvents::GameStageStarted += {this, &PunishedDay::CountStage};
    }
    ~PunishedDay() override { GameCoreEvents::GameStageStarted -= {this, &PunishedDay::CountStage}; }
    void CountStage(int, bool) { ++stages; }

    int stages = 0;
};

} // namespace

TEST_F(PunishedDay, HasOneStageForItsLastClassAndNoQuestionOverThePunished)
{
    GameplayEvents::GameStarted.Raise();
    Pass(1);
    MiniGameManager::Instance()->SetUpForPunishment({});
    Pass(2);
    EXPECT_TRUE(World::Get().Find("Punishment/Decision"));
    EXPECT_FALSE(World::Get().Find("AskTheClass/Question"));
    EXPECT_EQ(stages, 1);

    GameplayEvents::TrapdoorButtonPressed.Raise(1);
    Pass(0.1);
    for (int i = 0; i < 4; ++i) {
        const auto* const body = StudentManager::Instance()->GetStudentAtIndex(i)->Owner()->GetInChildren<Animator>();
        EXPECT_EQ(body->IsCurrent("Character_TrapDown"), i == 1) << i;
    }
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(PunishedDay, PunishesNobodyOnceThePlayerWasTakenHome)
{
    GameplayEvents::GameStarted.Raise();
    Pass(1);
    MiniGameManager::Instance()->SetUpForPunishment({});
    Pass(0.1);
    SocialPlatformEvents::OnCloudDataRestored.Raise(); // while they still say why they are there
    Pass(1);
    EXPECT_THAT(complaints, testing::IsEmpty());
    MiniGameManager::Instance()->SetUpForPunishment({}); // an ad has ended late
    Pass(1);
    EXPECT_FALSE(World::Get().Find("Punishment/Decision"));
}
