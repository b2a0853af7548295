#pragma once

#include "analytics/push/PushNotificationProvider.h"
#include "boot/IQXAdditionalSystem.h"

#include <memory>
#include <optional>
#include <string>

// Calls players back who have been away for a while:
//
//     Riredara::PushNotifications->TriggerLocalPushNotification(
//         {"homework", "Homework", "The class has done it.", 60, 8 * 60, PushPriority::P1_HIGH});
//
// The publisher's settings choose between two ways; see PushMessageManager and LegacyProvider.
class LocalPushNotificationsManager : public IQXAdditionalSystem {
public:
    explicit LocalPushNotificationsManager(std::unique_ptr<Notifications> service)
        : m_service(std::move(service))
    {
    }

    // All these do nothing before the game's scene loads.
    void RequestUserAuthorization();
    void TriggerLocalPushNotification(const PushTriggerData& data); // the newer way
    void CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                     const std::string& messageBody, const std::string& messageId,
                                     const std::string& customData, bool isCancellable); // the older one
    void CancelScheduledLocalPushNotification(const std::string& messageId);
    void CancelAllScheduledLocalPushNotifications();

    PushStorage::ScheduledPushes GetScheduledPushes() const;
    int GetTodaysDeliveredPushCount() const;
    std::string GetActivePushProviderSystemName() const;

    void OnBeforeLoading() override;
    void OnAfterLoading() override;
    void OnApplicationPause(bool isPaused) override;

private:
    std::unique_ptr<Notifications> m_service;
    bool m_isPMMEnabled = false; // for the whole run, whatever settings come later
    std::optional<LocalPushNotifications> m_notifications;
    std::unique_ptr<PushNotificationProvider> m_pushProvider;
};
