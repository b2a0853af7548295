/*
 * Plays a week of visits to the game on a clock moved by hand, and compares what the phone did and
 * what the push rules refused with two written accounts. For a visit the clock is set, Begin
 * starts the program afresh on the same save, the messages are triggered, and the pause plans
 * them. Diary reads the phone's side back from a file, while a log listener gathers the refusals
 * in a string. The visits have to run in order, because what an earlier one left waiting or used
 * up of the day's limit changes what a later one can plan.
 */
#include "analytics/push/LocalPushNotificationsManager.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/Debugger.h"
#include "engine/fields/Json.h"
#include "engine/storage/Files.h"
#include "savedata/SdkBuckets.h"
#include "tests/analytics/StartUpSteps.h"
#include "tests/settings/PublisherSettings.h"

#include <boost/json.hpp>
#include <gmock/gmock.h>

#include <ctime>
#include <fstream>

namespace {

// strftime returns the number of letters written, which becomes the length of the string. Seconds
// are dropped, so 08:20:59 still reads 08:20.
std::string Write(std::int64_t time)
{
    const std::time_t seconds = time / 1000;
    std::tm local{};
    char text[32];
    return std::string(text, std::strftime(text, sizeof text, "%a %H:%M", localtime_r(&seconds, &local)));
}

// A player who plays now and then, and a phone that shows what the game has planned.
class CalledBack : public StartUpSteps {
protected:
    CalledBack()
    {
        Files::UseFolder(m_data / "");
        Riredara::Analytics.Initialise(m_analytics);
        Debugger::SetLoggingEnabled(true, SharedSystems::NOTIFICATIONS);
        // Refusals are picked out of the log, so logging for notifications has to be on before
        // anything is triggered. The text behind the marker is kept and the present time put
        // before it: "Rejected push pet: ..." on Monday at 17:30 becomes "Mon 17:30 pet: ...".
        m_listener = Log::AddListener([this](LogKind, std::string_view line) {
            constexpr std::string_view Rejected = "Rejected push ";
            if (const auto at = line.find(Rejected); at != line.npos)
                refused +=
                    Write(Time::EpochMilliseconds()) + " " + std::string(line.substr(at + Rejected.size())) + "\n";
        });
    }
    ~CalledBack() override
    {
        Log::RemoveListener(m_listener);
        Debugger::SetLoggingEnabled(false, SharedSystems::NOTIFICATIONS);
        // The manager is declared before the analytics and the settings, so left alone it would be
        // destroyed after them. Letting it go here ends it while they still exist.
        manager = nullptr;
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<PushNotificationsBucket>());
        return setup;
    }

    // The phone has ended the program meanwhile.
    void Begin()
    {
        // The old manager goes before the save is written and opened again, so that it takes no
        // part in the new run. Whatever the next one knows of earlier plans has to come from
        // outside the object.
        manager = nullptr;
        Riredara::PushNotifications.Clear();
        SaveAndStartAgain();
        NewQueue();
        manager = std::make_unique<LocalPushNotificationsManager>(std::make_unique<DesktopNotifications>());
        manager->OnBeforeLoading();
        manager->OnAfterLoading();
        RunSteps();
    }

    void GoTo(int day, int hour, int minute)
    {
        // Day 1 is Monday, 28 September 2026. mktime carries surplus days into the next month, so
        // day 4, a "31 September", becomes Thursday, 1 October. With tm_isdst at -1 it works out
        // summer time by itself.
        std::tm local{
            .tm_min = minute, .tm_hour = hour, .tm_mday = 27 + day, .tm_mon = 8, .tm_year = 126, .tm_isdst = -1};
        const std::int64_t time = std::int64_t{std::mktime(&local)} * 1000;
        // PassAway takes a span in seconds and not a moment, hence the difference to the present,
        // divided by 1000.
        Time::PassAway(static_cast<double>(time - Time::EpochMilliseconds()) / 1000);
    }

    // What the phone did.
    std::string Diary() const
    {
        std::string diary;
        std::ifstream file(Files::DataFolder() / "notifications.jsonl");
        for (std::string line; std::getline(file, line);) {
            const boost::json::object entry = ParseJson(line).as_object();
            const auto timeOf = [&](const char* key) { return Write(entry.at(key).to_number<std::int64_t>()); };
            // An entry keeps its title under the name of what happened. "time" says when that was;
            // "for" is read only for a plan and says when the message is due. If the file can't be
            // opened, the loop doesn't run and the diary is empty.
            for (const char* const what : {"planned", "shown", "forgotten"})
                if (const auto* const title = entry.if_contains(what))
                    diary += timeOf("time") + " " + what + " " + std::string(title->get_string())
                        + (entry.contains("planned") ? " for " + timeOf("for") : "") + "\n";
        }
        return diary;
    }

