/*
 * Messages gather in a queue while the player is here. When the game is paused, the rule engine
 * chooses among them, and the ones it accepts go to the device with a delay counted from that
 * moment. On return, notifications whose time has passed are counted as delivered, and a routine
 * starts that cancels those about to appear. The queue lives in memory alone, while the scheduled
 * ones sit in PushStorage, which the rules read too.
 */
#include "analytics/push/PushMessageManager.h"

#include "boot/CoroutineHelper.h"
#include "boot/Debugger.h"
#include "engine/scene/Time.h"

#include <boost/algorithm/string/join.hpp>

#include <algorithm>
#include <utility>

namespace {

void LogPushes(const std::string& text)
{
    Debugger::Log(text, SharedSystems::NOTIFICATIONS);
}

// Comes back with the notification if the player opens the game by it.
std::string BuildCustomData(const PushTriggerData& data)
{
    // A deep link "shop" alone gives "deeplink:shop"; further entries follow after a "|". A value
    // that has no text leaves its key with nothing behind the colon, and without link or data the
    // result is empty.
    std::vector<std::string> parts;
    if (!data.DeepLinkReference.empty())
        parts.push_back("deeplink:" + data.DeepLinkReference);
    for (const auto& [key, value] : data.CustomData)
        parts.push_back(key + ":" + JsonSerializer::ToText(value).value_or(""));
    return boost::join(parts, "|");
}

} // namespace

PushMessageManager::PushMessageManager(LocalPushNotifications& platform,
                                       const QXGameSettings::PMManagerSettings& settings)
    : PushNotificationProvider(platform)
    , m_settings(settings)
    , m_ruleEngine(settings, platform.Storage())
{
    // Counting comes first: ClearExpiredPushes drops past notifications without counting them, so
    // the other order would lose them for the daily limit.
    CheckDeliveredPushes();
    Storage().ClearExpiredPushes();
    m_foregroundMonitoring = CoroutineHelper::Run(MonitorForeground());
}

void PushMessageManager::DoOnApplicationPause(bool paused)
{
    m_foregroundMonitoring.Stop();
    if (paused) {
        ProcessPushQueue();
    } else {
        // This has to precede the restart of the routine, whose first step cancels whatever is
        // due, past times included, without counting it.
        CheckDeliveredPushes();
        m_platformProvider.OnUserRespondedToNotification();
        m_foregroundMonitoring = CoroutineHelper::Run(MonitorForeground());
    }
    Storage().SaveScheduledPushes();
}

void PushMessageManager::TriggerLocalPushNotification(const PushTriggerData& data)
{
    if (!data.IsValid()) {
        Debugger::Error("PMMProvider TriggerLocalPushNotification called with invalid data.");
        return;
    }
    // The message id is the key in the storage as well, so one message can be queued or scheduled
    // just once at a time.
    const auto idOf = [](const Push& push) -> const std::string& { return push.TriggerData.PushLocationId; };
    if (Storage().LoadScheduledPushes().contains(data.PushLocationId)
        || std::ranges::count(m_pendingQueue, data.PushLocationId, idOf))
        LogPushes("Early rejection: Duplicate push " + data.PushLocationId);
    else
        m_pendingQueue.push_back({.TriggerData = data, .QueuedTime = Time::EpochMilliseconds()});
}

void PushMessageManager::ProcessPushQueue()
{
    // The exchange empties the queue before the rules run. A rejected message is therefore gone,
    // and the game has to trigger it again. Those over the daily limit come back with a reason,
    // hence the check.
    for (const Push& push : m_ruleEngine.ApplyAllRules(std::exchange(m_pendingQueue, {})))
        if (push.RejectionReason.empty())
            SchedulePush(push);
}

void PushMessageManager::SchedulePush(const Push& push)
{
    const PushTriggerData& data = push.TriggerData;
    if (push.ScheduledTime <= Time::EpochMilliseconds()) {
        Debugger::Warning("Push " + data.PushLocationId + " has already passed its scheduled time. Skipping.",
                          SharedSystems::NOTIFICATIONS);
        return;
    }
    m_platformProvider.SendLocalPushNotification(push.ScheduledTime - Time::EpochMilliseconds(), data.Title, data.Body,
                                                 data.PushLocationId, BuildCustomData(data), true);
}

void PushMessageManager::CheckDeliveredPushes()
{
    if (!m_platformProvider.IsSystemNotificationEnabled()) {
        LogPushes("Notifications are disabled, skipping delivered push check");
        return;
    }
    const std::int64_t now = Time::EpochMilliseconds();
    int delivered = 0;
    for (const auto& [id, push] : GetScheduledPushes()) {
        // Nothing reports a delivery here; a time that has passed counts as one.
        if (push.ReadTime() > now)
            continue;
        Storage().IncrementTodaysPushCount();
        m_platformProvider.CancelScheduledLocalNotificationFromId(id, "");
        LogPushes("Push " + id + " marked as delivered and counted");
        ++delivered;
    }
    if (delivered > 0)
        LogPushes("Cancelled " + std::to_string(delivered) + " scheduled pushes due to being delivered");
}

Routine PushMessageManager::MonitorForeground()
{
    LogPushes("UpdateForegroundMonitoring called.");
    while (true) {
        ApplyForegroundCancellation();
        // Sleeps until the next notification enters the cancelling span, but at most a minute and
        // at least a second. With a span of 30 seconds and a notification due in 50, it wakes
        // after 20 and cancels it.
        std::int64_t next = Time::EpochMilliseconds() + 60'000;
        const auto& pushes = Storage().LoadScheduledPushes();
        if (pushes.empty())
            LogPushes("No scheduled notifications found, using default foreground cancel seconds.");
        for (const auto& [id, push] : pushes)
            next = std::min(next, push.ReadTime() - m_settings.foregroundCancelSeconds * std::int64_t{1000});
        co_await Seconds(std::max(1.0, static_cast<double>(next - Time::EpochMilliseconds()) / 1000));
    }
}

void PushMessageManager::ApplyForegroundCancellation()
{
    const std::int64_t soon = Time::EpochMilliseconds() + m_settings.foregroundCancelSeconds * std::int64_t{1000};
    int cancelled = 0;
    // GetScheduledPushes returns a copy, so entries may leave the storage during the loop.
    for (const auto& [id, push] : GetScheduledPushes())
        if (push.ReadTime() <= soon) {
            m_platformProvider.CancelScheduledLocalNotificationFromId(id, "app_open");
            ++cancelled;
        }
    if (cancelled > 0)
        LogPushes("Cancelled " + std::to_string(cancelled) + " scheduled pushes due to foreground app usage");
}
