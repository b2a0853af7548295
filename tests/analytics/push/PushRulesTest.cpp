/*
 * Puts single situations before the push rules and checks at which time each message is planned or
 * why it is refused. Decide builds a situation from nothing: it sets the clock, empties the
 * bucket, stores what is scheduled or delivered already, and runs the rules over the wishes.
 * Accepted messages come from the returned list and refusals from the log, so both end up as plain
 * lines that can be compared. A separate test asks the engine directly for the end of the night
 * when the clocks change, since that needs a time zone of its own.
 */
#include "analytics/push/PushRuleEngine.h"
#include "analytics/push/PushStorage.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Lines = std::vector<std::string>;

// A moment of the day on which the tests play, by the clock of the device; after 24:00 it is the next day.
std::int64_t At(int hour, int minute)
{
    std::tm local{.tm_min = minute, .tm_hour = hour, .tm_mday = 23, .tm_mon = 8, .tm_year = 126, .tm_isdst = -1};
    return std::int64_t{std::mktime(&local)} * 1000;
}

class PushRules : public SavedGame {
protected:
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<PushNotificationsBucket>());
        return setup;
    }

    struct Wish {
        const char* id;
        int from, until; // minutes from now
        PushPriority priority = PushPriority::P2_MEDIUM;
    };
    // The defaults are a noon with a night from 0:00 to 6:00, an hour between messages and four a
    // day; a case names only what differs. Quiet hours may carry minutes, so 1230 is 12:30.
    struct Day {
        int quietFrom = 0, quietUntil = 6, spacing = 60, limit = 4;
        int hour = 12, minute = 0; // now
        std::vector<std::pair<int, int>> stored = {}; // hours and minutes of what is scheduled already
        int delivered = 0;
    };

    // What becomes of them: "id 14:30", or "id: why not".
    Lines Decide(const Day& day, const std::vector<Wish>& wishes)
    {
        // The clock goes back to its start first, so that the way to the wanted moment doesn't
        // depend on the case before. The bucket is emptied before the storage is made on it.
        Time::Reset(true);
        Time::PassAway(static_cast<double>(At(day.hour, day.minute) - Time::EpochMilliseconds()) / 1000);
        PushNotificationsBucket::GetBucket().DeleteAll();
        PushStorage storage(PushStorage::Owner::PMM);
        // The hour serves as the id, so two stored messages of one case need different hours.
        for (const auto& [hour, minute] : day.stored)
            storage.TryAddCachedScheduledPush(
                {.Time = SavedNotificationData::WriteTime(At(hour, minute)), .MessageId = std::to_string(hour)});
        for (int i = 0; i < day.delivered; ++i)
            storage.IncrementTodaysPushCount();

        Debugger::SetLoggingEnabled(true, SharedSystems::NOTIFICATIONS);
        Lines decisions;
        // Refusals are logged while the rules run, and accepted messages are added after that.
        // Refusals therefore stand first in the result, whatever the order of the wishes.
        const int listener = Log::AddListener([&](LogKind, std::string_view line) {
            constexpr std::string_view Rejected = "Rejected push ";
            if (const auto at = line.find(Rejected); at != line.npos)
                decisions.emplace_back(line.substr(at + Rejected.size()));
        });
        std::vector<Push> pushes;
        for (const auto& [id, from, until, priority] : wishes)
            pushes.push_back({{id, "Title", "Body", from, until, priority}});
        PushRuleEngine rules({true, day.limit, day.spacing, day.quietFrom, day.quietUntil, 60}, storage);
        for (const Push& push : rules.ApplyAllRules(pushes))
            if (push.RejectionReason.empty())
                decisions.push_back(push.TriggerData.PushLocationId + " "
                                    + SavedNotificationData::WriteTime(push.ScheduledTime).substr(11, 5));
        Log::RemoveListener(listener);
        Debugger::SetLoggingEnabled(false, SharedSystems::NOTIFICATIONS);
        return decisions;
    }
};

} // namespace

