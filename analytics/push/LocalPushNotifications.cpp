/*
 * Schedules notifications with the device, keeps a record of them and tells analytics what becomes
 * of them. The constructor compares the device's permission with the saved one and registers the
 * channel that each send names. SendLocalPushNotification makes a unique id that goes into the
 * intent data, the analytics event and the record; cancelling takes the device's id and the facts
 * for the verified event from the record, while OnUserRespondedToNotification reads the ids from
 * the intent data. The permission check and the player's answer set m_notificationEnabled, on
 * which verified events depend.
 */
#include "analytics/push/LocalPushNotifications.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"
#include "platform/Arrival.h"
#include "savedata/SdkBuckets.h"

#include <boost/algorithm/string/trim.hpp>

#include <cmath>

namespace {

constexpr const char* POPUP_TYPE = "PopUpPushNotifications";

void LogNotifications(const std::string& text)
{
    Debugger::Log(text, SharedSystems::NOTIFICATIONS);
}

std::string ToText(bool value)
{
    return JsonSerializer::ToText(value).value();
}

void TellStatus(PushNotificationAcceptance status)
{
    Riredara::Analytics->AddEvent(PushNotificationStatusSchema(status));
}

// What a notification brings back: whatever its sender wants, and in the last line the message's id and its own.
struct IntentData {
    std::string messageId, uniqueId;

    // If the last line is "level_up,ab12", the ids are level_up and ab12. Without a line break
    // rfind gives npos, and npos + 1 is 0, so the whole text is that line; without a comma all of
    // it is the message id. The first comma divides, so a message id mustn't contain one.
    static IntentData Read(const std::string& text)
    {
        const std::string last = boost::trim_copy(text.substr(text.rfind('\n') + 1));
        const std::size_t comma = last.find(',');
        return {last.substr(0, comma), comma == last.npos ? "" : last.substr(comma + 1)};
    }
};

} // namespace

LocalPushNotifications::LocalPushNotifications(Notifications& service, EventsQueue& eventsQueue,
                                               PushStorage::Owner owner)
    : m_service(service)
    , m_eventsQueue(eventsQueue)
    , m_storage(owner)
{
    if (QXConfig::PushNotifications().m_requestAuthorizationOnAppLaunch)
        m_eventsQueue.Subscribe({this, &LocalPushNotifications::RequestUserAuthorization}, BootSteps::Notifications);
    // Riredara::Analytics must be there by now, since a changed permission is reported from in
    // here.
    CheckForPermissionChange();
    LogNotifications("Initialise()");
    const std::string game = QXConfig::Core()->GameName();
    m_channelId = game + "_Default";
    m_service.RegisterChannel({m_channelId, game + "_Notification_Channel", game + " Android Push Notification"});
    LogNotifications("RegisterForAndroidNotifications()");
}

void LocalPushNotifications::CheckForPermissionChange()
{
    const bool saved = PushNotificationsBucket::PushNotificationEnabled();
    m_notificationEnabled = m_service.HasPermission();
    LogNotifications("CheckForPermissionChange() Saved: " + ToText(saved)
                     + ", Device: " + ToText(m_notificationEnabled));
    // The device has the last word. If on was saved and the device says off, off is saved and
    // TURNED_OFF told; equal values tell nothing, so a change is reported once and not with each
    // start.
    if (saved != m_notificationEnabled) {
        PushNotificationsBucket::SetPushNotificationEnabled(m_notificationEnabled);
        TellStatus(m_notificationEnabled ? PushNotificationAcceptance::TURNED_ON
                                         : PushNotificationAcceptance::TURNED_OFF);
    }
}

void LocalPushNotifications::RequestUserAuthorization()
{
    // Made of the same object and method as the subscription, so that the queue can find it. If
    // the player has answered before, the step leaves at once, otherwise only when AskPlayer is
    // over.
    const Callback<> step{this, &LocalPushNotifications::RequestUserAuthorization};
    if (PushNotificationsBucket::PushNotificationAnswered())
        m_eventsQueue.Unsubscribe(step);
    else
        m_eventsQueue.UnsubscribeAfter(AskPlayer(), step);
}

Routine LocalPushNotifications::AskPlayer()
{
    LogNotifications("Requesting push notifications authorization");
    const Arrival<bool> accepted;
    m_service.RequestPermission(accepted);
    PlayerPopupSchema::Send(POPUP_TYPE, "open");
    // The routine rests here until the answer comes and then goes on with this object, which must
    // still live. Nothing is saved before that, so a run that ends with the question open leaves
    // it unanswered, and a later one asks again.
    co_await accepted.IsHere();
    LogNotifications("RequestNotificationPermission - Answered: " + ToText(*accepted) + " ");
    m_notificationEnabled = *accepted;
    PushNotificationsBucket::SetPushNotificationAnswered(true);
    PushNotificationsBucket::SetPushNotificationEnabled(*accepted);
    TellStatus(*accepted ? PushNotificationAcceptance::ACCEPTED : PushNotificationAcceptance::REJECTED);
    PlayerPopupSchema::Send(POPUP_TYPE, "close");
}

