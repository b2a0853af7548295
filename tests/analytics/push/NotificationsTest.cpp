/*
 * Runs the notifications manager against a phone that exists only in memory, and checks what is
 * waiting there and which push events reach the analytics. The phone belongs to the fixture and
 * outlives the managers, so a second Begin acts like a new run of the program that finds the phone
 * as the last run left it. The older settings list fixed messages that are sent when the player
 * leaves; the newer ones switch to messages triggered by the game. In both,
 * OnApplicationPause(true) hands messages to the phone, and a return takes them back and reports
 * on them.
 */
#include "analytics/push/LocalPushNotificationsManager.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "boot/TextManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/analytics/StartUpSteps.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

#include <optional>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

constexpr std::int64_t Minute = 60'000;

// What the player's phone is about to say: message ids with minutes from now.
struct Phone {
    // Ids only grow, so going through the map gives the messages in the order in which they were
    // sent, not by their time.
    std::map<int, Notification> waiting;
    std::optional<Notifications::Opened> opened;
    int lastId = 0;
    bool isAllowed = true;
    bool isBroken = false;

    std::vector<std::string> WillSay() const
    {
        // The message id stands at the start of the last line of the intent data, up to the first
        // comma; without a line break rfind gives npos, and adding 1 makes that 0, the start of
        // the text. Half a minute is added so that the division rounds: 89 minutes and 50 seconds
        // count as 90, not 89.
        std::vector<std::string> says;
        for (const auto& [id, notification] : waiting) {
            const std::string& data = notification.intentData;
            const std::size_t line = data.rfind('\n') + 1;
            says.push_back(data.substr(line, data.find(',', line) - line) + " "
                           + std::to_string((notification.time - Time::EpochMilliseconds() + Minute / 2) / Minute));
        }
        return says;
    }
};

struct PhoneNotifications : Notifications {
    explicit PhoneNotifications(Phone& its)
        : phone(its)
    {
    }
    bool HasPermission() override { return phone.isAllowed; }
    // A broken phone throws before it answers, so the callback is never called in that case.
    void RequestPermission(Callback<const bool&> answer) override
    {
        if (phone.isBroken)
            throw std::runtime_error("no such dialog");
        answer(phone.isAllowed);
    }
    void RegisterChannel(const Channel&) override { }
    int Send(const Notification& notification, const std::string&) override
    {
        // The id is raised before use, so the first message gets 1. Cancelling doesn't wind the
        // counter back, and an id is not given twice.
        phone.waiting[++phone.lastId] = notification;
        return phone.lastId;
    }
    void Cancel(int id) override { phone.waiting.erase(id); }
    void CancelAll() override { phone.waiting.clear(); }
    // The answer stays the same until a test changes it, so a manager that asks twice gets the
    // same opened message twice and has to notice that itself.
    std::optional<Opened> GetLastOpened() override { return phone.opened; }
    Phone& phone;
};

// Boils an event down to its name and, where present, the context and the type, in that order. A
// field that is present but empty still adds its space, which is why some expected lines end in
// one: "game_push_verified break ".
struct Reports : AnalyticsAccess {
    void AddEvent(const ClosedSchema& event) override
    {
        std::string report = event.EventName();
        for (const char* const key : {Wire.AppActionContext.name, Wire.AppActionType.name})
            if (const auto value = event.GetRawDataDictionary().find(key); value != event.GetRawDataDictionary().end())
                report += " " + *value->second.As<std::string>();
        if (report.starts_with("game_push"))
            list.push_back(report);
    }
    std::vector<std::string> list;
};

class PushNotifications : public StartUpSteps {
protected:
    // The English text is added to the resources before the TextManager for "en" is made, so that
    // it is there to be found.
    PushNotifications()
    {
        GameFacts::Source = [] { return GameFacts{.analyticsEnabled = true}; };
        BaseSchema::IsValidEvent = [](auto&&...) { return true; };
        Riredara::Analytics.Initialise(reports);
        settings->resources.Add(
            "Configs/Localisation/Localisation_en",
            R"({ "locale": "en", "version": 1, "text": { "Class": "Your class", "Waits": "waits" } })");
        Riredara::Localisation.Initialise(m_texts.emplace("en"));
    }
    ~PushNotifications() override
    {
        // Both are static and would otherwise still be in force in the next test.
        BaseSchema::IsValidEvent = nullptr;
        GameFacts::Source = nullptr;
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<PushNotificationsBucket>());
        return setup;
    }

    // A run of the program, up to the game.
    void Begin()
    {
        Riredara::PushNotifications.Clear();
        NewQueue();
        manager = std::make_unique<LocalPushNotificationsManager>(std::make_unique<PhoneNotifications>(phone));
        manager->OnBeforeLoading();
        manager->OnAfterLoading();
        RunSteps();
    }

private:
    std::optional<TextManager> m_texts;

protected:
    // The second message names a text that the localisation above doesn't have, and it is never
    // sent. The other two share an id and are both sent, after 60 and 1440 minutes.
    static constexpr const char* Older = R"({ "pushNotifications": { "messages": [
        { "timeMS": 3600000, "title": "Class", "message": "Waits", "messageId": "class" },
        { "timeMS": 7200000, "title": "Class", "message": "Class.Nothing", "messageId": "without a text" },
        { "timeMS": 86400000, "title": "Class", "message": "Waits", "messageId": "class" } ] } })";
    // With no spacing and a night that ends at hour 0, messages keep the minutes they ask for.
    static constexpr const char* Newer = R"({ "pushNotifications": {
        "pmManagerSettings": { "enablePMMSystem": true, "quietHoursEndHour": 0, "spamPreventionMinutes": 0 } } })";

    std::optional<PublisherSettings> settings{Older};
    Phone phone;
    Reports reports;
    // Declared last and so destroyed first, while the phone and the reports that it uses still
    // exist.
    std::unique_ptr<LocalPushNotificationsManager> manager;
};

} // namespace