TEST_F(PushRules, FindADecentHour)
{
    using enum PushPriority;
    // Windows count from the present. "a" with 60 to 120 at 21:30 means 22:30 to 23:30, wholly in
    // the night; at 05:30 it means 06:30 to 07:30, and the end of the night at 07:00 is taken.
    // With 15:00 stored and a window from 14:30, the first time an hour away is 16:00. One
    // delivered and one stored leave two of four places, which go to the higher priorities. The
    // end of the night itself is no longer quiet.
    const struct {
        const char* why;
        Day day;
        std::vector<Wish> wishes;
        Lines decisions;
    } Cases[] = {
        {"the whole window lies in the night",
         {.quietFrom = 22, .quietUntil = 7, .hour = 21, .minute = 30},
         {{"a", 60, 120}},
         {"a: Cannot schedule push during quiet hours (22:00-07:00)"}},
        {"the night ends within the window",
         {.quietFrom = 22, .quietUntil = 7, .hour = 5, .minute = 30},
         {{"a", 60, 120}},
         {"a 07:00"}},
        {"a day lies between two nights", {.hour = 1}, {{"a", 0, 25 * 60}}, {"a 06:00"}},
        {"the last minute of the night is not another night", {.hour = 5}, {{"a", 60, 120}}, {"a 06:00"}},
        {"too soon after another", {.hour = 14, .stored = {{15, 0}}}, {{"a", 30, 150}}, {"a 16:00"}},
        {"too soon after another for its window",
         {.hour = 14, .stored = {{15, 0}}},
         {{"a", 30, 90}},
         {"a: No valid time found within delivery window (spam prevention: 60 minutes)"}},
        {"two at once: the more important one comes first",
         {},
         {{"a", 60, 180, P3_LOW}, {"b", 60, 180, P1_HIGH}},
         {"b 13:00", "a 14:00"}},
        {"without spacing", {.spacing = 0, .hour = 5}, {{"a", 30, 90}, {"b", 30, 90}}, {"a 06:00", "b 06:00"}},
        {"room for two more today",
         {.hour = 8, .stored = {{9, 0}}, .delivered = 1},
         {{"a", 120, 900, P3_LOW}, {"b", 120, 900, P1_HIGH}, {"c", 120, 900, P2_MEDIUM}},
         {"a: Daily cap limit reached (4 notifications per day) - lower priority", "b 10:00", "c 11:00"}},
        {"tomorrow's don't count today",
         {.limit = 1, .hour = 20},
         {{"a", 60, 120}, {"b", 12 * 60, 13 * 60}},
         {"a 21:00", "b 08:00"}},
        {"a full day also refuses tomorrow's",
         {.hour = 20, .delivered = 4},
         {{"a", 12 * 60, 13 * 60}},
         {"a: Daily cap limit reached (4 notifications per day)"}},
        {"hours with minutes", {.quietFrom = 1230, .quietUntil = 1345}, {{"a", 60, 120}}, {"a 13:45"}},
    };
    for (const auto& [why, day, wishes, decisions] : Cases)
        EXPECT_EQ(Decide(day, wishes), decisions) << why;
    EXPECT_THAT(complaints, testing::IsEmpty());

    // There is no minute 60, so the start falls back to 0:00 and 01:00 lies in a night that ends
    // at 6:00. This comes after the check for no complaints because it causes one.
    EXPECT_EQ(Decide({.quietFrom = 2260, .hour = 1}, {{"a", 0, 600}}), Lines{"a 06:00"});
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("Invalid quiet hours time format: 2260. Using default 0:00.")));
}

TEST_F(PushRules, EndTheNightsInWhichTheClocksChange)
{
    const char* const zone = std::getenv("TZ");
    // The value is copied because setenv may make the pointer from getenv invalid.
    const std::string before = zone ? zone : "";
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    At(12, 0); // in summer, for the system takes an hour that comes twice for the kind that it saw last
    PushStorage storage(PushStorage::Owner::PMM);
    // The night runs from 22:00 to 02:30, and its end falls into the hour that is doubled in
    // October and left out in March.
    const PushRuleEngine rules({true, 4, 60, 22, 230, 60}, storage);
    const auto end = [&](std::int64_t seconds) {
        return SavedNotificationData::WriteTime(rules.GetNextTimeOutsideQuietHours(seconds * 1000));
    };
    // The expected end is 20 minutes later. The first 2:30, still in summer time, was 40 minutes
    // before the start, so choosing it would give a time in the past.
    EXPECT_EQ(end(1'792'890'600), "2026-10-25T02:30:00.000+01:00"); // from 2:10, the second time
    // The clock jumps from 2:00 to 3:00, and the night ends at that jump, three hours after the
    // start, not at 3:30.
    EXPECT_EQ(end(1'774'735'200), "2026-03-29T03:00:00.000+02:00"); // from 23:00; there is no 2:30
    // An empty TZ is not the same as none, so it is removed if there was none. The checks above
    // don't leave the test when they fail, so the zone is put back in either case.
    zone ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
    tzset();
}
