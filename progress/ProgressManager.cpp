/*
 * Keeps the player's place in the saved game, times the play, and turns the game's reports into
 * events. StartStage opens a stretch on the clock, DoOnApplicationPause moves finished stretches
 * into BucketGameCore, and EndStage adds the saved part to the running one just before the result
 * goes out. Ad lengths arrive from UseStatsManager through TakeAdDuration. StartStage has to come
 * before CompleteStage or FailStage, because it resets the clock their totals are taken from.
 */
#include "progress/ProgressManager.h"

#include "boot/Debugger.h"
#include "engine/scene/Time.h"
#include "progress/GameCoreEvents.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"

#include <algorithm>

namespace {

// A saved game may hold any number.
int NearestPlace(int saved)
{
    // -5 becomes 0 and 2,000,000 becomes 1,000,000. The upper limit also keeps the + 1 in
    // CompleteStage from overflowing.
    return std::clamp(saved, 0, 1'000'000);
}

} // namespace

ProgressManager::ProgressManager()
{
    UseStatsManager::OnAdDisplayedDurationEvent += {this, &ProgressManager::TakeAdDuration};
}
ProgressManager::~ProgressManager()
{
    // The event is static and outlives this object, so without this a later ad would call a
    // destroyed manager.
    UseStatsManager::OnAdDisplayedDurationEvent -= {this, &ProgressManager::TakeAdDuration};
}

int ProgressManager::CurrentLevel() const
{
    return NearestPlace(BucketGameCore::ProgressManagerLevelIndex());
}
int ProgressManager::CurrentStage() const
{
    return NearestPlace(BucketGameCore::ProgressManagerStageIndex());
}
int ProgressManager::LastActiveLevel() const
{
    return BucketGameCore::LastActiveProgressManagerLevelIndex();
}
int ProgressManager::LastActiveStage() const
{
    return BucketGameCore::LastActiveProgressManagerStageIndex();
}

void ProgressManager::StartStage(int stageNumber, int levelNumber, const std::string& levelId, bool hasStages)
{
    // EndStage sets this flag, and then the new attempt begins with empty times. If the run broke
    // off within a stage it is still false, and what the last pause saved counts towards this
    // attempt.
    if (BucketGameCore::LastStageCompleted()) {
        BucketGameCore::SetCurrentLevelDuration(0);
        BucketGameCore::SetCurrentLevelAdWatchedDuration(0);
        BucketGameCore::SetLastStageCompleted(false);
    }
    const int stage = stageNumber < 0 ? CurrentStage() : stageNumber;
    const int level = levelNumber < 0 ? CurrentLevel() : levelNumber;
    m_stageStarted = true;
    m_levelStartTime = Time::SteadyMilliseconds();
    m_adWatchedDurationPerLevel = 0;
    m_adWithinPlay = 0;
    m_totalLevelProgressDuration = 0;
    BucketGameCore::SetLastActiveProgressManagerStageIndex(CurrentStage());
    BucketGameCore::SetLastActiveProgressManagerLevelIndex(CurrentLevel());
    Debugger::Log("StartStage() level: " + std::to_string(level) + ", stage " + std::to_string(stage)
                      + ", level start time " + std::to_string(m_levelStartTime),
                  SharedSystems::GAME_CORE);
    // Saves the new attempt number too, so whoever hears GameStageStarted already finds it.
    SendLevelProgressEvent(level, stage, LevelProgress::State::START, levelId);
    GameCoreEvents::GameStageStarted.Raise(stage, hasStages);
}

bool ProgressManager::CompleteStage(int levelSize, int score, int stageNumber, const std::string& levelId)
{
    // Read before the indexes move: the last stage raises the saved level below, but the event
    // must name the level just finished.
    const int level = CurrentLevel();
    const int stage = stageNumber < 0 ? CurrentStage() : stageNumber;
    Debugger::Log("CompleteStage() score: " + std::to_string(score), SharedSystems::GAME_CORE);
    EndStage();
    GameCoreEvents::GameStageCompleted.Raise(CurrentStage(), levelSize > 1);

    BucketGameCore::SetProgressManagerStageIndex(CurrentStage() + 1);
    // With a levelSize of 3, finishing stage 1 saves 2 and the level goes on; finishing stage 2
    // saves 3, so the stage returns to 0 and the level rises by 1. A levelSize of 0 or less never
    // ends a level.
    const bool isLevelCompleted = levelSize > 0 && CurrentStage() >= levelSize;
    if (isLevelCompleted) {
        Debugger::Log("CompleteStage() All level stages are completed", SharedSystems::GAME_CORE);
        BucketGameCore::SetProgressManagerStageIndex(0);
        BucketGameCore::SetProgressManagerLevelIndex(level + 1);
        GameCoreEvents::LevelCompleted.Raise();
    }
    SendLevelProgressEvent(level, stage, LevelProgress::State::COMPLETE, levelId);
    return isLevelCompleted;
}

void ProgressManager::FailStage(int score, int stageNumber, const std::string& levelId, bool hasStages)
{
    const int stage = stageNumber < 0 ? CurrentStage() : stageNumber;
    Debugger::Log("FailStage() score: " + std::to_string(score), SharedSystems::GAME_CORE);
    EndStage();
    if (hasStages)
        GameCoreEvents::GameStageFailed.Raise(stage, true);
    GameCoreEvents::GameLevelFailed.Raise(CurrentLevel());
    SendLevelProgressEvent(CurrentLevel(), stage, LevelProgress::State::FAIL, levelId);
}

