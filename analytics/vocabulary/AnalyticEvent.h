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

private:
    JsonTable m_values;
};
