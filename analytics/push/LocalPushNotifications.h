#pragma once

#include "analytics/push/PushStorage.h"
#include "engine/scene/Routine.h"
#include "platform/Notifications.h"
#include "toolkit/loading/EventsQueue.h"

#include <cstdint>
#include <string>

// Notifications that the device shows while the player is away. The player is asked for permission as a step of the
// start-up, and analytics hears what becomes of each.
class LocalPushNotifications {
public:
    LocalPushNotifications(Notifications& service, EventsQueue& eventsQueue, PushStorage::Owner owner);

    void RequestUserAuthorization(); // as a step of the start-up; once for all runs
    bool IsSystemNotificationEnabled() const { return m_notificationEnabled; }
    PushStorage& Storage() { return m_storage; }

    // Whoever is cancellable comes again, at its old time, when all others are cancelled because the player is back.
    // Of several with one message id each is shown, and the record keeps the first. Answers with the device's id; -1
    // for one without delay or text, which is refused.
    int SendLocalPushNotification(std::int64_t inMilliseconds, const std::string& title, const std::string& messageBody,
                                  const std::string& messageId, const std::string& customData, bool isCancellable);
    // Why, for analytics; without a reason it finds one.
    void CancelScheduledLocalNotificationFromId(const std::string& messageId, const std::string& context);
    void CancelAllLocalNotifications();

    // If the player has come by one of them.
    void OnUserRespondedToNotification();

private:
    void CheckForPermissionChange();
    Routine AskPlayer();
    void SendPushVerifiedEvent(const SavedNotificationData& push, std::string context) const;

    Notifications& m_service;
    EventsQueue& m_eventsQueue;
    PushStorage m_storage;
    std::string m_channelId;
    bool m_notificationEnabled = false; // by the player
    int m_lastProcessedNotificationId = -1;
};
