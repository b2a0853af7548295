#pragma once

#include "savedata/JsonSerializer.h"

#include <string>
#include <string_view>

// An event of the batched pipeline: a flat table from wire key to value. It keeps the ids and the time of the moment in
// which it was made, however much later it is sent. AnalyticEventCatalogue.h has all kinds of them.
class AnalyticEvent {
public:
    explicit AnalyticEvent(const std::string& eventType);

    const std::string& GetEventType() const;
    void SetValue(std::string_view key, JsonValue value)
    {
        m_values.insert_or_assign(std::string(key), std::move(value));
    }

    JsonTable GetEventHashTable(bool removeNullValues) const;
    // One value with its name, "event_type: session"; nothing if there is none.
    std::string GetParameterText(std::string_view key) const;

    // The publisher has silenced events of this type. Whoever holds this one can see it.
    void MarkAsBlacklisted() const;

private:
    mutable JsonTable m_values;
};
