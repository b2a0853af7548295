#pragma once

#include "engine/core/Event.h"
#include "progress/LevelProgress.h"

#include <cstdint>
#include <string>

// How far the player has come: levels made of stages, both counted from 0. In a school game a level is a day and a
// stage is one class of it. Both indexes outlive the run.
//
// It also keeps the time that a level takes, in milliseconds: play without the pauses, and ads apart.
//
// A level or stage below 0 stands for the current one.
class ProgressManager {
public:
    ProgressManager();
    ~ProgressManager();
    ProgressManager(const ProgressManager&) = delete;
    ProgressManager& operator=(const ProgressManager&) = delete;

    Event<const LevelProgress&> OnLevelProgress;

    int CurrentLevel() const;
    int CurrentStage() const;
    // Where the last stage was started.
    int LastActiveLevel() const;
    int LastActiveStage() const;
    bool IsStageActive() const { return m_stageStarted; }

    void StartStage(int stageNumber, int levelNumber, const std::string& levelId, bool hasStages);
    // Of levelSize stages. True if this was the last one; then the next level begins.
    bool CompleteStage(int levelSize, int score, int stageNumber, const std::string& levelId);
    void FailStage(int score, int stageNumber, const std::string& levelId, bool hasStages);
    void QuitStage(int score, int stageNumber, const std::string& levelId);

    void FailedLevel(int levelNumber);
    void ContinueLevel(int levelNumber, const std::string& continueContext);
    void ContinueStage(int levelNumber, int stageNumber, const std::string& continueContext);

    void OverrideLevel(int level);
    void OverrideStage(int stage);
    void OverrideLastActiveLevel(int level);

    void DoOnApplicationPause(bool pause);

private:
    void TakeAdDuration(std::int64_t milliseconds);
    void EndStage();
    void SendLevelProgressEvent(int level, int stage, LevelProgress::State state, std::string levelId);
    static int CountAttempt(const std::string& levelId, LevelProgress::State state);

    bool m_stageStarted = false;
    std::int64_t m_levelStartTime = 0; // of the stage, or of its last stretch without a pause; 0 before the first
    std::int64_t m_adWatchedDurationPerLevel = 0; // since the last pause
    std::int64_t m_adWithinPlay = 0; // that much of it passed on the level's clock
    std::int64_t m_totalLevelProgressDuration = 0; // when the last stage ended
    std::int64_t m_totalLevelAdWatchedDuration = 0;
};
