#pragma once

#include "savedata/JsonSerializer.h"
#include "settings/GameSettings.h"

#include <cstdint>
#include <string>
#include <vector>

class PushStorage;

enum class PushPriority { P1_HIGH = 1, P2_MEDIUM, P3_LOW };

// A message that the game wants the player to get some time after leaving.
struct PushTriggerData {
    std::string PushLocationId; // which message it is
    std::string Title;
    std::string Body;
    int MinMinutesToDeliver = 0; // after the player has left
    int MaxMinutesToDeliver = 0;
    PushPriority Priority = PushPriority::P2_MEDIUM;
    std::string DeepLinkReference = {};
    std::string ImageUrl = {}; // for phones that show one
    JsonTable CustomData = {};

    bool IsValid() const;
};

// One that waits for the player to leave. Times are epoch milliseconds.
struct Push {
    PushTriggerData TriggerData;
    std::int64_t ScheduledTime = 0;
    std::string RejectionReason = {};
    std::int64_t QueuedTime = 0;
    int PlatformNotificationId = -1;
};

// Decides which messages become notifications, and when: none in the quiet hours, none soon after another, and no more
// than a few a day, of which the important ones come first. Hours and days are those of the player's device.
class PushRuleEngine {
public:
    PushRuleEngine(const QXGameSettings::PMManagerSettings& settings, PushStorage& storage);

    // Those that are left, in the order in which they were chosen, and those that are too many for their day, with a
    // reason.
    std::vector<Push> ApplyAllRules(std::vector<Push> pushes);

    bool IsWithinQuietHours(std::int64_t time) const;
    std::int64_t GetNextTimeOutsideQuietHours(std::int64_t time) const;

private:
    struct HourMinute {
        int hour = 0, minute = 0;
        std::int64_t Milliseconds() const { return (hour * 60 + minute) * std::int64_t{60'000}; }
    };
    struct Window {
        std::int64_t start, end;
    };

    static HourMinute ParseHourMinute(int value); // 22 or 2230
    static Window WindowOf(const PushTriggerData& data);

    void ApplyTimeRestrictions(std::vector<Push>& pushes) const;
    void SortByPriority(std::vector<Push>& pushes) const;
    void ApplySpamPrevention(std::vector<Push>& pushes) const;
    void ApplyDailyCapLimit(std::vector<Push>& pushes) const;
    // 0 if there is none.
    std::int64_t FindNextValidTime(Window window, const std::vector<std::int64_t>& occupied) const;

    QXGameSettings::PMManagerSettings m_settings;
    HourMinute m_quietStart, m_quietEnd;
    PushStorage& m_storage;
};