TEST_F(PushNotifications, WaitWhileThePlayerIsAway)
{
    Begin();
    EXPECT_THAT(phone.WillSay(), IsEmpty());
    manager->CreateLocalPushNotification(90 * Minute, "Homework", "is done", "homework", "page\n7,8", true);
    manager->CreateLocalPushNotification(30 * Minute, "Break", "is over", "break", "", false);
    manager->OnApplicationPause(true);
    EXPECT_THAT(phone.WillSay(), ElementsAre("homework 90", "break 30", "class 60", "class 1440"));

    // The phone ends the program meanwhile.
    SaveAndStartAgain();
    Time::Advance(70 * 60);
    // Homework, break and the first class message were sent in this order, so 3 is the class
    // message. It is copied before Begin, which empties the phone.
    phone.opened = {3, phone.waiting[3]};
    reports.list.clear();
    Begin();
    EXPECT_THAT(phone.WillSay(), ElementsAre("homework 20"));
    // After 70 minutes the break (30) and the class (60) are past and verified without a remark.
    // The homework (90) is too early; it is taken back and sent again with the 20 minutes that
    // remain.
    EXPECT_THAT(reports.list,
                ElementsAre("game_push_session class", "game_push_verified break ", "game_push_verified class ",
                            "game_push_verified homework too_early", "game_push_scheduled homework"));

    reports.list.clear();
    manager->CancelScheduledLocalPushNotification("homework");
    manager->OnApplicationPause(false);
    EXPECT_THAT(phone.WillSay(), IsEmpty());
    EXPECT_THAT(reports.list, ElementsAre("game_push_verified homework too_early")); // and no second session
}

TEST_F(PushNotifications, AreSentOnlyWithPermission)
{
    // The dialog's exception must end up as a complaint and not stop the start-up.
    phone.isBroken = true;
    Begin();
    EXPECT_TRUE(wentOn);
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no such dialog")));

    phone.isBroken = phone.isAllowed = false;
    reports.list.clear();
    Begin();
    EXPECT_TRUE(wentOn);
    // Each Begin makes a new manager, so the change from allowed to not allowed, and back again
    // below, is seen by comparing with something kept outside it.
    EXPECT_THAT(reports.list, ElementsAre("game_push_notifications turned_off", "game_push_notifications rejected"));
    manager->OnApplicationPause(true);
    EXPECT_THAT(phone.WillSay(), IsEmpty());

    reports.list.clear();
    phone.isAllowed = true; // in the phone's settings
    Begin();
    EXPECT_TRUE(wentOn);
    EXPECT_THAT(reports.list, ElementsAre("game_push_notifications turned_on"));
    manager->OnApplicationPause(true);
    EXPECT_THAT(phone.WillSay(), ElementsAre("class 60", "class 1440"));
}

TEST_F(PushNotifications, WaitForThePlayerToLeaveIfTheGameTriggersThem)
{
    // The settings are exchanged before Begin, because the manager is made there.
    settings.reset();
    settings.emplace(Newer);
    Begin();
    EXPECT_EQ(manager->GetActivePushProviderSystemName(), "PMM");
    const auto trigger = [this](const char* id, int from) {
        manager->TriggerLocalPushNotification({id, "Title", "Body", from, 600, PushPriority::P1_HIGH, "shop"});
    };
    trigger("soon", 30);
    trigger("later", 90);
    // An id that is waiting already isn't planned again: "soon" stays at 30 minutes and doesn't
    // move to 120.
    trigger("soon", 120);
    EXPECT_THAT(phone.WillSay(), IsEmpty());
    manager->OnApplicationPause(true);
    EXPECT_THAT(phone.WillSay(), ElementsAre("soon 30", "later 90"));
    EXPECT_THAT(phone.waiting.begin()->second.intentData, StartsWith("deeplink:shop\n"));

    // The phone ends the program meanwhile, and the player comes back by the first.
    SaveAndStartAgain();
    Time::PassAway(40 * 60);
    phone.opened = {1, phone.waiting[1]};
    reports.list.clear();
    Begin();
    // 40 minutes have passed: "soon" (30) counts as delivered today, and "later" has 90 - 40 = 50
    // minutes left.
    EXPECT_EQ(manager->GetTodaysDeliveredPushCount(), 1);
    EXPECT_THAT(phone.WillSay(), ElementsAre("later 50"));
    EXPECT_THAT(reports.list, ElementsAre("game_push_session soon", "game_push_verified soon "));

    // Nobody has to be called who is here.
    reports.list.clear();
    // The game stays open now. After 48 of the 50 minutes the message still waits; when it falls
    // due it is taken from the phone and reported with "app_open" as the reason.
    Pass(48 * 60);
    EXPECT_THAT(phone.WillSay(), ElementsAre("later 2"));
    Pass(2 * 60);
    EXPECT_THAT(phone.WillSay(), IsEmpty());
    EXPECT_THAT(reports.list, ElementsAre("game_push_verified later app_open"));
    Time::PassAway(24 * 60 * 60);
    EXPECT_EQ(manager->GetTodaysDeliveredPushCount(), 0);
}
