#pragma once

#include "analytics/push/LocalPushNotifications.h"
#include "analytics/push/PushRuleEngine.h"

// One of two ways of calling players back; the publisher's settings choose. What a way doesn't know it refuses, with a
// warning.
class PushNotificationProvider {
public:
    explicit PushNotificationProvider(LocalPushNotifications& platform)
        : m_platformProvider(platform)
    {
    }
    virtual ~PushNotificationProvider() = default;
    PushNotificationProvider(const PushNotificationProvider&) = delete;
    PushNotificationProvider& operator=(const PushNotificationProvider&) = delete;

    virtual const char* GetSystemName() const = 0;
    virtual void DoOnApplicationPause(bool paused) = 0;

    virtual void CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                             const std::string& messageBody, const std::string& messageId,
                                             const std::string& customData, bool isCancellable);
    virtual void TriggerLocalPushNotification(const PushTriggerData& data);

    virtual PushStorage::ScheduledPushes GetScheduledPushes() { return {}; }
    virtual int GetTodaysDeliveredPushCount() const { return 0; }

protected:
    LocalPushNotifications& m_platformProvider;
};

// The older way: the messages that the publisher's settings hold are scheduled each time the player leaves, besides
// those that the game schedules itself.
class LegacyProvider : public PushNotificationProvider {
public:
    explicit LegacyProvider(LocalPushNotifications& platform);

    const char* GetSystemName() const override { return "Legacy"; }
    void DoOnApplicationPause(bool paused) override;
    void CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                     const std::string& messageBody, const std::string& messageId,
                                     const std::string& customData, bool isCancellable) override;

private:
    void ScheduleMessages();
};