int LocalPushNotifications::SendLocalPushNotification(std::int64_t inMilliseconds, const std::string& title,
                                                      const std::string& messageBody, const std::string& messageId,
                                                      const std::string& customData, bool isCancellable)
{
    if (inMilliseconds <= 0) {
        Debugger::Error("Notification trying to be set with a time of 0 which is not allowed, notification not set: "
                        + title);
        return -1;
    }
    if (title == TextManager::FALLBACK_TEXT || messageBody == TextManager::FALLBACK_TEXT) {
        LogNotifications("A text is missing, notification not set: " + messageId);
        return -1;
    }
    LogNotifications("SendLocalPushNotification() inMilliseconds: " + std::to_string(inMilliseconds)
                     + ", title: " + title + ", message: " + messageBody);
    LogNotifications("SendLocalPushNotification() Android called");
    LogNotifications("Set NOTIFICATION " + std::to_string(inMilliseconds / 1000));
    // Device and record get the moment itself, analytics the delay in whole seconds: 90,500
    // milliseconds are told as 90.
    const std::int64_t time = Time::EpochMilliseconds() + inMilliseconds;
    const std::string uniqueId = NewGuid().substr(0, 32);
    // The ids stand in the last line, so IntentData::Read finds them whatever line breaks
    // customData has.
    const int id =
        m_service.Send({title, messageBody, time, customData + "\n" + messageId + "," + uniqueId}, m_channelId);
    Riredara::Analytics->AddEvent(PushNotificationScheduled(uniqueId, title, inMilliseconds / 1000, messageId));
    m_storage.TryAddCachedScheduledPush(
        {SavedNotificationData::WriteTime(time), title, messageId, uniqueId, id, messageBody, isCancellable});
    LogNotifications("Notification Send with ID: " + std::to_string(id));
    return id;
}

void LocalPushNotifications::SendPushVerifiedEvent(const SavedNotificationData& push, std::string context) const
{
    const std::int64_t age = Time::EpochMilliseconds() - push.ReadTime();
    // A push due 2,600 milliseconds ago is verified if notifications are on, and told as 3
    // seconds. One still to come has a negative age, is unverified and told as 0 seconds, with
    // "too_early" if the caller gave no reason. One that is past due without permission gets
    // "turned_off"; at an age of exactly 0 no reason is added.
    const bool verified = age > 0 && m_notificationEnabled;
    if (context.empty() && age != 0 && !verified)
        context = age < 0 ? "too_early" : "turned_off";
    LogNotifications("SendPushVerifiedEvent() messageId: " + push.MessageId + ", scheduled at: " + push.Time
                     + ", verified: " + ToText(verified));
    const auto seconds = age > 0 ? static_cast<std::int64_t>(std::nearbyint(static_cast<double>(age) / 1000)) : 0;
    Riredara::Analytics->AddEvent(
        PushNotificationPushVerified(push.UniqueId, seconds, push.Title, push.MessageId, verified, context));
}

void LocalPushNotifications::CancelScheduledLocalNotificationFromId(const std::string& messageId,
                                                                    const std::string& context)
{
    LogNotifications("CancelScheduledLocalNotificationFromId() - messageId: " + messageId);
    const auto& pushes = m_storage.LoadScheduledPushes();
    const auto push = pushes.find(messageId);
    if (push == pushes.end()) {
        LogNotifications("SendPlayerNotificationPushVerifiedForId() - "
                         + (messageId.empty() ? "messageId is null or empty"
                                              : "No notification found with messageId: " + messageId));
        LogNotifications("Dictionary has no key for " + messageId);
        return;
    }
    // The event and the cancelling both read the entry, so it leaves the record only after them.
    SendPushVerifiedEvent(push->second, context);
    LogNotifications("Cancelling notif for id " + std::to_string(push->second.NotificationId));
    m_service.Cancel(push->second.NotificationId);
    m_storage.RemoveCachedScheduledPush(messageId);
}

void LocalPushNotifications::CancelAllLocalNotifications()
{
    LogNotifications("CancelAllLocalNotifications()");
    // A copy, because the second loop removes from the record and adds to it while going through
    // these.
    const PushStorage::ScheduledPushes pushes = m_storage.LoadScheduledPushes();
    if (pushes.empty())
        LogNotifications("SendPlayerNotificationPushVerified() - No notifications found to verify");
    for (const auto& [messageId, push] : pushes)
        SendPushVerifiedEvent(push, "");
    m_service.CancelAll();
    for (const auto& [messageId, push] : pushes) {
        // The old entry must go before the new notification is sent: the record keeps the first of
        // a message id, and would otherwise hold on to the device's id of the cancelled one.
        m_storage.RemoveCachedScheduledPush(messageId);
        // Counted anew from now: for a push due at 12:00 and a player back at 11:45 this gives
        // 900,000 milliseconds, and so 12:00 again. What is already due or not cancellable isn't
        // sent again.
        const std::int64_t remaining = push.ReadTime() - Time::EpochMilliseconds();
        if (remaining > 0 && push.IsCancellable)
            SendLocalPushNotification(remaining, push.Title, push.MessageBody, messageId, "", true);
    }
    if (!pushes.empty())
        m_storage.SaveScheduledPushes();
}

void LocalPushNotifications::OnUserRespondedToNotification()
{
    const auto opened = m_service.GetLastOpened();
    if (!opened)
        return LogNotifications("OnUserRespondedToNotification() - No notification data found");
    // The last id is held in memory only, so a notification is reported once in the life of this
    // object, even if the device names it again.
    if (opened->id == m_lastProcessedNotificationId)
        return LogNotifications("OnUserRespondedToNotification() - Notification " + std::to_string(opened->id)
                                + " already processed");
    m_lastProcessedNotificationId = opened->id;
    const IntentData data = IntentData::Read(opened->notification.intentData);
    Riredara::Analytics->AddEvent(PushNotificationSession(data.uniqueId, opened->notification.title, data.messageId));
}
