/*
 * Turns schemas into uploads of JSON for the publisher's collector. AddProviderParameters gives a
 * schema the facts about game and device; LogEventInternal hands its data to the cache of
 * UploadProvider, which calls back MakeUpload for body and headers and GetAPIEndPoint for the
 * address. A trusted time or player id that an event still lacks is filled in only in MakeUpload.
 * Outside development the address comes from the stored settings, which an update of the game's
 * settings rewrites.
 */
#include "analytics/pipelines/RedshiftAnalyticsProvider.h"

#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "boot/Application.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "boot/TimeUtils.h"
#include "engine/scene/Time.h"
#include "engine/storage/StoredSettings.h"
#include "platform/Accounts.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"
#include "settings/FirebaseCoreSettingsManager.h"
#include "settings/GameSettingsEvents.h"

#include <algorithm>

namespace {

bool IsMissing(const JsonTable& event, const char* key)
{
    const auto found = event.find(key);
    return found == event.end() || found->second.IsNull();
}

// A whole number may be held in either width, so both are tried; a missing key or a value of
// another type counts as 0.
std::int64_t GetLong(const JsonTable& event, const char* key)
{
    const auto found = event.find(key);
    if (found == event.end())
        return 0;
    if (const auto* const whole = found->second.As<std::int32_t>())
        return *whole;
    const auto* const whole = found->second.As<std::int64_t>();
    return whole ? *whole : 0;
}

// Events from before the trusted clock was known get its time now, less their age on the device's own.
void AddTrustedTime(JsonTable& event)
{
    if (!IsMissing(event, Wire.EventInfoCreatedNTP.name))
        return;
    const std::int64_t now = Time::EpochMilliseconds();
    // Made at 1,000,000 and uploaded at 1,060,000 on the device's clock, an event is 60,000 old;
    // with the trusted clock at 5,000,000 it gets 4,940,000. The clamp gives a creation time in
    // the future the age 0, so no event gets a time after the trusted now.
    const std::int64_t age = now - std::clamp<std::int64_t>(GetLong(event, Wire.EventInfoCreated.name), 0, now);
    const auto trusted = TimeUtils::GetEpochTimeMillsServerTime();
    // Without a trusted clock the key is entered with null, which IsMissing still takes for
    // missing.
    event[Wire.EventInfoCreatedNTP.name] = trusted ? JsonValue(*trusted - age) : JsonValue();
}

void AddPlayer(JsonTable& event)
{
    // The lookup itself enters a null for an event without the key. Anything but a filled string
    // is replaced, and if the player is still unknown the event leaves with an empty id.
    JsonValue& player = event[Wire.GamePlayerID.name];
    const auto* const id = player.As<std::string>();
    if (id && !id->empty())
        return;
    if (!player.IsNull())
        Debugger::Log("FlushCache() updating event with PlayerID", SharedSystems::ANALYTICS_V2);
    player = GameFacts::Now().playerId.value_or("");
}

void EventErrorCallback(std::int64_t code, const std::string& error)
{
    Debugger::Error("EventErrorCallback Error: " + std::to_string(code) + " " + error);
}

} // namespace

RedshiftAnalyticsProvider::RedshiftAnalyticsProvider()
    : UploadProvider(LegacyBucketAnalyticsProviderLocalStorage::GetBucket(), "unsent_schemas.jsonl")
{
    GameSettingsEvents::GameSettingsUpdated += {this, &RedshiftAnalyticsProvider::UpdateLiveAPIEndPoint};
}

RedshiftAnalyticsProvider::~RedshiftAnalyticsProvider()
{
    GameSettingsEvents::GameSettingsUpdated -= {this, &RedshiftAnalyticsProvider::UpdateLiveAPIEndPoint};
}

void RedshiftAnalyticsProvider::AddProviderParameters(BaseSchema& schema)
{
    const GameFacts game = GameFacts::Now();
    schema.SetDictValue(Wire.GameInfoID, game.gameId);
    schema.SetDictValue(Wire.AppInstallID, game.installId);
    schema.SetDictValue(Wire.GameDeviceVersion, game.appVersion);
    schema.SetDictValue(Wire.GameDevicePlatform, game.platform);
}

void RedshiftAnalyticsProvider::LogEventInternal(BaseSchema& schema)
{
    JsonTable event = schema.GetDataHastable();
    // What was made before the trusted clock answered waits for the next upload, which knows the time.
    const bool isTimed = !IsMissing(event, Wire.EventInfoCreatedNTP.name) || !TimeUtils::GetEpochTimeMillsServerTime();
    CacheEvent(std::move(event), isTimed && Network::IsReachable());
    // Once a suspend has begun, events only gather here, and their number starts no upload.
    if (!m_suspendHasBegun)
        TryFlushCacheOnNewEvents();
}

void RedshiftAnalyticsProvider::UpdateLiveAPIEndPoint()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    const std::string address = settings ? settings->analytics.apiEndPoint : "";
    Debugger::Assert(!address.empty(), "Firehose GetAPIEndPoint() no firehose apiEndpoint setting is set");
    // A missing address leaves the stored one in force. m_liveEndPoint isn't touched: once it has
    // been chosen this run keeps to it, and only before that does the new address count at once.
    if (!address.empty())
        StoredSettings::Get().SetString(API_END_POINT_KEY, address);
}

std::string RedshiftAnalyticsProvider::GetAPIEndPoint()
{
    if (QXConfig::Core()->IsDevelopment())
        return Accounts::Get().analyticsCollectorDevelopment;
    if (m_liveEndPoint.empty())
        m_liveEndPoint = StoredSettings::Get().GetString(API_END_POINT_KEY, Accounts::Get().analyticsCollector);
    return m_liveEndPoint;
}

CoreRequest RedshiftAnalyticsProvider::MakeUpload(std::vector<JsonTable> events)
{
    using enum RequestHeader;
    const CoreConfig& core = *QXConfig::Core();
    CoreRequest upload{.requestHeaders = {{CONTENT_TYPE, "application/json"},
                                          {CUSTOM_HEADER, core.IsDevelopment() ? "uat" : "live", "Environment"},
                                          {CUSTOM_HEADER, core.m_gameId, "Game"},
                                          {CUSTOM_HEADER, Application::GetCurrentPlatformString(), "Platform"}},
                       .errorCallback = &EventErrorCallback};
    // The events are this upload's own, so what is filled in here reaches the body but not the
    // journal. The objects follow each other with nothing between them, as in {"a":1}{"b":2}.
    for (JsonTable& event : events) {
        AddTrustedTime(event);
        AddPlayer(event);
        upload.postData += JsonSerializer::JsonEncode(event);
    }
    AddNumberOfEvents(upload, events, "Event-Info-Type", Wire.EventInfoType.name);
    return upload;
}
