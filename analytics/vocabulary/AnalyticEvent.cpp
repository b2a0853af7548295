/*
 * Builds the table of an event from one snapshot of GameFacts, and gives it out as a copy or as
 * text. The constructor puts in event_type, which GetEventType reads without a check, so it must
 * stay there and stay a string.
 */
#include "analytics/vocabulary/AnalyticEvent.h"

#include "analytics/vocabulary/GameFacts.h"
#include "engine/scene/Time.h"

AnalyticEvent::AnalyticEvent(const std::string& eventType)
{
    const GameFacts game = GameFacts::Now();
    // The device's time fills in only where there is no trusted time; otherwise its entry is null.
    m_values = {
        {"event_type", eventType},
        {"app_instance_id", game.analyticsEnabled ? game.instanceId : ""},
        {"app_session_id", game.analyticsEnabled ? game.sessionId : ""},
        {"event_created_time_ntp", game.trustedTime},
        {"event_created_time_device", game.trustedTime ? JsonValue() : Time::EpochMilliseconds()},
        {"event_send_context", "new"},
        {"game_id", game.gameId},
        {"install_id", game.installId},
        {"app_version", game.appVersion},
        {"device_platform", game.platform},
        {"local_timezone_offset", game.utcOffsetHours},
    };
}

const std::string& AnalyticEvent::GetEventType() const
{
    return *m_values.at("event_type").As<std::string>();
}

JsonTable AnalyticEvent::GetEventHashTable(bool removeNullValues) const
{
    JsonTable table = m_values;
    // Nulls are dropped from the copy, so the event itself keeps them.
    if (removeNullValues)
        std::erase_if(table, [](const auto& entry) { return entry.second.IsNull(); });
    return table;
}

std::string AnalyticEvent::GetParameterText(std::string_view key) const
{
    const auto value = m_values.find(key);
    const auto text = value == m_values.end() ? std::nullopt : JsonSerializer::ToText(value->second);
    return text ? std::string(key) + ": " + *text : "";
}

void AnalyticEvent::MarkAsBlacklisted() const
{
    // "session" becomes "session(blacklisted)", and GetEventType returns that from then on.
    m_values["event_type"] = GetEventType() + "(blacklisted)";
}
