#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <map>
#include <string>

// A notification that the device holds. Stored under these names.
struct SavedNotificationData {
    std::string Time; // of its delivery: local date and time with the offset, "2024-03-05T07:30:00.250+01:00"
    std::string Title;
    std::string MessageId; // which message it is
    std::string UniqueId; // new each time
    int NotificationId = 0; // the device's
    std::string MessageBody;
    bool IsCancellable = false;

    static std::string WriteTime(std::int64_t epochMilliseconds);
    static std::string WriteDate(std::int64_t epochMilliseconds) { return WriteTime(epochMilliseconds).substr(0, 10); }
    std::int64_t ReadTime() const; // 0 if it makes no sense
};
BOOST_DESCRIBE_STRUCT(SavedNotificationData, (),
                      (Time, Title, MessageId, UniqueId, NotificationId, MessageBody, IsCancellable))

// The notifications that the device holds, by message, also across runs; and how many it has shown today. The two ways
// of calling players back keep theirs apart.
class PushStorage {
public:
    enum class Owner { Legacy, PMM };
    using ScheduledPushes = std::map<std::string, SavedNotificationData>;

    explicit PushStorage(Owner owner)
        : m_owner(owner)
    {
    }

    const ScheduledPushes& LoadScheduledPushes(); // what was stored, as long as nothing has been added
    void SaveScheduledPushes() const;

    // Of two with the same message the first stays.
    void TryAddCachedScheduledPush(SavedNotificationData push);
    void RemoveCachedScheduledPush(const std::string& messageId);
    void ClearExpiredPushes();

    void IncrementTodaysPushCount();
    int GetTodaysDeliveredPushCount() const;

private:
    const char* OwnerName() const { return m_owner == Owner::PMM ? "PMM" : "legacy"; }

    Owner m_owner;
    ScheduledPushes m_cachedScheduledPushes;
};
