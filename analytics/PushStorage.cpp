/*
 * Keeps scheduled pushes in a cache by message ID, stores them as one record, and converts their
 * times to and from text with a UTC offset. Adding changes just the cache, so SaveScheduledPushes
 * has to follow, while a successful removal saves by itself.
 */
#include "analytics/PushStorage.h"

#include "boot/Debugger.h"
#include "engine/fields/Records.h"
#include "savedata/SdkBuckets.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>

// Two hours ahead of UTC, 1250 becomes 02:00:01.250+02:00 on the epoch day. The sign is written
// apart from the absolute offset, so -90 minutes gives -01:30.
std::string SavedNotificationData::WriteTime(std::int64_t epochMilliseconds)
{
    const std::time_t seconds = epochMilliseconds / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    char date[32], rest[16];
    std::strftime(date, sizeof date, "%Y-%m-%dT%H:%M:%S", &local);
    const long offset = local.tm_gmtoff / 60, size = std::abs(offset);
    std::snprintf(rest, sizeof rest, ".%03d%c%02d:%02d", static_cast<int>(epochMilliseconds % 1000),
                  offset < 0 ? '-' : '+', static_cast<int>(size / 60) % 100, static_cast<int>(size % 60));
    return std::string(date) + rest;
}

// Gives 0 for a text that it can't read; the fraction may be absent.
std::int64_t SavedNotificationData::ReadTime() const
{
    std::tm date{};
    const char* rest = strptime(Time.c_str(), "%Y-%m-%dT%H:%M:%S", &date);
    if (!rest)
        return 0;
    double fraction = 0;
    if (*rest == '.') {
        char* end = nullptr;
        fraction = std::strtod(rest, &end);
        rest = end;
    }
    if (!strptime(rest, "%z", &date))
        return 0;
    // Read before timegm, which may overwrite the field. timegm takes the clock time as UTC, so
    // the offset comes off: 02:00:00+02:00 on the epoch day is 7200 - 7200 = 0.
    const long offset = date.tm_gmtoff;
    return (timegm(&date) - offset) * 1000 + static_cast<std::int64_t>(fraction * 1000 + 0.5);
}

const PushStorage::ScheduledPushes& PushStorage::LoadScheduledPushes()
{
    // While the cache is empty, each call reads the store again.
    if (!m_cachedScheduledPushes.empty())
        return m_cachedScheduledPushes;
    Debugger::Log("Loading scheduled pushes from legacy storage.", SharedSystems::NOTIFICATIONS);
    try {
        if (const std::string stored = PushNotificationsBucket::ScheduledPushNotifications(); !stored.empty())
            ReadRecordOrThrow(stored, m_cachedScheduledPushes);
    } catch (const ReadError& error) {
        Debugger::Error("Failed to load scheduled pushes: " + error.text);
    }
    return m_cachedScheduledPushes;
}

void PushStorage::SaveScheduledPushes() const
{
    Debugger::Log("Saving scheduled pushes to legacy storage.", SharedSystems::NOTIFICATIONS);
    PushNotificationsBucket::SetScheduledPushNotifications(WriteRecord(m_cachedScheduledPushes));
    SaveDataManager::Current().Save(false);
}

void PushStorage::TryAddCachedScheduledPush(SavedNotificationData push)
{
    // Copied first, because push is given away below and the warning still needs the ID. On a
    // duplicate the earlier entry stays.
    const std::string id = push.MessageId;
    if (!m_cachedScheduledPushes.try_emplace(id, std::move(push)).second)
        Debugger::Warning("Push with ID: " + id + " already exists in cache.", SharedSystems::NOTIFICATIONS);
}

void PushStorage::RemoveCachedScheduledPush(const std::string& messageId)
{
    if (m_cachedScheduledPushes.erase(messageId) > 0)
        SaveScheduledPushes();
    else
        Debugger::Warning("Push with ID: " + messageId + " not found in cache.", SharedSystems::NOTIFICATIONS);
}
