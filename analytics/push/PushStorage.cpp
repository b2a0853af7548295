/*
 * Keeps the scheduled notifications in a map that is filled from the save data on demand and
 * written back as one JSON table, under a different entry for each owner. An empty map is read
 * again at the next load, so a removal has to be saved at once. Times are stored as local text
 * with the offset and turned back into epoch milliseconds for comparison. The daily count is
 * stored with its date and lapses when the date changes.
 */
#include "analytics/push/PushStorage.h"

#include "boot/Debugger.h"
#include "engine/fields/Records.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace {

void LogStorage(const std::string& text)
{
    Debugger::Log(text, SharedSystems::NOTIFICATIONS);
}

} // namespace

std::string SavedNotificationData::WriteTime(std::int64_t epochMilliseconds)
{
    const std::time_t seconds = epochMilliseconds / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    char date[32], rest[16];
    std::strftime(date, sizeof date, "%Y-%m-%dT%H:%M:%S", &local);
    // The sign is written apart from the size, so that -210 minutes becomes "-03:30". WriteDate
    // relies on the date filling the first ten characters.
    const long offset = local.tm_gmtoff / 60, size = std::abs(offset);
    std::snprintf(rest, sizeof rest, ".%03d%c%02d:%02d", static_cast<int>(epochMilliseconds % 1000),
                  offset < 0 ? '-' : '+', static_cast<int>(size / 60) % 100, static_cast<int>(size % 60));
    return std::string(date) + rest;
}

std::int64_t SavedNotificationData::ReadTime() const
{
    std::tm date{};
    const char* rest = strptime(Time.c_str(), "%Y-%m-%dT%H:%M:%S", &date);
    if (!rest)
        return 0;
    double fraction = 0;
    if (*rest == '.') {
        const char* const end = Time.c_str() + Time.size();
        // Reading starts at the point, so ".250" gives 0.25, and stops at the sign of the offset.
        // Without a fraction it stays 0.
        rest = std::from_chars(rest, end, fraction, std::chars_format::fixed).ptr;
    }
    if (!strptime(rest, "%z", &date))
        return 0;
    // Taken out before timegm, which may overwrite the fields of date. For 07:30:00.250+01:00,
    // timegm reads 07:30 as UTC and the offset takes an hour off: 06:30:00.250 UTC, whatever zone
    // the device is in now.
    const long offset = date.tm_gmtoff;
    return (timegm(&date) - offset) * 1000 + static_cast<std::int64_t>(fraction * 1000 + 0.5);
}

const PushStorage::ScheduledPushes& PushStorage::LoadScheduledPushes()
{
    // The caller gets a reference to the cache itself, so whoever removes entries while looping
    // needs a copy.
    if (!m_cachedScheduledPushes.empty())
        return m_cachedScheduledPushes;
    const std::string stored = m_owner == Owner::PMM ? PushNotificationsBucket::PmmScheduledPushes()
                                                     : PushNotificationsBucket::ScheduledPushNotifications();
    LogStorage(std::string("Loading scheduled pushes from ") + OwnerName() + " storage.");
    const auto pushes = stored.empty() ? JsonTable() : JsonSerializer::JsonDecodeTable(stored);
    if (!pushes)
        Debugger::Error("Failed to load scheduled pushes: they are no JSON table");
    for (const auto& [id, json] : pushes.value_or(JsonTable())) {
        SavedNotificationData push;
        // ReadTime gives 0 for unreadable times. One bad entry is left out and the others still
        // load.
        if (ReadRecord(JsonSerializer::JsonEncode(json), push) && push.ReadTime() > 0)
            m_cachedScheduledPushes.emplace(id, std::move(push));
        else
            Debugger::Error("Failed to load the scheduled push " + id);
    }
    LogStorage("Loaded " + std::to_string(m_cachedScheduledPushes.size()) + " scheduled pushes from storage");
    return m_cachedScheduledPushes;
}

void PushStorage::SaveScheduledPushes() const
{
    LogStorage(std::string("Saving scheduled pushes to ") + OwnerName() + " storage.");
    const std::string pushes = WriteRecord(m_cachedScheduledPushes);
    if (m_owner == Owner::PMM)
        PushNotificationsBucket::SetPmmScheduledPushes(pushes);
    else
        PushNotificationsBucket::SetScheduledPushNotifications(pushes);
    SaveDataManager::Current().Save(false);
    LogStorage("Saved " + std::to_string(m_cachedScheduledPushes.size()) + " scheduled pushes to storage");
}

void PushStorage::TryAddCachedScheduledPush(SavedNotificationData push)
{
    // Copied first, because push is moved from before the id is logged. Just the cache changes
    // here; saving is up to the caller.
    const std::string id = push.MessageId;
    if (m_cachedScheduledPushes.try_emplace(id, std::move(push)).second)
        LogStorage("Added cached push with ID: " + id);
    else
        Debugger::Warning("Push with ID: " + id + " already exists in cache.", SharedSystems::NOTIFICATIONS);
}

void PushStorage::RemoveCachedScheduledPush(const std::string& messageId)
{
    if (m_cachedScheduledPushes.erase(messageId) == 0) {
        Debugger::Warning("Push with ID: " + messageId + " not found in cache.", SharedSystems::NOTIFICATIONS);
        return;
    }
    // Without this, removing the last entry would leave the cache empty, and the next load would
    // bring it back from the save data.
    SaveScheduledPushes();
    LogStorage("Removed cached push with ID: " + messageId);
}

void PushStorage::ClearExpiredPushes()
{
    // A copy, since removing erases from the cache while the loop still uses the id.
    const ScheduledPushes pushes = LoadScheduledPushes();
    if (pushes.empty())
        return LogStorage("No scheduled pushes to clear.");
    const std::int64_t now = Time::EpochMilliseconds();
    for (const auto& [id, push] : pushes)
        if (push.ReadTime() < now) {
            LogStorage("Found expired push: " + id + " with expiration time " + push.Time);
            RemoveCachedScheduledPush(id);
            LogStorage("Removed expired push: " + id);
        }
    if (pushes.size() == m_cachedScheduledPushes.size())
        LogStorage("No expired pushes found.");
}

void PushStorage::IncrementTodaysPushCount()
{
    // Read before the new date is written, or an older day's count would pass for today's. With 3
    // stored for yesterday, this gives 0 + 1 = 1.
    const int count = GetTodaysDeliveredPushCount() + 1;
    PushNotificationsBucket::SetPmmDailyCount(count);
    PushNotificationsBucket::SetPmmLastCountDate(SavedNotificationData::WriteDate(Time::EpochMilliseconds()));
    LogStorage("Incremented today's push count to " + std::to_string(count));
}

int PushStorage::GetTodaysDeliveredPushCount() const
{
    const std::string today = SavedNotificationData::WriteDate(Time::EpochMilliseconds());
    return PushNotificationsBucket::PmmLastCountDate() == today ? PushNotificationsBucket::PmmDailyCount() : 0;
}
