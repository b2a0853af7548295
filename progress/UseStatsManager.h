#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "progress/LowEndDeviceTests.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

enum class TimeEventType { INTERSTITIAL, REWARD, PAUSE };

// A stretch of a session in which nobody played.
struct TimeEvent {
    std::int64_t startTime = 0; // epoch milliseconds
    std::int64_t finishTime = 0;
    TimeEventType type = TimeEventType::PAUSE;
};

// How much the game is used on this device: starts, sessions, plays, time, and what ads take and earn. The counters
// that outlive the run are in BucketUseStats, where everybody reads them; here they are kept, and more is worked out.
// Every return of the player counts as a session, but the times of one go on through short absences and begin anew with
// the session of analytics. Durations are milliseconds unless it says seconds.
class UseStatsManager {
public:
    // Tells of each full-screen ad how long it took.
    static inline Event<std::int64_t> OnAdDisplayedDurationEvent;

    // Asks for the id under which schemas tell of a session; there is a new one after a long absence.
    explicit UseStatsManager(std::function<std::string()> analyticsSession);
    ~UseStatsManager();
    UseStatsManager(const UseStatsManager&) = delete;
    UseStatsManager& operator=(const UseStatsManager&) = delete;

    // Counts the start.
    void Initialise();
    void DoOnApplicationPause(bool paused);
    void DoOnApplicationPauseCompleted(bool paused); // when all others have heard of it

    // An attempt at a level begins, the first of it with number 0.
    static void SaveGameSessionValues(const std::string& levelClientID, int levelAttempt);
    void RecordANewPlay();
    int GetNumberOfPlaysThisBoot() const { return m_gamesPlayedThisBoot; }

    std::int64_t GetTimeSinceInstallTime() const;
    int NumberOfDaysSinceInstall() const;
    int NumberOfDaysSinceInstallIgnoringTime() const; // midnights
    bool GetHasBeenUpdated() const;
    std::string GetUpdateType() const; // how the last update came about, "standard" unless the game asked for it

    std::int64_t GetSessionStartTime() const { return m_sessionStartTime; }
    std::int64_t GetTimeSinceSessionStartTime() const;
    std::int64_t GetAccumulativeSessionTime() const; // of all sessions
    std::int64_t GetAccumulativeSessionTimeSeconds() const { return GetAccumulativeSessionTime() / 1000; }
    std::int64_t GetSessionGameplayDuration() const;
    std::int64_t GetTotalSessionDuration() const { return GetSessionGameplayDuration() + m_session.adWatched; }
    std::int64_t GetSessionAdWatchedDuration() const { return m_session.adWatched; }
    std::int64_t GetSessionInterstitialAdWatchedDuration() const { return m_session.interstitialWatched; }
    std::int64_t GetSessionRewardAdWatchedDuration() const { return m_session.rewardWatched; }
    const std::vector<TimeEvent>& GetEventsTimeline() const { return m_session.timeline; }
    std::int64_t GetAdExclusiveSessionTime() const { return m_adExclusiveSessionTime; } // seconds without ads, in all

    void UpdateCombinedRevenue(float revenue); // US dollars, from ads or sales

    const LowEndDeviceTests& DeviceTests() const { return m_deviceTests; }

private:
    static constexpr const char* OLD_INSTALL_ID_KEY = "authInstallId"; // a stored setting of earlier versions
    static constexpr double AD_EXCLUSIVE_SESSION_WAIT_TIME = 1;

    struct Session {
        std::int64_t gameplay = 0; // in the stretches that are over
        std::int64_t adWatched = 0, interstitialWatched = 0, rewardWatched = 0;
        std::vector<TimeEvent> timeline;
    };

    void ForEachEvent(auto&& change);
    void FindInstallId();
    void CheckVersion();
    bool CheckSessionIDChanged();
    void UpdateGameplayTime();
    void HandleAdStartedEvent(const std::string& providerName);
    void HandleAdCompletedEvent(AdType type);
    void HandleAdRevenuePaid(const CoreMediatorImpressionData& impression);
    void StartAdExclusiveTime();
    Routine CountAdExclusiveTime();

    std::function<std::string()> m_analyticsSession;
    LowEndDeviceTests m_deviceTests;

    Session m_session;
    std::string m_currentSessionID; // of analytics, as last seen
    std::int64_t m_sessionStartTime; // the player's last return
    std::int64_t m_adStartedTime = 0;
    std::int64_t m_pauseStartTime = 0; // 0 if the player is here, or left during an ad
    std::int64_t m_gameplayResumeTimeStamp = 0; // when the current stretch of play began; 0 between two
    std::int64_t m_adExclusiveSessionTime = 0;
    float m_combinedRevenue = 0;
    int m_gamesPlayedThisBoot = 0;
    bool m_paused = false;
    bool m_adStarted = false;
    RoutineHandle m_adExclusiveCounter;
};
