#include "game/day/MiniGameManager.h"
#include "progress/GameCoreEvents.h"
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
    EXPECT_THAT(complaints, testing::IsEmpty());
}