// Does not call EndStage, so the stage stays active, and the next StartStage keeps the times that
// pauses have saved.
void ProgressManager::QuitStage(int score, int stageNumber, const std::string& levelId)
{
    Debugger::Log("QuitStage() score: " + std::to_string(score), SharedSystems::GAME_CORE);
    SendLevelProgressEvent(CurrentLevel(), stageNumber < 0 ? CurrentStage() : stageNumber, LevelProgress::State::QUIT,
                           levelId);
}

void ProgressManager::FailedLevel(int levelNumber)
{
    GameCoreEvents::GameLevelFailed.Raise(levelNumber < 0 ? CurrentLevel() : levelNumber);
}
void ProgressManager::ContinueLevel(int levelNumber, const std::string& continueContext)
{
    GameCoreEvents::GameLevelContinued.Raise(levelNumber < 0 ? CurrentLevel() : levelNumber, continueContext);
}
void ProgressManager::ContinueStage(int levelNumber, int stageNumber, const std::string& continueContext)
{
    GameCoreEvents::GameStageContinued.Raise(levelNumber < 0 ? CurrentLevel() : levelNumber,
                                             stageNumber < 0 ? CurrentStage() : stageNumber, continueContext);
}

void ProgressManager::OverrideLevel(int level)
{
    BucketGameCore::SetProgressManagerLevelIndex(level);
    Debugger::Log("OverrideLevel() newLevel: " + std::to_string(level), SharedSystems::GAME_CORE);
}
void ProgressManager::OverrideStage(int stage)
{
    BucketGameCore::SetProgressManagerStageIndex(stage);
    Debugger::Log("OverrideStage() newStage: " + std::to_string(stage), SharedSystems::GAME_CORE);
}
void ProgressManager::OverrideLastActiveLevel(int level)
{
    BucketGameCore::SetLastActiveProgressManagerLevelIndex(level);
    Debugger::Log("OverrideLastActiveLevel() level: " + std::to_string(level), SharedSystems::GAME_CORE);
}

// Expects pause and resume to alternate: a second pause in a row would add the same stretch again.
void ProgressManager::DoOnApplicationPause(bool pause)
{
    if (!m_stageStarted)
        return;
    const std::int64_t now = Time::SteadyMilliseconds();
    if (pause) {
        // Started at 1,000, with an ad of 30,000 on the clock and a pause at 91,000, this adds
        // 60,000 of play. The ad goes to its own counter below.
        BucketGameCore::SetCurrentLevelDuration(BucketGameCore::CurrentLevelDuration() + now - m_levelStartTime
                                                - m_adWithinPlay);
        BucketGameCore::SetCurrentLevelAdWatchedDuration(BucketGameCore::CurrentLevelAdWatchedDuration()
                                                         + m_adWatchedDurationPerLevel);
        // It is saved now; EndStage adds this field to the saved sum and would count the ad twice.
        m_adWatchedDurationPerLevel = 0;
    } else {
        m_levelStartTime = now;
        m_adWithinPlay = 0;
        Debugger::Log("Level Resume Time after pause :" + std::to_string(now), SharedSystems::GAME_CORE);
    }
}

// The last ad took that long. Of several between two pauses only the last one counts; the others are play. On a phone
// an ad pauses the game, elsewhere the level's clock goes on.
void ProgressManager::TakeAdDuration(std::int64_t milliseconds)
{
    m_adWatchedDurationPerLevel = milliseconds;
    // An ad cannot take more of the clock than has passed on it. If an ad of 30,000 paused the
    // game and the player came back 200 ago, only 200 are taken off; without a pause it is the
    // full 30,000. Without the limit, play would turn negative.
    m_adWithinPlay = std::min(milliseconds, Time::SteadyMilliseconds() - m_levelStartTime);
}

void ProgressManager::EndStage()
{
    m_stageStarted = false;
    const std::int64_t played =
        m_levelStartTime > 0 ? Time::SteadyMilliseconds() - m_levelStartTime - m_adWithinPlay : 0;
    m_totalLevelAdWatchedDuration = BucketGameCore::CurrentLevelAdWatchedDuration() + m_adWatchedDurationPerLevel;
    // Ads are part of the total: 20,000 played since the last pause, 60,000 saved and 30,000 of
    // ads make 110,000.
    m_totalLevelProgressDuration = played + BucketGameCore::CurrentLevelDuration() + m_totalLevelAdWatchedDuration;
    // Set after a failed stage too: it says that the saved times are used up, not that the stage
    // was won.
    BucketGameCore::SetLastStageCompleted(true);
}

void ProgressManager::SendLevelProgressEvent(int level, int stage, LevelProgress::State state, std::string levelId)
{
    if (levelId.empty())
        levelId = std::to_string(level);
    const int attempt = CountAttempt(levelId, state);
    const bool isStart = state == LevelProgress::State::START;
    OnLevelProgress.Raise({level, stage, state, attempt, levelId, isStart ? 0 : m_totalLevelProgressDuration,
                           isStart ? 0 : m_totalLevelAdWatchedDuration});
}

int ProgressManager::CountAttempt(const std::string& levelId, LevelProgress::State state)
{
    // -1 stands for a level that was never started, so its first start gives 0 and its second 1.
    // The other states add nothing and report the attempt that is running.
    const int attempt = BucketGameCore::GetLevelAttemptCount(levelId, -1) + (state == LevelProgress::State::START);
    if (state == LevelProgress::State::START) {
        if (BucketGameCore::LevelClientId().empty())
            Debugger::Log("[USERSTATS] [PROGRESS] current level id is empty. Assuming this is fresh game install.",
                          SharedSystems::GAME_CORE);
        UseStatsManager::SaveGameSessionValues(levelId, attempt);
    }
    return attempt;
}
