/*
 * Collects log lines, exceptions and custom keys for Firebase crash reports. Lines and exceptions
 * wait in two bounded queues until Firebase reports that it has started; Start then writes the
 * keys, empties the queues into the services and begins the clock that keeps the running time
 * fresh. From then on LogMessage and Record pass their text straight through, and game, ad and
 * settings events rewrite the keys through RefreshKeys. The mutex guards the queues and the switch
 * from queueing to sending, for text may come from any thread. The keys and the flags behind them
 * are used without that lock.
 */
#include "analytics/reports/FirebaseCrashReports.h"

#include "ads/vocabulary/AdsProviderEvents.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/AdsAccess.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/CoroutineHelper.h"
#include "boot/GameCoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/core/Log.h"
#include "engine/core/StackTrace.h"
#include "engine/scene/Time.h"
#include "progress/GameCoreEvents.h"
#include "progress/ProgressManager.h"
#include "savedata/DeviceSettings.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "settings/FirebaseManager.h"
#include "settings/GameSettingsEvents.h"

#include <utility>

namespace {

// Drops the oldest entry when there are too many: with a limit of 1000, the 1001st pushes out the
// first. The callers hold m_mutex, since nothing is locked here.
void Queue(std::deque<std::string>& pending, const std::string& text)
{
    pending.push_back(text);
    if (pending.size() > FirebaseCrashReports::MostPending)
        pending.pop_front();
}

const char* Text(bool value)
{
    return value ? "True" : "False";
}

} // namespace

FirebaseCrashReports::FirebaseCrashReports(FirebaseManager& firebase)
    : m_firebase(firebase)
    , m_logListener(Log::AddListener([this](LogKind kind, std::string_view text) {
        if (kind == LogKind::Exception)
            Record("Message: " + std::string(text) + "\nStackTrace: " + StackTrace());
    }))
{
    Debugger::SetCrashReport(this);
    m_firebase.OnFirebaseInitialisedEvent += {this, &FirebaseCrashReports::Start};
    // The constructor and the destructor go through the same list, so an event added to
    // ForEachEvent is both subscribed and unsubscribed.
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
}

FirebaseCrashReports::~FirebaseCrashReports()
{
    // The routine uses this object and its services each time it resumes, so it has to end before
    // they go.
    m_clock.Stop();
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    m_firebase.OnFirebaseInitialisedEvent -= {this, &FirebaseCrashReports::Start};
    Debugger::SetCrashReport(nullptr);
    Log::RemoveListener(m_logListener);
}

// Calls change with each event and the method that handles it. The handlers differ in their
// parameters, which is why the callback takes the method as auto.
void FirebaseCrashReports::ForEachEvent(auto&& change)
{
    change(GameCoreEvents::LevelCompleted, &FirebaseCrashReports::TakeLevel);
    change(GameSettingsEvents::GameSettingsUpdated, &FirebaseCrashReports::TakeSettings);
    change(AdsProviderEvents::OnInterstitialAdStartedEvent, &FirebaseCrashReports::StartInterstitial);
    change(AdsProviderEvents::OnRewardedVideoAdStartedEvent, &FirebaseCrashReports::StartRewardAd);
    change(AdsProviderEvents::OnInterstitialAdFinishedEvent, &FirebaseCrashReports::FinishInterstitial);
    change(AdsProviderEvents::OnRewardedVideoAdRewardedEvent, &FirebaseCrashReports::FinishRewardAd);
    change(CoreEvents::OnCountryCodeReceived, &FirebaseCrashReports::SetCountry);
    change(CoreEvents::HighPriorityOnApplicationPause, &FirebaseCrashReports::TakePause);
    change(CoreEvents::OnTermsOfUseAccepted, &FirebaseCrashReports::SetDeviceId);
}

void FirebaseCrashReports::LogMessage(const std::string& line)
{
    // The lock covers the test and what follows it. Otherwise a line could see m_isRunning as
    // false, then be queued after ForwardPending had emptied the queue, and stay there.
    const std::lock_guard lock(m_mutex);
    if (m_isRunning)
        m_firebase.Services().LogLine(line);
    else
        Queue(m_pendingLogs, line);
}

void FirebaseCrashReports::LogException(const std::exception& exception)
{
    // The parentheses join the literal and the trace into a std::string first. Without them two
    // char pointers would be added, which does not compile.
    Record(exception.what() + ("\nStackTrace: " + StackTrace()));
}

// Takes exceptions from LogException and from the log listener, with the stack trace already in
// the text.
void FirebaseCrashReports::Record(const std::string& exception)
{
    const std::lock_guard lock(m_mutex);
    if (m_isRunning)
        m_firebase.Services().RecordException(exception);
    else
        Queue(m_pendingExceptions, exception);
}

void FirebaseCrashReports::Start(bool hasServices)
{
    // A failed start returns before the exchange, so a later successful one still counts. After
    // the first success m_hasKeys is true and further calls do nothing.
    if (!hasServices || std::exchange(m_hasKeys, true))
        return;
    if (Riredara::Core) {
        // Needs m_hasKeys, which the exchange above has just set. If the device gives no region,
        // the country stays open for the first code that OnCountryCodeReceived brings.
        SetCountry(Riredara::Core->device->GetMobileNetworkRegion());
        m_firebase.Services().SetUserId(BucketUseStats::InstallId());
    }
    RefreshKeys();
    ForwardPending(); // with the keys, which tell more about them
    m_firebaseRevenueImpression.emplace(m_firebase.Services());
    m_clock = CoroutineHelper::Run(CountTime());
}

