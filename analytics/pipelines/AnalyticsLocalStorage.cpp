/*
 * Keeps unsent events in the save data as JSON texts in slots numbered from 0, with their count
 * beside them. Saving appends at the count, and reading walks the slots in order and decodes them.
 * Dropping old events and clearing both go through SetSlots, which writes all slots anew.
 */
#include "analytics/pipelines/AnalyticsLocalStorage.h"

#include "boot/Debugger.h"
#include "savedata/BucketBase.h"

#include <algorithm>
#include <span>

namespace {

void LogStorage(const std::string& text)
{
    Debugger::Log("AnalyticProviderLocalStorage " + text, SharedSystems::ANALYTICS_V2);
}

} // namespace

int AnalyticsLocalStorage::Count() const
{
    return std::clamp(m_bucket.GetInt(ITEM_COUNT), 0, MaxEvents); // a damaged number must not keep us busy for ever
}

bool AnalyticsLocalStorage::SaveEvent(std::string_view json)
{
    const bool isFull = Count() == MaxEvents;
    if (isFull) {
        constexpr std::ptrdiff_t Dropped = MaxEvents / 10; // moving the others up is not worth it for one
        Debugger::Warning("No network for so long that the " + std::to_string(Dropped)
                              + " oldest of the events that wait for it are dropped",
                          SharedSystems::ANALYTICS_V2);
        const std::vector<std::string> slots = GetSlots();
        // Of 1000 events the newest 900 stay. Slots may be missing, so the smaller number is taken
        // to keep the range from starting before the first.
        SetSlots({slots.end() - std::min(std::ssize(slots), MaxEvents - Dropped), slots.end()});
    }
    // Read again, because SetSlots may just have lowered it.
    const int count = Count();
    m_bucket.SetString(ITEM_JSON, json, std::to_string(count));
    LogStorage("SaveEvents() json: " + std::string(json) + ", now pages: " + std::to_string(count));
    // Raised only after the text is in its slot, so the count doesn't cover a slot that is still
    // to be written.
    m_bucket.SetInt(ITEM_COUNT, count + 1);
    LogStorage("SaveEvent() m_numPages: " + std::to_string(count + 1));
    return isFull;
}

std::vector<JsonTable> AnalyticsLocalStorage::GetAllEvents(bool clear)
{
    LogStorage("GetAllEvents()");
    std::vector<JsonTable> events;
    for (int item = 0; const std::string& json : GetSlots()) {
        LogStorage("GetAllEvents() start item: " + std::to_string(item++));
        LogStorage("GetAllEvents() success loaded item, json: " + json);
        auto event = JsonSerializer::JsonDecodeTable(json);
        if (event && !event->empty()) {
            events.push_back(std::move(*event));
            LogStorage("GetAllEvents() success loaded item");
        } else {
            Debugger::Error("AnalyticProviderLocalStorage GetAllEvents() hashtable is null or empty");
        }
    }
    // Damaged texts go as well, though they were not handed out.
    if (clear && Count() > 0)
        SetSlots({});
    LogStorage("GetAllEvents() done m_numPages: " + std::to_string(Count()));
    return events;
}

std::vector<std::string> AnalyticsLocalStorage::GetSlots() const
{
    std::vector<std::string> slots;
    // A missing slot is passed over, so the place in the result can be lower than the slot's
    // number.
    for (int slot = 0; slot < Count(); ++slot)
        if (const std::string number = std::to_string(slot); m_bucket.Contains(ITEM_JSON, number))
            slots.push_back(m_bucket.GetString(ITEM_JSON, {}, number));
    return slots;
}

void AnalyticsLocalStorage::SetSlots(const std::vector<std::string>& events)
{
    // All old slots go first, or a shorter list would leave texts behind its end.
    m_bucket.DeleteKeyAndSubkeys(ITEM_JSON);
    int slot = 0;
    // Of 1200 texts the first 200 are left out, and the rest fill slots 0 to 999.
    for (const std::string& event : std::span(events).last(std::min<std::size_t>(events.size(), MaxEvents)))
        m_bucket.SetString(ITEM_JSON, event, std::to_string(slot++));
    m_bucket.SetInt(ITEM_COUNT, slot);
}
