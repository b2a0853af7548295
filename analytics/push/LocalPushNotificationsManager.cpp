/*
 * Puts one of two providers behind the same calls. OnBeforeLoading must run first, because it
 * reads the setting by which OnAfterLoading chooses both the owner of the storage and the
 * provider, and these two must agree. Until OnAfterLoading there is neither m_notifications nor
 * m_pushProvider, and the forwarding calls do nothing or answer with an empty value, 0 or
 * "Unknown". Scheduling goes through the provider, cancelling straight to m_notifications.
 */
#include "analytics/push/LocalPushNotificationsManager.h"

#include "analytics/push/PushMessageManager.h"
#include "boot/CoreServices.h"
#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "settings/FirebaseCoreSettingsManager.h"

void LocalPushNotificationsManager::OnBeforeLoading()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Without settings the legacy provider is chosen. The answer is kept, so settings that arrive
    // later don't switch the provider by themselves.
    m_isPMMEnabled = settings && settings->pushNotifications.pmManagerSettings.enablePMMSystem;
    Debugger::Log("GetPMMEnabled: " + JsonSerializer::ToText(m_isPMMEnabled).value(), SharedSystems::NOTIFICATIONS);
    Riredara::PushNotifications.Initialise(*this);
}

void LocalPushNotificationsManager::OnAfterLoading()
{
    // Comes before the provider, which is built upon it.
    m_notifications.emplace(*m_service, *Riredara::Core->eventsQueue,
                            m_isPMMEnabled ? PushStorage::Owner::PMM : PushStorage::Owner::Legacy);
    m_notifications->OnUserRespondedToNotification();
    if (m_isPMMEnabled)
        m_pushProvider = std::make_unique<PushMessageManager>(
            *m_notifications, FirebaseCoreSettingsManager::CurrentGameSettings()->pushNotifications.pmManagerSettings);
    else
        m_pushProvider = std::make_unique<LegacyProvider>(*m_notifications);
    Debugger::Log(GetActivePushProviderSystemName() + " Notifications Provider initialized",
                  SharedSystems::NOTIFICATIONS);
}

void LocalPushNotificationsManager::OnApplicationPause(bool isPaused)
{
    if (m_pushProvider)
        m_pushProvider->DoOnApplicationPause(isPaused);
}

void LocalPushNotificationsManager::RequestUserAuthorization()
{
    if (m_notifications)
        m_notifications->RequestUserAuthorization();
}

void LocalPushNotificationsManager::TriggerLocalPushNotification(const PushTriggerData& data)
{
    if (m_pushProvider)
        m_pushProvider->TriggerLocalPushNotification(data);
}

void LocalPushNotificationsManager::CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                                                const std::string& messageBody,
                                                                const std::string& messageId,
                                                                const std::string& customData, bool isCancellable)
{
    if (m_pushProvider)
        m_pushProvider->CreateLocalPushNotification(inMilliseconds, title, messageBody, messageId, customData,
                                                    isCancellable);
}

void LocalPushNotificationsManager::CancelScheduledLocalPushNotification(const std::string& messageId)
{
    if (!m_notifications)
        return;
    // With an empty reason SendPushVerifiedEvent finds one itself: for a push that isn't due yet,
    // "too_early".
    m_notifications->CancelScheduledLocalNotificationFromId(messageId, "");
    Debugger::Log("Cancelled push " + messageId, SharedSystems::NOTIFICATIONS);
}

void LocalPushNotificationsManager::CancelAllScheduledLocalPushNotifications()
{
    // GetScheduledPushes answers with a map of its own, which lives as long as the loop, so each
    // cancel can take its push out of the record without disturbing the iteration.
    for (const auto& [messageId, push] : GetScheduledPushes())
        CancelScheduledLocalPushNotification(messageId);
}

PushStorage::ScheduledPushes LocalPushNotificationsManager::GetScheduledPushes() const
{
    return m_pushProvider ? m_pushProvider->GetScheduledPushes() : PushStorage::ScheduledPushes();
}

int LocalPushNotificationsManager::GetTodaysDeliveredPushCount() const
{
    return m_pushProvider ? m_pushProvider->GetTodaysDeliveredPushCount() : 0;
}

std::string LocalPushNotificationsManager::GetActivePushProviderSystemName() const
{
    return m_pushProvider ? m_pushProvider->GetSystemName() : "Unknown";
}
