#include "engine/scene/Time.h"
#include "progress/GameCoreEvents.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

#include <limits>

using testing::ElementsAre;

namespace {

// A player whose progress tells all that happens.
class Progress : public SavedGame {
protected:
    void SetUp() override
    {
        Time::Reset(true);
        SavedGame::SetUp();
        Begin();
        GameCoreEvents::GameStageStarted += {this, &Progress::TellStarted};
        GameCoreEvents::GameStageCompleted += {this, &Progress::TellCompleted};
        GameCoreEvents::GameStageFailed += {this, &Progress::TellFailed};
        GameCoreEvents::GameLevelFailed += {this, &Progress::TellLevelFailed};
        GameCoreEvents::LevelCompleted += {this, &Progress::TellLevel};
    }

    ~Progress() override
    {
        GameCoreEvents::GameStageStarted -= {this, &Progress::TellStarted};
        GameCoreEvents::GameStageCompleted -= {this, &Progress::TellCompleted};
        GameCoreEvents::GameStageFailed -= {this, &Progress::TellFailed};
        GameCoreEvents::GameLevelFailed -= {this, &Progress::TellLevelFailed};
        GameCoreEvents::LevelCompleted -= {this, &Progress::TellLevel};
    }

    void Begin()
    {
        progress.emplace();
        progress->OnLevelProgress += {this, &Progress::TellProgress};
    }

    std::string Place()
    {
        return std::to_string(progress->CurrentLevel()) + "/" + std::to_string(progress->CurrentStage());
    }

    void Tell(const std::string& what) { told.push_back(what + " at " + Place()); }
    void TellStarted(int stage, bool hasStages) { Tell("started " + std::to_string(stage) + (hasStages ? "+" : "")); }
    void TellCompleted(int stage, bool hasStages)
    {
        Tell("completed " + std::to_string(stage) + (hasStages ? "+" : ""));
    }
    void TellFailed(int stage, bool) { Tell("failed " + std::to_string(stage)); }
    void TellLevelFailed(int level) { Tell("level failed " + std::to_string(level)); }
    void TellLevel() { Tell("level"); }
    void TellProgress(const LevelProgress& p)
    {
        last = p;
        Tell("progress " + std::to_string(static_cast<int>(p.state)) + " of " + std::to_string(p.level) + "/"
             + std::to_string(p.stage) + " attempt " + std::to_string(p.attemptCount));
    }

    std::optional<ProgressManager> progress;
    LevelProgress last;
    std::vector<std::string> told;
};

} // namespace

TEST_F(Progress, TheLastStageOfALevelBeginsTheNext)
{
    progress->OverrideLevel(4);
    progress->OverrideStage(1);
    progress->StartStage(-1, -1, "", true);
    EXPECT_FALSE(progress->CompleteStage(3, 10, -1, ""));
    EXPECT_TRUE(progress->CompleteStage(3, 10, -1, ""));
    EXPECT_THAT(told,
                ElementsAre("progress 0 of 4/1 attempt 0 at 4/1", "started 1+ at 4/1", "completed 1+ at 4/1",
                            "progress 1 of 4/1 attempt 0 at 4/2", "completed 2+ at 4/2", "level at 5/0",
                            "progress 1 of 4/2 attempt 0 at 5/0"));
    EXPECT_EQ(progress->LastActiveLevel(), 4);
    EXPECT_EQ(progress->LastActiveStage(), 1);

    told.clear();
    EXPECT_TRUE(progress->CompleteStage(1, 0, -1, ""));
    EXPECT_FALSE(progress->CompleteStage(0, 0, -1, ""));
    EXPECT_THAT(told,
                ElementsAre("completed 0 at 5/0", "level at 6/0", "progress 1 of 5/0 attempt -1 at 6/0",
                            "completed 0 at 6/0", "progress 1 of 6/0 attempt -1 at 6/1"));
}

TEST_F(Progress, GoesOnFromAnyNumberThatASaveMayHold)
{
    progress->OverrideLevel(std::numeric_limits<int>::max());
    progress->OverrideStage(std::numeric_limits<int>::min());
    EXPECT_EQ(Place(), "1000000/0");
    EXPECT_FALSE(progress->CompleteStage(3, 0, -1, ""));
    EXPECT_EQ(Place(), "1000000/1");
}

TEST_F(Progress, OutlivesTheProgram)
{
    progress->StartStage(-1, -1, "", true);
    progress->CompleteStage(3, 0, -1, "");
    const std::string attempt = BucketGameCore::GetLevelAttemptId("0", "");
    EXPECT_EQ(attempt.size(), 36u);
    manager->Save(false);
    progress->CompleteStage(3, 0, -1, ""); // killed before this was saved
    SavedGame::Start();
    Begin();
    EXPECT_EQ(Place(), "0/1");
    EXPECT_EQ(BucketGameCore::GetLevelAttemptId("0", ""), attempt);

    progress->StartStage(-1, -1, "", true);
    EXPECT_EQ(last.attemptCount, 1);
    EXPECT_NE(BucketGameCore::GetLevelAttemptId("0", ""), attempt);
    progress->FailStage(0, -1, "", true);
    EXPECT_EQ(Place(), "0/1");
    told.erase(told.begin(), told.end() - 3);
    EXPECT_THAT(told, ElementsAre("failed 1 at 0/1", "level failed 0 at 0/1", "progress 2 of 0/1 attempt 1 at 0/1"));
}

TEST_F(Progress, ALevelTakesTheTimeOfPlayAndAds)
{
    progress->CompleteStage(0, 0, -1, ""); // never started
    EXPECT_EQ(last.playDuration, 0);

    progress->StartStage(-1, -1, "", true);
    Time::Advance(20);
    Time::TurnClock(-86'400); // back by a day
    const auto watchAd = [&](int seconds, bool pausesGame) {
        if (pausesGame)
            progress->DoOnApplicationPause(true);
        Time::Advance(seconds);
        if (pausesGame)
            progress->DoOnApplicationPause(false);
        UseStatsManager::OnAdDisplayedDurationEvent.Raise(seconds * 1000);
    };
    watchAd(7, false);
    watchAd(3, false); // counts as the ad
    progress->DoOnApplicationPause(true);
    Time::Advance(100);
    progress->DoOnApplicationPause(false);
    Time::Advance(10);
    watchAd(1, true);
    progress->CompleteStage(3, 0, -1, "");
    EXPECT_EQ(last.playDuration, 41000);
    EXPECT_EQ(last.adDuration, 4000);

    progress->DoOnApplicationPause(true); // between two stages nothing counts
    progress->StartStage(-1, -1, "", true);
    EXPECT_EQ(last.playDuration, 0);
    Time::Advance(5);
    progress->QuitStage(0, -1, "");
    EXPECT_TRUE(progress->IsStageActive());
    progress->CompleteStage(3, 0, -1, "");
    EXPECT_EQ(last.playDuration, 5000);
}
