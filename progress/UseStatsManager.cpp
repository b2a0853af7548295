/*
 * Splits the time of a session into play, ads and pauses, and keeps the saved counters of starts,
 * sessions, plays and revenue. Play is measured in stretches: m_gameplayResumeTimeStamp opens one,
 * and UpdateGameplayTime closes it when an ad starts or the player leaves. While an ad runs,
 * m_adStarted makes the pause handling leave play alone, because on a phone the ad itself pauses
 * the game. Initialise has to run before the first pause, which writes the members loaded there
 * back to BucketUseStats.
 */
#include "progress/UseStatsManager.h"

#include "ads/vocabulary/AdEvents.h"
#include "boot/CoreEvents.h"
#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "boot/Digests.h"
#include "boot/TimeUtils.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"
#include "engine/storage/StoredSettings.h"
#include "savedata/SdkBuckets.h"

#include <utility>

namespace {

constexpr std::int64_t Day = 24 * 60 * 60 * 1000;

// For all that is measured within this run.
std::int64_t Now()
{
    return Time::SteadyMilliseconds();
}

// Here the player's calendar counts, not the world's.
std::int64_t LocalNow()
{
    return Time::EpochMilliseconds() + TimeUtils::GetUTCOffsetMills();
}

void LogStats(const std::string& text)
{
    Debugger::Log("[USERSTATS] " + text, SharedSystems::CORE);
}

const std::string& ApplicationVersion()
{
    return SaveDataManager::Current().ApplicationVersion();
}

} // namespace

UseStatsManager::UseStatsManager(std::function<std::string()> analyticsSession)
    : m_analyticsSession(std::move(analyticsSession))
    , m_sessionStartTime(Now())
{
    // Constructor and destructor go through the same list, so an event added to ForEachEvent is
    // also released.
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
}

UseStatsManager::~UseStatsManager()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    // The routine uses this object's fields and must not wake after it is gone.
    m_adExclusiveCounter.Stop();
}

void UseStatsManager::ForEachEvent(auto&& change)
{
    change(AdEvents::OnFullscreenAdStartedEvent, &UseStatsManager::HandleAdStartedEvent);
    change(AdEvents::OnFullscreenAdFinishedEvent, &UseStatsManager::HandleAdCompletedEvent);
    change(AdEvents::OnMediatorRevenuePaidEvent, &UseStatsManager::HandleAdRevenuePaid);
    change(CoreEvents::OnAppsflyerInitialised, &UseStatsManager::StartAdExclusiveTime);
}

void UseStatsManager::Initialise()
{
    // Each absence stores these two, so they must be known before the first.
    m_adExclusiveSessionTime = BucketUseStats::AdexclusiveSessionTime();
    m_combinedRevenue = BucketUseStats::CombinedRevenue();

    FindInstallId();
    if (BucketUseStats::InstallTime() == 0)
        BucketUseStats::SetInstallTime(Time::EpochMilliseconds());
    BucketUseStats::IncrementAndSetBootCount(1);
    BucketUseStats::IncrementAndSetBootCountThisVersion(1);
    CheckVersion();
    m_gameplayResumeTimeStamp = Now();
    const std::string level = BucketGameCore::GetLevelClientId("none");
    LogStats("Loaded session data, level client id: " + level
             + ", level attempt count: " + std::to_string(BucketGameCore::GetLevelAttemptCount(level, 0)));
}

void UseStatsManager::FindInstallId()
{
    if (!BucketUseStats::InstallId().empty())
        return;
    // An id from the old setting is taken over, so a known device does not turn into a new one.
    // Otherwise a fresh one is made, and once saved it is kept by the check above.
    std::string id = SaveDataManager::Current().Store().GetString(OLD_INSTALL_ID_KEY);
    if (id.empty())
        id = Crypto::GetHMAC(std::to_string(Now()), NewGuid());
    else
        Debugger::Log("Install ID was migrated : " + id, SharedSystems::CORE);
    BucketUseStats::SetInstallId(id);
}

void UseStatsManager::CheckVersion()
{
    const std::string before = BucketUseStats::CurrentInstallVersion();
    BucketUseStats::SetPreviousInstallVersion(before);
    if (before != ApplicationVersion()) {
        BucketUseStats::SetSessionCountThisVersion(0);
        BucketUseStats::SetBootCountThisVersion(0);
        BucketUseStats::SetCurrentInstallVersion(ApplicationVersion());
    }
    // Written once and then left alone; GetHasBeenUpdated compares the running version with it.
    if (BucketUseStats::OriginalInstallVersion().empty())
        BucketUseStats::SetOriginalInstallVersion(ApplicationVersion());
}

