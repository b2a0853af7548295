/*
 * Turns game and platform events into achievement reports to the SocialPlatformManager, and runs
 * one routine that waits for the play time. Completed levels are sent as steps of one, while a
 * restored save or newly loaded achievements send the current level as a whole. A completed login
 * checks whether a new day has begun, with the last day and the count kept in
 * BucketSocialPlatforms. The manager must outlive this object, which holds only a reference to it.
 */
#include "social/CoreAchievementsManager.h"

#include "boot/CoroutineHelper.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "progress/GameCoreEvents.h"
#include "progress/ProgressManager.h"
#include "savedata/SdkBuckets.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformManager.h"
#include "social/SocialPlatformsUtils.h"

namespace {

constexpr const char* InTheZone = "achievement_in_the_zone";
constexpr const char* GoodHabits = "achievement_good_habits";

constexpr std::int64_t Day = 24 * 60 * 60 * 1000;

void LogGroup(const AchievementGroupResult& result)
{
    SocialPlatformsUtils::Log("CoreAchievementsManager :: Achievement group " + result.GroupName
                              + " completed: " + std::to_string(result.GetSuccessful().size()) + "/"
                              + std::to_string(result.TotalAchievements) + " successful");
}

void LogGoodHabits(bool success)
{
    if (success)
        SocialPlatformsUtils::Log("CoreAchievementsManager - SetProgressForGoodHabitsAchievement :: Achievement "
                                  "achievement_good_habits set progress.");
}

} // namespace

// The routine uses m_socialPlatformManager, which is declared before the handle and therefore set
// before the routine is made. Changing the order of the members would break that.
CoreAchievementsManager::CoreAchievementsManager(SocialPlatformManager& socialPlatformManager)
    : m_socialPlatformManager(socialPlatformManager)
    , m_playTimeCoroutine(CoroutineHelper::Run(CountPlayTime()))
{
    GameCoreEvents::LevelCompleted += {this, &CoreAchievementsManager::CountLevel};
    SocialPlatformEvents::OnCompletedAchievementsLoaded += {this, &CoreAchievementsManager::TakeCompletedAchievements};
    SocialPlatformEvents::OnCloudDataRestored += {this, &CoreAchievementsManager::SetLevel};
    SocialPlatformEvents::OnLoginCompleted += {this, &CoreAchievementsManager::CheckForNewDay};
}

// The events are static and outlive this object, so each subscription of the constructor needs its
// counterpart here, or a later raise would call into freed memory. The routine uses this object
// too.
CoreAchievementsManager::~CoreAchievementsManager()
{
    m_playTimeCoroutine.Stop();
    GameCoreEvents::LevelCompleted -= {this, &CoreAchievementsManager::CountLevel};
    SocialPlatformEvents::OnCompletedAchievementsLoaded -= {this, &CoreAchievementsManager::TakeCompletedAchievements};
    SocialPlatformEvents::OnCloudDataRestored -= {this, &CoreAchievementsManager::SetLevel};
    SocialPlatformEvents::OnLoginCompleted -= {this, &CoreAchievementsManager::CheckForNewDay};
}

Routine CoreAchievementsManager::CountPlayTime()
{
    // The wait starts with the construction of this object and is kept nowhere, so each new start
    // of the game waits the full 900 seconds again.
    co_await RealSeconds(REQUIRED_TIME_SEC);
    m_socialPlatformManager.UnlockAchievement(InTheZone, {});
}

void CoreAchievementsManager::TakeCompletedAchievements()
{
    // Once the achievement is there, waiting for it has no purpose.
    if (m_socialPlatformManager.IsAchievementUnlocked(InTheZone))
        m_playTimeCoroutine.Stop();
    SetLevel();
}

void CoreAchievementsManager::CountLevel()
{
    // One step is added for each completion, whereas SetLevel tells the level reached in total.
    m_socialPlatformManager.IncreaseAchievementGroupProgress(LEVELS_GROUP, 1, &LogGroup);
}

void CoreAchievementsManager::SetLevel()
{
    const int level = Riredara::GameCore->progress->CurrentLevel();
    if (level > 0) // or there is nothing to tell
        m_socialPlatformManager.ReportAchievementGroupProgress(LEVELS_GROUP, level, &LogGroup);
}

void CoreAchievementsManager::CheckForNewDay()
{
    // Cuts the time down to the start of its day, counted from the epoch and not by local
    // midnight: 90,000,000 ms becomes 86,400,000, the start of day 1.
    const std::int64_t now = Time::EpochMilliseconds(), today = now - now % Day;
    const std::string last = BucketSocialPlatforms::LastBootDate();
    const int days = BucketSocialPlatforms::TotalBootDays();
    // Without a stored date there is nothing to compare, and the day counts at once.
    if (!last.empty()) {
        SocialPlatformsUtils::Log("CoreAchievementsManager :: CheckForNewDay - Last day was " + last + ".");
        // A date that can't be read becomes 0, the day of the epoch, so today counts as new.
        const std::int64_t lastDay = SocialPlatformsUtils::StringToDateTime(last).value_or(0);
        // Whole days are compared, so a second login on the same day ends here. So does one after
        // the clock was set back: last day 20 and today 19 add nothing.
        if (lastDay / Day >= today / Day)
            return;
        SocialPlatformsUtils::Log("CoreAchievementsManager :: CheckForNewDay - Day changed from " + last + " to "
                                  + SocialPlatformsUtils::DateTimeToString(today)
                                  + " and total days counter for Good Habit achievements was " + std::to_string(days)
                                  + ".");
    }
    // Stored whatever the report brings, so each day is counted once. The report gets the new
    // total and not a step of one: after 4 stored days it says 5.
    BucketSocialPlatforms::SetLastBootDate(SocialPlatformsUtils::DateTimeToString(today));
    BucketSocialPlatforms::SetTotalBootDays(days + 1);
    m_socialPlatformManager.ReportAchievement(GoodHabits, days + 1, &LogGoodHabits);
}
