/*
 * Tells the providers and listeners of single events: it builds the ones about the program's own
 * life itself and takes the rest from callers. Each goes through LogEvent or LogEventImmediate,
 * which first ask the blacklist, then tell the registered providers and finally raise
 * OnAnalyticsEventLogged. Initialise has to come first, since it makes the ids, registers the
 * provider and subscribes the handlers that later events depend on. Flags in the save data keep
 * the events of an installation from being told twice.
 */
#include "analytics/pipelines/AnalyticsManager.h"

#include "analytics/pipelines/AnalyticsEvents.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/Digests.h"
#include "boot/IServerSystem.h"
#include "boot/Riredara.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "savedata/VendorID.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "settings/GameSettingsEvents.h"
#include "toolkit/loading/LoadingManager.h"

#include <algorithm>

namespace {

void LogAnalytics(const std::string& text)
{
    Debugger::Log(text, SharedSystems::ANALYTICS_V2);
}

} // namespace

AnalyticsManager::~AnalyticsManager()
{
    LoadingManager::OnLoadingCompleted -= {this, &AnalyticsManager::HandleGameLoaded};
    GameSettingsEvents::GameSettingsUpdated -= {this, &AnalyticsManager::HandleGameSettingsUpdated};
    CoreEvents::OnTermsOfUseAccepted -= {this, &AnalyticsManager::SendVendorIdEvent};
}

void AnalyticsManager::Initialise(std::unique_ptr<BaseProvider> provider)
{
    // Both ids are made before the first event, so whoever asks for them while it is being told
    // finds them filled.
    m_instanceId = NewGuid().substr(0, 32);
    GenerateNewSessionID();
    m_providersList.RegisterProvider(std::move(provider));
    // Needs the provider registered above, as Tell reaches only those in the list.
    SendFirstEvents();
    LogEventImmediate(AppLifeCycleEvent("started"));
    SendAppUpdatedEvent();
    LoadingManager::OnLoadingCompleted += {this, &AnalyticsManager::HandleGameLoaded};
    GameSettingsEvents::GameSettingsUpdated += {this, &AnalyticsManager::HandleGameSettingsUpdated};
    CoreEvents::OnTermsOfUseAccepted += {this, &AnalyticsManager::SendVendorIdEvent}; // not a moment before
}

void AnalyticsManager::GenerateNewSessionID()
{
    m_sessionId = Encryption::CalculateMD5Hash(VendorID::Get() + std::to_string(Time::EpochMilliseconds()));
}

// What is told once in the life of an installation, by either pipeline.
void AnalyticsManager::SendFirstEvents()
{
    // An install that the legacy pipeline has reported counts as well, so a player who updates
    // isn't taken for a new one. The device information has a flag in this pipeline only.
    const bool isInstallKnown =
        BucketAnalytics::SentPlayerInstallEvent() || LegacyBucketAnalytics::SentPlayerInstallEvent();
    const bool isDeviceKnown = BucketAnalytics::SentDeviceInfoEvent();
    if (!isInstallKnown) {
        LogEvent(InstallEvent());
        BucketAnalytics::SetSentPlayerInstallEvent(true);
    }
    if (!isDeviceKnown) {
        LogEvent(DeviceInfo());
        BucketAnalytics::SetSentDeviceInfoEvent(true);
    }
    if (!isInstallKnown || !isDeviceKnown)
        SaveDataManager::Current().Save(false); // a run that is killed must not tell it again
}

void AnalyticsManager::SendVendorIdEvent()
{
    LogEvent(UserUpdateEvent("vendor_id", VendorID::Get()));
}

void AnalyticsManager::SendAppUpdatedEvent()
{
    const std::string before = BucketUseStats::PreviousInstallVersion();
    // With "1.2" before and "1.3" now the update is told; with "1.3" twice, or no earlier version
    // on record, it isn't.
    if (before.empty() || before == BucketUseStats::CurrentInstallVersion())
        return;
    // The update type has to be read here, before the next line empties it.
    LogEvent(AppUpdateEvent(before, Riredara::Core->useStats->GetUpdateType()));
    BucketUseStats::SetUpdateType("");
}

void AnalyticsManager::LogEvent(const AnalyticEvent& event)
{
    if (IsEventBlackListed(event))
        return;
    // LogEventInternal is overloaded for events and schemas; the explicit argument picks the one
    // for events.
    m_providersList.Tell<const AnalyticEvent&>(&BaseProvider::LogEventInternal, event);
    AnalyticsEvents::OnAnalyticsEventLogged.Raise(event);
}

void AnalyticsManager::LogEventImmediate(const AnalyticEvent& event)
{
    if (IsEventBlackListed(event))
        return;
    m_providersList.Tell(&BaseProvider::LogEventImmediate, event);
    AnalyticsEvents::OnAnalyticsEventLogged.Raise(event);
}

// Without settings nothing is silenced, so events logged before they arrive pass. A silenced one
// is also marked in the event itself, which the caller can see although it is passed as const.
bool AnalyticsManager::IsEventBlackListed(const AnalyticEvent& event) const
{
    LogAnalytics("Log event: " + event.GetParameterText("event_type"));
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings || !settings->analytics.enableEventsBlacklist
        || !std::ranges::count(settings->analytics.blackListedEvents, event.GetEventType()))
        return false;
    event.MarkAsBlacklisted();
    LogAnalytics("Event blacklisted: " + event.GetEventType());
    return true;
}

void AnalyticsManager::DoOnApplicationPause(bool paused)
{
    if (paused) {
        // The end is told before the flush so that it leaves with it, and still under the old
        // session id; the new id is made only on return, before "started".
        LogEventImmediate(SessionEvent("ended"));
        LogAnalytics("Flush session");
        m_providersList.Tell(&BaseProvider::FlushSession);
    } else {
        GenerateNewSessionID();
        LogEventImmediate(SessionEvent("started"));
    }
}

void AnalyticsManager::HandleGameLoaded()
{
    LogEvent(GameLoadedEvent(m_gameSettingsLoaded));
    TrySendABTestEvent();
}

void AnalyticsManager::HandleGameSettingsUpdated()
{
    m_gameSettingsLoaded = true;
    TrySendABTestEvent();
}

// Called both when loading ends and when settings change, as either may come last. The remembered
// group stops repeats: "A", "A", "B" send two events. Without a server the group is empty, so the
// return below also guards the use of the server after it.
void AnalyticsManager::TrySendABTestEvent()
{
    const IServerSystem* const server = Riredara::Core->mainServer;
    const std::string group = server ? server->GetGameSegmentId() : "";
    if (group.empty() || group == m_lastSentAbTestEvent)
        return;
    LogEventImmediate(AbTestEvent(server->GetGameSegmentName(), group));
    m_lastSentAbTestEvent = group;
}
