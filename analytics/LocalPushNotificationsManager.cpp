/*
 * Schedules the settings' messages when the game goes to the background and withdraws them when it
 * comes back. The manager registers itself before loading, but m_notifications is made after
 * loading, so requests from the game first check that it exists.
 */
#include "analytics/LocalPushNotificationsManager.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "settings/FirebaseCoreSettingsManager.h"

void LocalPushNotificationsManager::OnBeforeLoading()
{
    Riredara::PushNotifications.Initialise(*this);
}

void LocalPushNotificationsManager::OnAfterLoading()
{
    // From here on, requests from the game take effect; earlier ones were dropped, not queued.
    m_notifications.emplace(*m_service, *Riredara::Core->eventsQueue);
    m_notifications->OnUserRespondedToNotification();
    m_notifications->CancelAllLocalNotifications();
}

void LocalPushNotificationsManager::OnApplicationPause(bool isPaused)
{
    // With notifications switched off in the system, a pause schedules nothing and a return
    // cancels nothing.
    if (!m_notifications || !m_notifications->IsSystemNotificationEnabled())
        return;
    if (isPaused) {
        ScheduleMessages();
    } else {
        // A player who is back needs no call, so what is scheduled goes, and the next pause
        // schedules the settings' messages afresh.
        m_notifications->OnUserRespondedToNotification();
        m_notifications->CancelAllLocalNotifications();
    }
}

void LocalPushNotificationsManager::ScheduleMessages()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return;
    // Title and text are keys that are looked up now, at the pause. The time is a delay: 3600000
    // means an hour after leaving.
    for (const QXGameSettings::PushNotificationsMessage& message : settings->pushNotifications.messages)
        m_notifications->SendLocalPushNotification(message.timeMS, Riredara::Localisation->Get(message.title),
                                                   Riredara::Localisation->Get(message.message), message.messageId, "",
                                                   false);
    // One save after the loop covers all the messages.
    m_notifications->SaveScheduledPushes();
}

void LocalPushNotificationsManager::RequestUserAuthorization()
{
    if (m_notifications)
        m_notifications->RequestUserAuthorization();
}

void LocalPushNotificationsManager::CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                                                const std::string& messageBody,
                                                                const std::string& messageId,
                                                                const std::string& customData, bool isCancellable)
{
    if (m_notifications)
        m_notifications->SendLocalPushNotification(inMilliseconds, title, messageBody, messageId, customData,
                                                   isCancellable);
}

void LocalPushNotificationsManager::CancelScheduledLocalPushNotification(const std::string& messageId)
{
    if (m_notifications)
        m_notifications->CancelScheduledLocalNotificationFromId(messageId, "");
}
