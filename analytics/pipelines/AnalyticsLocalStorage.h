#pragma once

#include "savedata/JsonSerializer.h"

#include <string>
#include <string_view>
#include <vector>

class BucketBase;

// Events that wait in the save data until they can leave, one in each numbered slot. When it is full the oldest go.
class AnalyticsLocalStorage {
public:
    static constexpr int MaxEvents = 1000;

    explicit AnalyticsLocalStorage(BucketBase& bucket)
        : m_bucket(bucket)
    {
    }

    bool SaveEvent(std::string_view json); // whether others had to go for it
    // In the order in which they came; a damaged one is left out.
    std::vector<JsonTable> GetAllEvents(bool clear);

    // The texts of all slots.
    std::vector<std::string> GetSlots() const;
    void SetSlots(const std::vector<std::string>& events); // of too many the newest

private:
    static constexpr const char* ITEM_COUNT = "item_count";
    static constexpr const char* ITEM_JSON = "item_json";

    int Count() const;

    BucketBase& m_bucket;
};
