/*
 * Takes the waiting messages through four steps: drop those whose delivery window lies wholly in
 * the quiet hours, sort the rest by importance, give each a time at a distance from the others,
 * and mark those too many for today. The order matters, since the sorting decides who gets the
 * early times and the last step needs the times already given. What the storage holds takes up
 * both time and daily room. Windows start when the rules run, not when a message was queued.
 */
#include "analytics/push/PushRuleEngine.h"

#include "analytics/push/PushStorage.h"
#include "boot/Debugger.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <tuple>

namespace {

constexpr std::int64_t Minute = 60'000;

// Milliseconds since local midnight by the clock: 07:30:15.250 gives 450 * 60,000 + 15,250 =
// 27,015,250.
std::int64_t TimeOfDay(std::int64_t time)
{
    const std::time_t seconds = time / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    return (local.tm_hour * 60 + local.tm_min) * Minute + local.tm_sec * 1000 + time % 1000;
}

void Reject(Push& push, const std::string& reason)
{
    push.RejectionReason = reason;
    Debugger::Log("Rejected push " + push.TriggerData.PushLocationId + ": " + reason, SharedSystems::NOTIFICATIONS);
}

} // namespace

bool PushTriggerData::IsValid() const
{
    // The minimum may be 0 or equal the maximum, but the window can't end before it starts.
    return !PushLocationId.empty() && !Title.empty() && !Body.empty() && MinMinutesToDeliver >= 0
        && MaxMinutesToDeliver > 0 && MaxMinutesToDeliver >= MinMinutesToDeliver;
}

PushRuleEngine::PushRuleEngine(const QXGameSettings::PMManagerSettings& settings, PushStorage& storage)
    : m_settings(settings)
    , m_quietStart(ParseHourMinute(settings.quietHoursStartHour))
    , m_quietEnd(ParseHourMinute(settings.quietHoursEndHour))
    , m_storage(storage)
{
}

std::vector<Push> PushRuleEngine::ApplyAllRules(std::vector<Push> pushes)
{
    ApplyTimeRestrictions(pushes);
    SortByPriority(pushes);
    ApplySpamPrevention(pushes);
    ApplyDailyCapLimit(pushes);
    return pushes;
}

PushRuleEngine::HourMinute PushRuleEngine::ParseHourMinute(int value)
{
    if (value >= 0 && value < 24)
        return {value, 0};
    // 2230 is 22:30 and 130 is 1:30. From 24 to 59 the number is minutes after midnight, so 30
    // means 0:30, while 5 is taken above as 5:00.
    if (value >= 24 && value < 2400 && value % 100 < 60)
        return {value / 100, value % 100};
    Debugger::Warning("Invalid quiet hours time format: " + std::to_string(value) + ". Using default 0:00.",
                      SharedSystems::NOTIFICATIONS);
    return {};
}

PushRuleEngine::Window PushRuleEngine::WindowOf(const PushTriggerData& data)
{
    const std::int64_t now = Time::EpochMilliseconds();
    return {now + data.MinMinutesToDeliver * Minute, now + data.MaxMinutesToDeliver * Minute};
}

bool PushRuleEngine::IsWithinQuietHours(std::int64_t time) const
{
    const std::int64_t start = m_quietStart.Milliseconds(), end = m_quietEnd.Milliseconds(), now = TimeOfDay(time);
    // A start later than the end means a span across midnight: with 22:00 to 8:00, both 23:00 and
    // 7:00 are quiet, and 12:00 is not. Both ends belong to the span.
    return start > end ? now >= start || now <= end : now >= start && now <= end;
}

// The very end of the quiet hours is allowed here, although IsWithinQuietHours counts it as quiet.
// Equal start and end thus hold nothing back. A time outside comes back unchanged; one inside
// moves to full minutes first, so that it can hit the end exactly.
std::int64_t PushRuleEngine::GetNextTimeOutsideQuietHours(std::int64_t time) const
{
    // Minute by minute: when the clocks change, a time of day comes twice or never.
    while (IsWithinQuietHours(time) && TimeOfDay(time) != m_quietEnd.Milliseconds())
        time += Minute - time % Minute;
    return time;
}

