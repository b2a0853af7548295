#pragma once

#include "engine/scene/Routine.h"

#include <string>

class SocialPlatformManager;
struct AchievementGroupResult;

// The achievements that every game of the publisher has: for playing a quarter of an hour in one go, for coming back on
// many days, and for each level.
class CoreAchievementsManager {
public:
    static constexpr const char* LEVELS_GROUP = "LevelsGroup";
    static constexpr float REQUIRED_TIME_SEC = 900;

    explicit CoreAchievementsManager(SocialPlatformManager& socialPlatformManager);
    ~CoreAchievementsManager();
    CoreAchievementsManager(const CoreAchievementsManager&) = delete;
    CoreAchievementsManager& operator=(const CoreAchievementsManager&) = delete;

private:
    Routine CountPlayTime();
    void TakeCompletedAchievements();
    void CountLevel();
    void SetLevel();
    void CheckForNewDay();

    SocialPlatformManager& m_socialPlatformManager;
    RoutineHandle m_playTimeCoroutine;
};
