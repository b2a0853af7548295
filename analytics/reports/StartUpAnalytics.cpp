/*
 * Reports the milestones of the start-up to analytics: server time, the two country codes, the
 * arrival of the settings and the end of loading. The handlers are independent but for
 * m_hasSettings, which TellSettings sets and TellLoaded reads, so the loading event tells which of
 * the two came first. Riredara::Analytics is used without a check and has to be there before these
 * events are raised.
 */
#include "analytics/reports/StartUpAnalytics.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreEvents.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"
#include "settings/GameSettingsEvents.h"
#include "toolkit/loading/LoadingManager.h"

StartUpAnalytics::StartUpAnalytics()
{
    CoreEvents::OnServerTimeReceived += {this, &StartUpAnalytics::TellTime};
    CoreEvents::OnCountryCodeReceived += {this, &StartUpAnalytics::TellCountry};
    CoreEvents::OnStoreCountryCodeReceived += {this, &StartUpAnalytics::TellStoreCountry};
    GameSettingsEvents::GameSettingsReceived += {this, &StartUpAnalytics::TellSettings};
    LoadingManager::OnLoadingCompleted += {this, &StartUpAnalytics::TellLoaded};
}

StartUpAnalytics::~StartUpAnalytics()
{
    CoreEvents::OnServerTimeReceived -= {this, &StartUpAnalytics::TellTime};
    CoreEvents::OnCountryCodeReceived -= {this, &StartUpAnalytics::TellCountry};
    CoreEvents::OnStoreCountryCodeReceived -= {this, &StartUpAnalytics::TellStoreCountry};
    GameSettingsEvents::GameSettingsReceived -= {this, &StartUpAnalytics::TellSettings};
    LoadingManager::OnLoadingCompleted -= {this, &StartUpAnalytics::TellLoaded};
}

void StartUpAnalytics::TellTime()
{
    Riredara::Analytics->LogEvent(NTPTimeReceivedEvent());
}

void StartUpAnalytics::TellCountry(const std::string& countryCode)
{
    Riredara::Analytics->LogEvent(ServerCountryReceivedEvent(countryCode));
}

void StartUpAnalytics::TellStoreCountry(const std::string& countryCode)
{
    Riredara::Analytics->LogEvent(StoreCountryReceivedEvent(countryCode));
}

void StartUpAnalytics::TellSettings(std::int64_t millisecondsAway)
{
    m_hasSettings = true;
    const std::int64_t start = Riredara::Loading->LoadingStartTimestamp();
    // Measures from the start of loading and leaves out the time spent away. With a start at 1000,
    // now at 9000 and 3000 away, the duration is 5000 milliseconds. A negative start means that
    // there is none to measure from, and 0 is sent.
    const std::int64_t duration = start < 0 ? 0 : Time::SteadyMilliseconds() - millisecondsAway - start;
    Riredara::Analytics->AddEvent(
        GameSettingsReceivedSchema(static_cast<float>(duration), BucketUseStats::BootCount()));
}

void StartUpAnalytics::TellLoaded()
{
    // Sends false for the settings if they have not arrived by now; their later arrival is still
    // told by TellSettings.
    Riredara::Analytics->AddEvent(GameLoadedSchema(BucketUseStats::BootCount(), m_hasSettings));
}