void PushRuleEngine::ApplyTimeRestrictions(std::vector<Push>& pushes) const
{
    char reason[80];
    std::snprintf(reason, sizeof reason, "Cannot schedule push during quiet hours (%02d:%02d-%02d:%02d)",
                  m_quietStart.hour, m_quietStart.minute, m_quietEnd.hour, m_quietEnd.minute);
    std::erase_if(pushes, [&](Push& push) {
        const Window window = WindowOf(push.TriggerData);
        // With quiet hours from 22:00 to 8:00 and the player leaving at 23:00, a window of 60 to
        // 480 minutes ends at 7:00 and is dropped; one up to 540 minutes reaches 8:00 and stays.
        if (GetNextTimeOutsideQuietHours(window.start) <= window.end)
            return false;
        Reject(push, reason);
        return true;
    });
}

void PushRuleEngine::SortByPriority(std::vector<Push>& pushes) const
{
    // P1_HIGH has the smallest number and comes first, then the earlier window; equal ones keep
    // the order in which they were triggered.
    std::ranges::stable_sort(pushes, {}, [](const Push& push) {
        return std::tuple(push.TriggerData.Priority, push.TriggerData.MinMinutesToDeliver);
    });
}

void PushRuleEngine::ApplySpamPrevention(std::vector<Push>& pushes) const
{
    std::vector<std::int64_t> occupied;
    for (const auto& [id, push] : m_storage.LoadScheduledPushes())
        occupied.push_back(push.ReadTime());
    std::erase_if(pushes, [&](Push& push) {
        push.ScheduledTime = FindNextValidTime(WindowOf(push.TriggerData), occupied);
        if (push.ScheduledTime > 0) {
            // Takes the time away from the less important ones that follow.
            occupied.push_back(push.ScheduledTime);
            return false;
        }
        Reject(push,
               "No valid time found within delivery window (spam prevention: "
                   + std::to_string(m_settings.spamPreventionMinutes) + " minutes)");
        return true;
    });
}

std::int64_t PushRuleEngine::FindNextValidTime(Window window, const std::vector<std::int64_t>& occupied) const
{
    const std::int64_t spacing = std::max(0, m_settings.spamPreventionMinutes) * Minute;
    std::int64_t candidate = window.start;
    while (true) {
        candidate = GetNextTimeOutsideQuietHours(candidate);
        if (candidate > window.end)
            return 0;
        std::int64_t later = candidate;
        // With 60 minutes of spacing, 10:00 and 10:30 taken and 9:30 wanted, the first round moves
        // to 11:00 and the second to 11:30, which is free. Each move can land in the quiet hours
        // or near another time, so both are checked again.
        for (const std::int64_t time : occupied)
            if (std::abs(time - candidate) < spacing)
                later = std::max(later, time + spacing);
        if (later == candidate)
            return candidate;
        candidate = later;
    }
}

void PushRuleEngine::ApplyDailyCapLimit(std::vector<Push>& pushes) const
{
    const std::string today = SavedNotificationData::WriteDate(Time::EpochMilliseconds());
    const auto isToday = [&](std::int64_t time) { return SavedNotificationData::WriteDate(time) == today; };
    // With a limit of 3, one shown today and one still due today, room is 1: the first new message
    // for today stays and the second is rejected.
    std::int64_t room = m_settings.dailyPushLimit - m_storage.GetTodaysDeliveredPushCount();
    for (const auto& [id, push] : m_storage.LoadScheduledPushes())
        room -= isToday(push.ReadTime());

    const std::string reason =
        "Daily cap limit reached (" + std::to_string(m_settings.dailyPushLimit) + " notifications per day)";
    const bool isFull = room <= 0; // then tomorrow's have to wait for another day, too
    for (Push& push : pushes) // the most important come first
        if (isFull)
            Reject(push, reason);
        else if (isToday(push.ScheduledTime) && --room < 0)
            Reject(push, reason + " - lower priority");
}
