/*
 * Holds the refusals that both ways of calling players back fall back on, and the whole of the
 * older way. That one schedules the messages of the settings when the game is paused and asks the
 * platform to cancel all notifications at the start and on return.
 */
#include "analytics/push/PushNotificationProvider.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "settings/FirebaseCoreSettingsManager.h"

void PushNotificationProvider::CreateLocalPushNotification(std::int64_t, const std::string&, const std::string&,
                                                           const std::string&, const std::string&, bool)
{
    // The text names the newer way because that class leaves this method as it is; a further
    // provider that did the same would log this name too.
    Debugger::Warning("PMMProvider does not support CreateLocalPushNotification directly. Use "
                      "TriggerLocalPushNotification instead.",
                      SharedSystems::NOTIFICATIONS);
}

void PushNotificationProvider::TriggerLocalPushNotification(const PushTriggerData&)
{
    Debugger::Warning("LegacyProvider does not support Push Message Manager TriggerLocalPushNotification. Use "
                      "CreateLocalPushNotification instead.",
                      SharedSystems::NOTIFICATIONS);
}

LegacyProvider::LegacyProvider(LocalPushNotifications& platform)
    : PushNotificationProvider(platform)
{
    m_platformProvider.CancelAllLocalNotifications();
}

void LegacyProvider::DoOnApplicationPause(bool paused)
{
    // While notifications are disabled, neither leaving nor returning does anything here.
    if (!m_platformProvider.IsSystemNotificationEnabled())
        return;
    if (paused) {
        ScheduleMessages();
    } else {
        m_platformProvider.OnUserRespondedToNotification();
        m_platformProvider.CancelAllLocalNotifications();
    }
}

void LegacyProvider::ScheduleMessages()
{
    // Read anew at each pause, so changed settings count from the next one.
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings)
        return;
    // The settings hold text keys, which are looked up now, and timeMS is a delay from this
    // moment, not a time of day.
    for (const QXGameSettings::PushNotificationsMessage& message : settings->pushNotifications.messages)
        CreateLocalPushNotification(message.timeMS, Riredara::Localisation->Get(message.title),
                                    Riredara::Localisation->Get(message.message), message.messageId, "", false);
    m_platformProvider.Storage().SaveScheduledPushes();
}

void LegacyProvider::CreateLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                                 const std::string& messageBody, const std::string& messageId,
                                                 const std::string& customData, bool isCancellable)
{
    m_platformProvider.SendLocalPushNotification(inMilliseconds, title, messageBody, messageId, customData,
                                                 isCancellable);
}