void UseStatsManager::DoOnApplicationPause(bool paused)
{
    m_deviceTests.DoOnApplicationPause(paused);
    const std::int64_t now = Now();
    if (paused) {
        BucketUseStats::SetSessionFinishedTimeStamp(Time::EpochMilliseconds());
        // Must happen while m_paused is still false, for only then does the getter add the running
        // session: 600,000 saved and 120,000 of this session store 720,000. Once m_paused is set,
        // the getter returns the saved sum alone.
        BucketUseStats::SetAccumulativeSessionTime(GetAccumulativeSessionTime());
        // An ad has already closed the stretch of play, and the absence belongs to the ad.
        // m_pauseStartTime then stays 0, so no PAUSE is recorded on return.
        if (!m_adStarted) {
            m_pauseStartTime = now;
            UpdateGameplayTime();
        }
        BucketUseStats::SetAdexclusiveSessionTime(m_adExclusiveSessionTime);
        BucketUseStats::SetCombinedRevenue(m_combinedRevenue);
    } else {
        BucketUseStats::IncrementAndSetSessionCount(1);
        BucketUseStats::IncrementAndSetSessionCountThisVersion(1);
        m_sessionStartTime = now;
        const std::int64_t left = std::exchange(m_pauseStartTime, 0);
        if (!m_adStarted) {
            if (left > 0)
                m_session.timeline.push_back({left, now, TimeEventType::PAUSE});
            m_gameplayResumeTimeStamp = now;
            LogStats("CalculateGameplayAndAdTimeWatched - Gameplay resume timestamp: " + std::to_string(now));
        }
    }
    m_paused = paused;
}

void UseStatsManager::DoOnApplicationPauseCompleted(bool paused)
{
    if (!paused && CheckSessionIDChanged())
        CoreEvents::OnSessionChanged.Raise();
}

// Empties the session if analytics has begun another one. The new id is not stored here but in
// UpdateGameplayTime, when the next stretch closes. An ad that ends after such a change therefore
// still sees it, and does not measure from the m_adStartedTime that was just set to 0.
bool UseStatsManager::CheckSessionIDChanged()
{
    if (m_analyticsSession() == m_currentSessionID)
        return false;
    m_session = {};
    m_adStartedTime = 0;
    return true;
}

// The current stretch of play is over.
void UseStatsManager::UpdateGameplayTime()
{
    m_currentSessionID = m_analyticsSession();
    // Setting it to 0 keeps a second call, or GetSessionGameplayDuration, from counting the
    // stretch again. A stretch from 5,000 to 65,000 adds 60,000 once.
    const std::int64_t start = std::exchange(m_gameplayResumeTimeStamp, 0);
    if (start > 0)
        m_session.gameplay += Now() - start;
    LogStats("CalculateGameplayAndAdTimeWatched - gameplay timestamp: " + std::to_string(start)
             + ", pause duration : " + std::to_string(start > 0 ? Now() - start : 0)
             + ", Updated gameplay duration : " + std::to_string(m_session.gameplay) + " ");
}

void UseStatsManager::HandleAdStartedEvent(const std::string&)
{
    m_adStarted = true;
    UpdateGameplayTime();
    m_adStartedTime = Now();
    BucketUseStats::SetAdexclusiveSessionTime(m_adExclusiveSessionTime);
    LogStats("CalculateGameplayAndAdTimeWatched - ad started timestamp : " + std::to_string(m_adStartedTime));
}

void UseStatsManager::HandleAdCompletedEvent(AdType type)
{
    const std::int64_t now = Now();
    std::int64_t duration = 0; // an ad in which the session changed belongs to neither
    if (!CheckSessionIDChanged()) {
        duration = now - m_adStartedTime;
        if (type == AdType::REWARD) {
            m_session.rewardWatched += duration;
            m_session.timeline.push_back({m_adStartedTime, now, TimeEventType::REWARD});
        } else if (type == AdType::INTERSTITIAL) {
            m_session.interstitialWatched += duration;
            m_session.timeline.push_back({m_adStartedTime, now, TimeEventType::INTERSTITIAL});
        }
    }
    // Raised even with 0, so ProgressManager hears of an ad that crossed into a new session and
    // takes no time for it.
    OnAdDisplayedDurationEvent.Raise(duration);
    m_session.adWatched += duration;
    m_gameplayResumeTimeStamp = now;
    LogStats("CalculateGameplayAndAdTimeWatched - ad finished timestamp : " + std::to_string(now) + ", ad duration : "
             + std::to_string(duration) + ", total session ads duration: " + std::to_string(m_session.adWatched)
             + ", gameplay resume timestamp: " + std::to_string(now));
    m_adStarted = false;
}