    std::unique_ptr<LocalPushNotificationsManager> manager;
    std::string refused;

private:
    TempFolder m_data;
    AnalyticsAccess m_analytics;
    // A quiet hour may carry minutes: 21 means 21:00 and 730 means 07:30, as the refusals below
    // print them.
    PublisherSettings m_settings{R"({ "pushNotifications": { "pmManagerSettings": {
        "enablePMMSystem": true, "quietHoursStartHour": 21, "quietHoursEndHour": 730, "dailyPushLimit": 3 } } })"};
    int m_listener = 0;
};

} // namespace

TEST_F(CalledBack, AtADecentHourForAWeek)
{
    const struct {
        int day, from, until; // comes and leaves, as hours and minutes
    } Visits[] = {{1, 800, 820},   {1, 1700, 1730}, {2, 2130, 2200}, {3, 600, 610},  {3, 1200, 1210},
                  {3, 1245, 1300}, {4, 1900, 1930}, {6, 2330, 2350}, {7, 1000, 1015}};
    for (const auto& [day, from, until] : Visits) {
        GoTo(day, from / 100, from % 100);
        Begin();
        GoTo(day, until / 100, until % 100);
        // The three compete when the pause comes. From Monday 08:20 the lesson, with the highest
        // priority, gets 09:20; the wage has to keep 60 minutes away and gets 10:20; the pet's
        // window, 08:50 to 10:20, then has no place left.
        manager->TriggerLocalPushNotification({"pet", "The hamster is hungry", "Come", 30, 120, PushPriority::P3_LOW});
        manager->TriggerLocalPushNotification(
            {"lesson", "The class waits", "Come", 60, 14 * 60, PushPriority::P1_HIGH});
        manager->TriggerLocalPushNotification({"wage", "Your wage is here", "Come", 60, 240});
        manager->OnApplicationPause(true);
    }
    // Sunday's last message is due at 12:15, after the last visit has ended. One more start on
    // Monday takes the clock past it, so that it can appear as shown.
    GoTo(8, 12, 0);
    Begin();
    // On Wednesday at 06:10 the lesson is triggered again but has no line here or among the
    // refusals: the one planned for 07:30 stands, and the wage moves to 08:30 to keep its
    // distance.
    EXPECT_EQ(Diary(), R"(Mon 08:20 planned The class waits for Mon 09:20
Mon 08:20 planned Your wage is here for Mon 10:20
Mon 09:20 shown The class waits
Mon 10:20 shown Your wage is here
Mon 17:30 planned The class waits for Mon 18:30
Mon 18:30 shown The class waits
Tue 22:00 planned The class waits for Wed 07:30
Wed 06:10 planned Your wage is here for Wed 08:30
Wed 07:30 shown The class waits
Wed 08:30 shown Your wage is here
Wed 12:10 planned The class waits for Wed 13:10
Wed 13:10 shown The class waits
Thu 19:30 planned The class waits for Thu 20:30
Thu 20:30 shown The class waits
Sat 23:50 planned The class waits for Sun 07:30
Sun 07:30 shown The class waits
Sun 10:15 planned The class waits for Sun 11:15
Sun 10:15 planned Your wage is here for Sun 12:15
Sun 11:15 shown The class waits
Sun 12:15 shown Your wage is here
)");
    // On Monday at 17:30 two messages have been shown, so one place of three is left. The lesson
    // takes it, and the wage is refused as less important.
    EXPECT_EQ(refused, R"(Mon 08:20 pet: No valid time found within delivery window (spam prevention: 60 minutes)
Mon 17:30 pet: No valid time found within delivery window (spam prevention: 60 minutes)
Mon 17:30 wage: Daily cap limit reached (3 notifications per day) - lower priority
Tue 22:00 pet: Cannot schedule push during quiet hours (21:00-07:30)
Tue 22:00 wage: Cannot schedule push during quiet hours (21:00-07:30)
Wed 06:10 pet: No valid time found within delivery window (spam prevention: 60 minutes)
Wed 12:10 pet: No valid time found within delivery window (spam prevention: 60 minutes)
Wed 12:10 wage: Daily cap limit reached (3 notifications per day) - lower priority
Wed 13:00 pet: No valid time found within delivery window (spam prevention: 60 minutes)
Wed 13:00 wage: Daily cap limit reached (3 notifications per day)
Thu 19:30 wage: No valid time found within delivery window (spam prevention: 60 minutes)
Thu 19:30 pet: No valid time found within delivery window (spam prevention: 60 minutes)
Sat 23:50 pet: Cannot schedule push during quiet hours (21:00-07:30)
Sat 23:50 wage: Cannot schedule push during quiet hours (21:00-07:30)
Sun 10:15 pet: No valid time found within delivery window (spam prevention: 60 minutes)
)");
    EXPECT_THAT(complaints, testing::IsEmpty());
}
