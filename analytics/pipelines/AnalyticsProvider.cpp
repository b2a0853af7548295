/*
 * Decides for each event whether it is sent, cached or kept for later, and builds the request that
 * uploads a batch. An event becomes a table first; KeepIfOffline then either takes it into the
 * cache or leaves it to the caller, which caches it for the next flush or sends it at once.
 * MakeUpload turns a list of such tables into one JSON array with headers that describe the
 * program.
 */
#include "analytics/pipelines/AnalyticsProvider.h"

#include "analytics/pipelines/AnalyticsEvents.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "boot/Application.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "engine/fields/Json.h"
#include "engine/fields/Values.h"
#include "platform/Accounts.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"

#include <boost/json.hpp>

namespace json = boost::json;

namespace {

// Events are flat: whatever else an edited store may hold becomes null.
template <class T> void Write(const T& value, json::value& to)
{
    // Anything else writes nothing, and the member stays the null it was created as.
    if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>)
        fields::WriteValue(value, to);
}

std::string Serialise(const std::vector<JsonTable>& events)
{
    json::array array;
    for (const JsonTable& event : events) {
        // The reference holds only until the next emplace_back, which may move the array's
        // elements; each event is therefore filled completely before the next is added.
        json::object& object = array.emplace_back(json::object_kind).get_object();
        for (const auto& [key, value] : event)
            std::visit([&to = object[key]](const auto& held) { Write(held, to); },
                       static_cast<const JsonValue::variant&>(value));
    }
    return WriteJson(array);
}

void OnFailure(std::int64_t code, const std::string& message)
{
    Debugger::Error("Analytic Event Request Error: " + std::to_string(code) + " - " + message);
}

} // namespace

AnalyticsProvider::AnalyticsProvider()
    : UploadProvider(BucketAnalyticsLocalStorage::GetBucket(), "unsent_events.jsonl")
{
}

void AnalyticsProvider::Initialise()
{
    UploadProvider::Initialise();
    // Events left in storage are announced to listeners through an event of their own; this loop
    // neither logs nor sends them again.
    for (const JsonTable& event : m_localStorage.GetAllEvents(false))
        AnalyticsEvents::OnStoredAnalyticsLogged.Raise(event);
}

void AnalyticsProvider::LogEventInternal(const AnalyticEvent& event)
{
    JsonTable table = event.GetEventHashTable(true);
    if (!KeepIfOffline(table))
        CacheEvent(std::move(table), true);
    // Tried in both cases, also after an event that was kept because there was no network.
    TryFlushCacheOnNewEvents();
}

void AnalyticsProvider::LogEventImmediate(const AnalyticEvent& event)
{
    JsonTable table = event.GetEventHashTable(true);
    if (!KeepIfOffline(table))
        SendAtOnce(std::move(table));
}

// True means that the table has been moved into the cache and the caller must not use it any more;
// false leaves it untouched. An empty end point counts as being offline.
bool AnalyticsProvider::KeepIfOffline(JsonTable& event)
{
    if (Network::IsReachable() && !GetAPIEndPoint().empty())
        return false;
    event["event_send_context"] = "update";
    CacheEvent(std::move(event), false);
    return true;
}

std::string AnalyticsProvider::GetAPIEndPoint()
{
    return Accounts::Get().analyticsEvents;
}

CoreRequest AnalyticsProvider::MakeUpload(std::vector<JsonTable> events)
{
    using enum RequestHeader;
    // The core configuration must exist by now, since it is used without a check.
    const CoreConfig& core = *QXConfig::Core();
    CoreRequest upload{
        .postData = Serialise(events),
        .requestHeaders = {{CONTENT_TYPE, "application/json"},
                           {CUSTOM_HEADER, Application::GetApplicationVersion(), "App-Version"},
                           {CUSTOM_HEADER, "v1.1", "analytic-event-version"},
                           {CUSTOM_HEADER, core.IsDevelopment() ? "development" : "production", "Environment"},
                           {CUSTOM_HEADER, Application::GetCurrentPlatformString(), "Device-Platform"},
                           {CUSTOM_HEADER, core.m_gameId, "Game-Id"}},
        .errorCallback = &OnFailure};
    // Serialise only reads the events, so they are still whole here to be counted by type.
    AddNumberOfEvents(upload, events, "Event-Type", "event_type");
    return upload;
}