// Tells how much was waiting, then sends it and opens the direct way. The counts are read under
// the lock but logged without it, because LogMessage takes the same mutex, which is not recursive.
// These announcements are themselves queued, since m_isRunning is still false: with three lines
// waiting, the log says 3 and a fourth joins them.
void FirebaseCrashReports::ForwardPending()
{
    const auto tell = [this](const char* what, const std::deque<std::string>& pending) {
        std::unique_lock lock(m_mutex);
        const std::size_t count = pending.size();
        lock.unlock(); // the log comes back here
        if (count > 0)
            Debugger::Log(std::string("Logging pending ") + what + ": " + std::to_string(count),
                          SharedSystems::FIREBASE);
    };
    tell("logs", m_pendingLogs);
    tell("exceptions", m_pendingExceptions);

    // One lock is held until m_isRunning is set, so lines from other threads wait and arrive after
    // the older ones. Nothing called in this stretch may log back into this class, or it would
    // wait for itself.
    const std::lock_guard lock(m_mutex);
    for (const std::string& line : std::exchange(m_pendingLogs, {}))
        m_firebase.Services().LogLine(line);
    for (const std::string& exception : std::exchange(m_pendingExceptions, {}))
        m_firebase.Services().RecordException(exception);
    m_isRunning = true;
}

// Writes the whole set of keys anew from the present state. Before the start it does nothing, but
// the members it reads are kept up to date meanwhile, so the call in Start sends their latest
// values. Where a service is not there yet, its key gets an empty text.
void FirebaseCrashReports::RefreshKeys()
{
    if (!m_hasKeys)
        return;
    const ProgressManager* const progress = Riredara::GameCore ? Riredara::GameCore->progress : nullptr;
    AnalyticsAccess* const analytics = Riredara::Analytics.Get();
    const auto set = [this](const char* key, const std::string& value) {
        m_firebase.Services().SetCustomKey(key, value);
    };
    set("time_since_start_up", std::to_string(Time::RealSinceStart()));
    set("remote_settings_received", Text(m_remoteSettingsReceived));
    set("boot", Riredara::Core ? std::to_string(BucketUseStats::BootCount()) : "");
    set("current_ad_type", m_currentAdType);
    set("app_in_background", Text(m_isApplicationPaused));
    SetDeviceId();
    set("app_session_id", analytics ? analytics->GetEngineSessionID() : "");
    set("game_session_id", analytics ? analytics->GetSchemaSessionID() : "");
    set("level", progress ? std::to_string(progress->CurrentLevel()) : "");
    set("stage", progress ? std::to_string(progress->CurrentStage()) : "");
    const std::string waterfalls = Riredara::Ads ? Riredara::Ads->GetWaterfallStatus() : "";
    // With ads off or no status to tell, the key is left alone and keeps what was last written to
    // it.
    if (QXConfig::Ads().m_enabled && !waterfalls.empty())
        set("waterfall_status", waterfalls);
}

// Called from RefreshKeys and when the terms are accepted. If that happens before the start, the
// refresh in Start makes up for it.
void FirebaseCrashReports::SetDeviceId()
{
    if (m_hasKeys && Riredara::Core && BucketCore::TermsOfUseAccepted())
        m_firebase.Services().SetCustomKey("device_id", VendorID::Get());
}

void FirebaseCrashReports::SetCountry(const std::string& country)
{
    // The exchange comes last, so an empty code, or one before the start, does not use up the
    // single chance to set the country.
    if (m_hasKeys && !country.empty() && !std::exchange(m_hasCountry, true))
        m_firebase.Services().SetCustomKey("country", country);
}

// Runs until m_clock is stopped. A crash report therefore shows a running time that is about a
// second old at most while frames go on.
Routine FirebaseCrashReports::CountTime()
{
    while (true) {
        m_firebase.Services().SetCustomKey("time_since_start_up", std::to_string(Time::RealSinceStart()));
        co_await RealSeconds(TIME_SINCE_START_UPDATE_INTERVAL);
    }
}

void FirebaseCrashReports::TakePause(bool paused)
{
    m_isApplicationPaused = paused;
    RefreshKeys();
}

void FirebaseCrashReports::TakeLevel()
{
    // The next level has already begun when this event comes: after level 7 the current level is
    // 8, and the line says 7.
    LogMessage("User completed level " + std::to_string(Riredara::GameCore->progress->CurrentLevel() - 1));
    RefreshKeys();
}

void FirebaseCrashReports::TakeSettings()
{
    m_remoteSettingsReceived = true;
    RefreshKeys();
}

void FirebaseCrashReports::StartInterstitial(const CoreAdImpressionData&)
{
    SetAd("Interstitial", "Interstitial Ad started.");
}

void FirebaseCrashReports::StartRewardAd(const CoreAdImpressionData&)
{
    SetAd("Reward", "Rewarded video ad started.");
}

void FirebaseCrashReports::FinishInterstitial(const std::string& adUnit)
{
    SetAd("None", "Interstitial ad finished for Ad unit " + adUnit);
}

void FirebaseCrashReports::FinishRewardAd()
{
    SetAd("None", "Rewarded video ad finished");
}

// Keeps the bare pointer, so type has to be a string literal or live as long as this object. It is
// stored before RefreshKeys, which reads it for current_ad_type.
void FirebaseCrashReports::SetAd(const char* type, const std::string& line)
{
    m_currentAdType = type;
    RefreshKeys();
    LogMessage(line);
}
