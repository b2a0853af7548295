#pragma once

#include "analytics/LocalPushNotifications.h"
#include "boot/IQXAdditionalSystem.h"

#include <memory>
#include <optional>
#include <string>

// Calls players back who have been away for a while: with the messages that the publisher's settings hold, which are
// scheduled anew each time the player leaves, and with those that the game sends itself.
class LocalPushNotificationsManager : public IQXAdditionalSystem {
public:
    explicit LocalPushNotificationsManager(std::unique_ptr<Notifications> service)
        : m_service(std::move(service))
    {
    }

    // They do nothing before the game's scene loads.
    void RequestUserAuthorization();
    void CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                     const std::string& messageBody, const std::string& messageId,
                                     const std::string& customData, bool isCancellable);
    void CancelScheduledLocalPushNotification(const std::string& messageId);

    void OnBeforeLoading() override;
    void OnAfterLoading() override;
    void OnApplicationPause(bool isPaused) override;

private:
    void ScheduleMessages();

    std::unique_ptr<Notifications> m_service;
    std::optional<LocalPushNotifications> m_notifications;
};