void UseStatsManager::HandleAdRevenuePaid(const CoreMediatorImpressionData& impression)
{
    const auto revenue = static_cast<float>(impression.revenue.value_or(0));
    // The revenue from ads is saved at once, while the combined sum stays in memory until the next
    // pause stores it.
    BucketUseStats::SetAdRevenue(BucketUseStats::AdRevenue() + revenue);
    UpdateCombinedRevenue(revenue);
}

void UseStatsManager::UpdateCombinedRevenue(float revenue)
{
    m_combinedRevenue += revenue;
    Debugger::Log("UseStatsManager - Combined revenue: " + std::to_string(m_combinedRevenue), SharedSystems::CORE);
    CoreEvents::OnCombinedRevenuePaidEvent.Raise(m_combinedRevenue);
}

void UseStatsManager::StartAdExclusiveTime()
{
    // If the event came twice, two routines would run and count two for every second.
    m_adExclusiveCounter.Stop();
    m_adExclusiveCounter = CoroutineHelper::Run(CountAdExclusiveTime());
}

Routine UseStatsManager::CountAdExclusiveTime()
{
    while (true) {
        co_await RealSeconds(AD_EXCLUSIVE_SESSION_WAIT_TIME);
        // Adds 1 or 0 at each tick, which makes seconds only while the wait is 1. It looks just at
        // the moment of the tick: an ad that starts and ends between two ticks takes nothing off.
        m_adExclusiveSessionTime += !m_adStarted && !m_paused;
    }
}

void UseStatsManager::SaveGameSessionValues(const std::string& levelClientID, int levelAttempt)
{
    BucketGameCore::SetLevelClientId(levelClientID.empty() ? "NONE" : levelClientID);
    BucketGameCore::SetLevelAttemptCount(levelClientID, levelAttempt);
    BucketGameCore::SetLevelAttemptId(levelClientID, NewGuid());
    LogStats("SaveGameSessionValues() - level client id: " + levelClientID
             + ", level attempt count: " + std::to_string(levelAttempt));
}

void UseStatsManager::RecordANewPlay()
{
    // Both counters rise before the event, so listeners read the new numbers.
    ++m_gamesPlayedThisBoot;
    BucketUseStats::IncrementAndSetTotalNumberOfPlays(1);
    CoreEvents::NewPlayRecorded.Raise();
}

std::int64_t UseStatsManager::GetTimeSinceInstallTime() const
{
    return Time::EpochMilliseconds() - BucketUseStats::InstallTime();
}
int UseStatsManager::NumberOfDaysSinceInstall() const
{
    return static_cast<int>((LocalNow() - BucketUseStats::InstallTime()) / Day);
}
int UseStatsManager::NumberOfDaysSinceInstallIgnoringTime() const
{
    // Dividing before subtracting counts the day borders in between, not full days: 10.9 and 11.1
    // days give 11 - 10 = 1, where NumberOfDaysSinceInstall gives 0.
    return static_cast<int>(LocalNow() / Day - BucketUseStats::InstallTime() / Day);
}

bool UseStatsManager::GetHasBeenUpdated() const
{
    // Compares with the first version, not the previous one: from 1.0 to 1.2 it is true, and back
    // at 1.0 it is false again.
    return ApplicationVersion() != BucketUseStats::OriginalInstallVersion();
}
std::string UseStatsManager::GetUpdateType() const
{
    const std::string type = BucketUseStats::UpdateType();
    return type.empty() ? "standard" : type;
}

std::int64_t UseStatsManager::GetTimeSinceSessionStartTime() const
{
    return Now() - m_sessionStartTime;
}
std::int64_t UseStatsManager::GetAccumulativeSessionTime() const
{
    return BucketUseStats::AccumulativeSessionTime() + (m_paused ? 0 : GetTimeSinceSessionStartTime());
}
std::int64_t UseStatsManager::GetSessionGameplayDuration() const
{
    // With 60,000 in closed stretches and one opened 15,000 ago, this is 75,000. During an ad or a
    // pause the stamp is 0 and the closed stretches stand alone.
    return m_session.gameplay + (m_gameplayResumeTimeStamp > 0 ? Now() - m_gameplayResumeTimeStamp : 0);
}
