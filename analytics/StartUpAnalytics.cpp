/*
 * Sends one event when the settings arrive, with the time since loading began, and one when
 * loading completes. m_hasSettings links the two, so the second tells whether settings had come by
 * then.
 */
#include "analytics/StartUpAnalytics.h"

#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/AnalyticsAccess.h"
#include "boot/LoadingManager.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"
#include "settings/GameSettingsEvents.h"

StartUpAnalytics::StartUpAnalytics()
{
    GameSettingsEvents::GameSettingsReceived += {this, &StartUpAnalytics::TellSettings};
    LoadingManager::OnLoadingCompleted += {this, &StartUpAnalytics::TellLoaded};
}

StartUpAnalytics::~StartUpAnalytics()
{
    GameSettingsEvents::GameSettingsReceived -= {this, &StartUpAnalytics::TellSettings};
    LoadingManager::OnLoadingCompleted -= {this, &StartUpAnalytics::TellLoaded};
}

void StartUpAnalytics::TellSettings(std::int64_t millisecondsAway)
{
    m_hasSettings = true;
    const std::int64_t start = Riredara::Loading->LoadingStartTimestamp();
    // Time away doesn't count: a start at 10000, now 15000 and 2000 away give 3000. A negative
    // start gives 0.
    const std::int64_t duration = start < 0 ? 0 : Time::EpochMilliseconds() - millisecondsAway - start;
    Riredara::Analytics->AddEvent(
        GameSettingsReceivedSchema(static_cast<float>(duration), BucketUseStats::BootCount()));
}

void StartUpAnalytics::TellLoaded()
{
    Riredara::Analytics->AddEvent(GameLoadedSchema(BucketUseStats::BootCount(), m_hasSettings));
}
