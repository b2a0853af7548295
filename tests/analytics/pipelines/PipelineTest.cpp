/*
 * Runs the two pipelines of PublisherAnalytics in a temporary data folder and checks what reaches
 * a fake host. LogEvent() takes analytic events and AddEvent() takes schemas; each pipeline has
 * its own journal file and uploads in batches. The fixture starts, pauses, resumes or kills the
 * program at chosen moments, while tests cut the network or spoil the files. Arrived() then reads
 * the numbers back out of the recorded uploads to show that nothing is lost or doubled. The last
 * two tests check the journal and the parameter definitions by themselves.
 */
#include "analytics/pipelines/AnalyticsEvents.h"
#include "analytics/pipelines/AnalyticsLocalStorage.h"
#include "analytics/pipelines/EventJournal.h"
#include "analytics/pipelines/PublisherAnalytics.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AppInstallSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "analytics/vocabulary/GenericEvent.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreEvents.h"
#include "boot/CoreRequestsHandler.h"
#include "boot/IServerSystem.h"
#include "engine/storage/Files.h"
#include "platform/Accounts.h"
#include "platform/Http.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"
#include "tests/analytics/StartUpSteps.h"
#include "tests/LittleRoom.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <random>
#include <utility>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace {

using Lines = std::vector<std::string>;

// Runs of a game, one after the other, whose uploads a host writes down.
class Pipelines : public StartUpSteps {
protected:
    Pipelines()
    {
        settings.resources.Add("Configs/EventValidatorCache", definitions);
        Files::UseFolder(m_data / "");
        // A request is answered with the text that `definitions` has at that moment, so a test can
        // change it before a Run(). Only POSTs are recorded; other requests are answered but don't
        // show up among the uploads.
        Http::SetStandIn([this](const HttpRequest& request) {
            if (request.method == "POST")
                uploads.push_back(request);
            return HttpResponse{.code = 200, .body = definitions};
        });
        game = {.analyticsEnabled = true,
                .gameId = "lectova",
                .appVersion = "1.0.0",
                .platform = "android",
                .installId = "i",
                .playerId = "p"};
        GameFacts::Source = [this] { return game; };
    }
    ~Pipelines() override
    {
        // This can't be left to the members' own destructors: m_data is declared after the
        // analytics, so the folder would be gone before them. The hooks reset below lead into this
        // object and must not outlive it either.
        End();
        GameFacts::Source = nullptr;
        Http::SetStandIn(nullptr);
        ::Network::SetSimulated(true);
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.analytics = true;
        return setup;
    }

    void SetUp() override { Run(); }

    // The program starts, whatever became of it before.
    void Run()
    {
        // The former run ends without a pause or a save. A Run() in the middle of a test therefore
        // counts as a kill, and what the new run knows of earlier events has to come from the
        // disk.
        End();
        Start();
        m_requests = new CoreRequestsHandler;
        m_requests->Initialise();
        // A plain pointer to what m_requests owns. It is renewed with each run because End() has
        // let the former handler go.
        core.requests = m_requests.get();
        analytics = std::make_unique<PublisherAnalytics>();
        Riredara::Analytics.Initialise(*analytics);
        analytics->Start(m_servers);
    }
    void End()
    {
        // Taken out of the global access first, so that nobody can reach the analytics there once
        // they are destroyed.
        Riredara::Analytics.Clear();
        analytics = nullptr;
        m_requests = nullptr;
    }
    // In the order of the program.
    void Leave()
    {
        // The request handler is paused last, after the analytics have had their chance to hand it
        // uploads and the player's data is saved.
        analytics->AppSuspendHasBegun(true);
        analytics->DoOnApplicationPause(true);
        manager->Save(true);
        m_requests->DoOnApplicationPause(true);
    }
    void ComeBack()
    {
        analytics->AppSuspendHasBegun(false);
        analytics->DoOnApplicationPause(false);
    }
    // The first events have left.
    void Settle()
    {
        // Loading, a pause and a flush drive out the events that belong to a start. They are
        // dropped from the list a second later, so that tests can compare whole lists afterwards.
        LoadingManager::OnLoadingCompleted.Raise();
        Leave();
        ComeBack();
        analytics->FlushSession();
        Pass(1);
        uploads.clear();
    }

    Lines Complained()
    {
        Lines all(complaints.begin(), complaints.end());
        complaints.clear();
        return all;
    }

    // The number travels as session_context in an event and as game_boot_count in a schema, so the
    // key given to Arrived() also chooses the pipeline.
    static AnalyticEvent Numbered(int number) { return SessionEvent(std::to_string(number)); }
    static ClosedSchema NumberedSchema(int number) { return GameLoadedSchema(number, true); }

    // A value of all events that have arrived, in their order.
    Lines Arrived(const std::string& key) const
    {
        // A plain text search, because an upload of schemas is a row of JSON objects with nothing
        // between them and so isn't one JSON document. From "session_context":"alone"} it cuts out
        // the value with its quotes and then strips those. A value that contains a comma or a
        // closing brace would be cut short.
        const std::string found = '"' + key + "\":";
        Lines values;
        for (const HttpRequest& upload : uploads)
            for (std::size_t at = upload.body.find(found); at != std::string::npos;
                 at = upload.body.find(found, at + 1)) {
                const std::size_t begin = at + found.size();
                std::string value = upload.body.substr(begin, upload.body.find_first_of(",}", begin) - begin);
                std::erase(value, '"');
                values.push_back(value);
            }
        return values;
    }

    static Lines Headers(const HttpRequest& upload)
    {
        Lines lines;
        for (const auto& [name, value] : upload.headers)
            lines.push_back(name + ": " + value);
        return lines;
    }

    // With countToSend at 3 the third waiting event sets off an upload, which is why several tests
    // send in threes.
    PublisherSettings settings{R"({ "analytics": { "countToSend": 3, "enableEventsBlacklist": true,
                                                   "blackListedEvents": ["ntp_time_received"] } })"};
    GameFacts game;
    std::string definitions = R"({ "parameters": [] })";
    std::vector<HttpRequest> uploads;
    std::unique_ptr<PublisherAnalytics> analytics;

private:
    TempFolder m_data;
    AnalyticsAccess::Servers m_servers;
    Keep<CoreRequestsHandler> m_requests;
};

} // namespace

TEST_F(Pipelines, GatherEventsAndUploadThemAsTheReceiversExpect)
{
    Settle();
    // The body below is compared as a whole, so this relies on the clock standing still between
    // here and the creation of the event.
    const std::string now = std::to_string(Time::EpochMilliseconds());
    // An immediate event leaves alone. The two logged after it are one short of a batch and stay
    // behind.
    analytics->LogEventImmediate(SessionEvent("alone"));
    for (const int number : {1, 2})
        analytics->LogEvent(Numbered(number));
    Pass(1);
    ASSERT_THAT(uploads, SizeIs(1));
    EXPECT_EQ(uploads[0].address, "https://events.invalid/");
    EXPECT_THAT(Headers(uploads[0]),
                ElementsAre("Content-Type: application/json", "App-Version: 1.0.0", "analytic-event-version: v1.1",
                            "Environment: development", "Device-Platform: unknown",
                            "Game-Id: ", "Event-Type: session"));
    EXPECT_EQ(uploads[0].body,
              R"([{"app_instance_id":"","app_session_id":"","app_version":"1.0.0","device_platform":"android",)"
              R"("event_created_time_device":)"
                  + now
                  + R"(,"event_send_context":"new","event_type":"session","game_id":"lectova","install_id":"i",)"
                    R"("local_timezone_offset":0,"session_context":"alone"}])");
    uploads.clear();
    // This one fills the batch. An upload of several events can't name one type, so the header
    // Is-Multiple-Events takes the place of Event-Type.
    analytics->LogEvent(Numbered(3));
    Pass(1);
    EXPECT_THAT(Headers(uploads.at(0)), Contains("Is-Multiple-Events: 1"));
    EXPECT_THAT(Headers(uploads[0]), Not(Contains(HasSubstr("Event-Type"))));
    EXPECT_THAT(Arrived("session_context"), ElementsAre("1", "2", "3"));
    uploads.clear();

    for (const int number : {1, 2, 3})
        analytics->AddEvent(NumberedSchema(number));
    Pass(1);
    ASSERT_THAT(uploads, SizeIs(1));
    EXPECT_EQ(uploads[0].address, "https://collector-development.invalid:743/");
    EXPECT_THAT(Headers(uploads[0]),
                ElementsAre("Content-Type: application/json", "Environment: uat", "Game: ", "Platform: unknown",
                            "Is-Multiple-Events: 1"));
    // Events come as a JSON array, but schemas are written straight one after the other. This text
    // spans the end of one and the beginning of the next.
    EXPECT_THAT(uploads[0].body, HasSubstr(R"("tovalo_sdk_version":""}{"app_install_id":"i", "app_session_id":"")"));
    EXPECT_THAT(uploads[0].body, HasSubstr(R"("event_info_created_ntp":null)"));
    EXPECT_THAT(Arrived("game_boot_count"), ElementsAre("1", "2", "3"));
    uploads.clear();

    analytics->AddEvent(NumberedSchema(4));
    // One schema alone would wait for two more. The flush sends it without them, and the header
    // can then name its type.
    analytics->FlushSession();
    Pass(1);
    EXPECT_THAT(Headers(uploads.at(0)), Contains("Event-Info-Type: game_loaded"));
}

TEST_F(Pipelines, EveryEventArrivesOnceWhateverHappens)
{
    Settle();
    // The fixed seed gives the same 60 runs each time, so a failure can be repeated.
    std::mt19937 chance(7);
    int number = 0;
    Lines told;
    for (int run = 0; run < 60; ++run) {
        ::Network::SetSimulated(chance() % 2);
        // Between 0 and 8 events go into each pipeline, so a run may fill no batch, or one, or two
        // with some left waiting.
        for (int events = static_cast<int>(chance() % 9); events > 0; --events) {
            told.push_back(std::to_string(++number));
            analytics->LogEvent(Numbered(number));
            analytics->AddEvent(NumberedSchema(number));
        }
        // Whether time passes, the player leaves and comes back is left to chance, so that the
        // kill at the end of the run meets the events at different stages of their way.
        if (chance() % 3 == 0)
            Pass(0.6);
        if (chance() % 3 == 0) {
            Leave();
            if (chance() % 2)
                ComeBack();
        }
        Engine::OnTurn.Raise(); // what was sent is answered
        Run(); // it was killed
    }
    ::Network::SetSimulated(true);
    analytics->LogEvent(SessionEvent("last"));
    analytics->AddEvent(NumberedSchema(0));
    // With the network back, leaving sends what still waits from the earlier runs.
    Leave();
    Pass(2);
    const auto sorted = [](Lines numbers) {
        // Takes out what isn't counted: the 0 and longer words such as "last", which std::stoi()
        // could not read. The numbers reach 60 * 8 = 480 at most and so keep to three digits; from
        // 1000 on the filter would swallow real ones.
        std::erase_if(numbers, [](const std::string& text) { return text.size() > 3 || text == "0"; });
        // The order of arrival doesn't matter here, only the numbers. `told` holds each of them
        // once and rising, so one that is missing or doubled makes the lists differ.
        std::ranges::sort(numbers, {}, [](const std::string& text) { return std::stoi(text); });
        return numbers;
    };
    EXPECT_EQ(sorted(Arrived("game_boot_count")), told);
    EXPECT_EQ(sorted(Arrived("session_context")), told);
}

TEST_F(Pipelines, NothingIsLostWithTheFrameInWhichItLeaves)
{
    Settle();
    analytics->AddEvent(NumberedSchema(1));
    analytics->FlushSession();
    analytics->LogEventImmediate(SessionEvent("alone"));
    // No Pass() lies between the sending and the kill, so the events must have reached the disk
    // within the calls themselves.
    Run(); // it was killed
    analytics->LogEvent(Numbered(2)); // takes along what waits
    Leave();
    Pass(1);
    EXPECT_THAT(Arrived("game_boot_count"), ElementsAre("1"));
    EXPECT_THAT(Arrived("session_context"), Contains("alone"));
}

TEST_F(Pipelines, NothingArrivesTwiceThatWasKilledBetweenItsTwoFiles)
{
    Settle();
    analytics->LogEvent(Numbered(1));
    analytics->AddEvent(NumberedSchema(1));
    analytics->FlushSession();
    analytics->LogEvent(Numbered(2));
    analytics->AddEvent(NumberedSchema(2));
    analytics->LogEventImmediate(SessionEvent("alone"));
    const Lines journals = {"unsent_events.jsonl", "unsent_schemas.jsonl"};
    Lines before;
    // The journals are copied while they still hold the events. Written back after the Pass(),
    // they recreate what a kill leaves behind that comes after the uploads are saved but before
    // the journals are shortened.
    for (const std::string& journal : journals)
        before.push_back(Files::Read(Files::DataFolder() / journal).value());
    Pass(0.1); // the uploads are on the disk, and the journals forget them
    for (std::size_t i = 0; i < journals.size(); ++i)
        ASSERT_TRUE(Files::Replace(Files::DataFolder() / journals[i], before[i]));
    uploads.clear();
    // An event can now stand both in a saved upload and in a journal. The new run has to notice
    // that, and still send what only one of them holds.
    Run(); // it was killed
    analytics->LogEvent(Numbered(3));
    analytics->AddEvent(NumberedSchema(3));
    Leave();
    Pass(1);
    for (const char* const number : {"1", "2", "3"}) {
        EXPECT_EQ(std::ranges::count(Arrived("session_context"), number), 1) << number;
        EXPECT_EQ(std::ranges::count(Arrived("game_boot_count"), number), 1) << number;
    }
    EXPECT_EQ(std::ranges::count(Arrived("session_context"), "alone"), 1);
}

TEST_F(Pipelines, AFullDiskLosesNoEvent)
{
    Settle();
    const auto inTheWay = Files::DataFolder() / "core_requests_cache.dat.gz.new";
    // A directory under the name of the new cache file makes the writing fail. A file of that name
    // has to go first, because create_directory() can't put a directory in its place.
    std::filesystem::remove(inTheWay);
    std::filesystem::create_directory(inTheWay);
    analytics->AddEvent(NumberedSchema(1));
    analytics->FlushSession();
    Pass(0.1);
    EXPECT_THAT(Complained(), Contains(HasSubstr("Failed to write Core Requests cache to disk")));
    std::filesystem::remove(inTheWay);
    // The upload was never saved, so the schema can only come from its journal. That works as long
    // as the journal forgets an event no sooner than the cache is written.
    Run(); // it was killed
    Leave();
    Pass(1);
    EXPECT_THAT(Arrived("game_boot_count"), ElementsAre("1"));
}

TEST_F(Pipelines, AJournalThatCantBeReadIsNotTakenForNothing)
{
    Settle();
    ::Network::SetSimulated(false);
    analytics->LogEvent(Numbered(1));
    analytics->AddEvent(NumberedSchema(1));
    Leave();
    const Lines journals = {"unsent_events.jsonl", "unsent_schemas.jsonl"};
    for (const std::string& journal : journals) {
        // This takes the journal's lines away for good. The number 1 arrives all the same, so it
        // must come from something else that was stored before the kill.
        std::filesystem::remove(Files::DataFolder() / journal);
        std::filesystem::create_symlink(journal, Files::DataFolder() / journal); // nobody can read that
    }
    Run();
    // The unreadable file is moved aside under a new name, not overwritten, and its old name is
    // free for a new journal.
    for (const std::string& journal : journals)
        EXPECT_TRUE(std::filesystem::is_symlink(Files::DataFolder() / (journal + ".unreadable-1")));
    ::Network::SetSimulated(true);
    analytics->LogEvent(Numbered(2));
    analytics->AddEvent(NumberedSchema(2));
    Leave();
    Pass(1);
    EXPECT_THAT(Arrived("session_context"), Contains("1"));
    // The schema of the present run arrives ahead of the one from the run before.
    EXPECT_THAT(Arrived("game_boot_count"), ElementsAre("2", "1"));
}

TEST_F(Pipelines, TellOfTheInstallationOnce)
{
    // The first run is killed while it loads, and the player leaves the second.
    Pass(1);
    Run();
    Pass(1);
    Leave();
    Pass(1);
    // Together with the run of SetUp() and the one above, these make four. Settle() isn't called
    // and the uploads aren't cleared, because the counts below are meant to cover all four starts.
    for (int run = 0; run < 2; ++run) {
        Run();
        LoadingManager::OnLoadingCompleted.Raise();
        Pass(1);
    }
    const auto count = [this](const char* key, const char* type) { return std::ranges::count(Arrived(key), type); };
    EXPECT_EQ(count("player_id_type", "vendor_id"), 0); // not before the player agrees
    CoreEvents::OnTermsOfUseAccepted.Raise();
    Leave();
    Pass(1);
    EXPECT_EQ(count("player_id_type", "vendor_id"), 1);
    EXPECT_EQ(count("event_type", "install"), 1);
    EXPECT_EQ(count("event_type", "device_info"), 1);
    EXPECT_EQ(count("event_info_type", "app_install"), 1);
    EXPECT_EQ(count("event_type", "app_lifecycle"), 4);
}

TEST_F(Pipelines, ASessionGoesOnThroughAShortAbsence)
{
    // The two pipelines have sessions of their own. After 60 seconds away the events get a new one
    // while the schemas go on with theirs, which ends only after the longer absence of 121
    // seconds.
    const std::string schemas = analytics->GetSchemaSessionID(), events = analytics->GetCurrentSessionID();
    EXPECT_THAT(schemas, SizeIs(32));
    Leave();
    Time::PassAway(60);
    ComeBack();
    EXPECT_EQ(analytics->GetSchemaSessionID(), schemas);
    EXPECT_NE(analytics->GetCurrentSessionID(), events);
    Leave();
    Time::PassAway(121);
    ComeBack();
    EXPECT_NE(analytics->GetSchemaSessionID(), schemas);
}

TEST_F(Pipelines, KeepEventsOpenUntilTheyAreClosedOrThePlayerLeaves)
{
    Settle();
    const auto popUp = [](const char* name) { return std::make_unique<PlayerPopupSchema>(name); };
    // Without a key only one schema of a type can be open. The second is refused with a complaint
    // and is missing from the uploads below.
    analytics->AddOpenEvent(popUp("first"));
    analytics->AddOpenEvent(popUp("second"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("already contain a schema of type PlayerPopupSchema")));
    complaints.clear();

    // Keys rise by one and allow several open schemas of the same type. Asking for the unknown key
    // 57 opens a schema under it without disturbing the count, so the next key is still key + 2.
    const int key = analytics->AddEventWithKey(popUp("with a key"));
    EXPECT_EQ(analytics->AddEventWithKey(popUp("left open")), key + 1);
    analytics->GetOrJoinEventWithKey<PlayerPopupSchema>(key)->SetCloseType("ok");
    analytics->GetOrJoinEventWithKey<PlayerPopupSchema>(57)->SetPopupType("joined");
    EXPECT_EQ(analytics->AddEventWithKey(popUp("left open too")), key + 2);
    EXPECT_EQ(analytics->AddDebugEventWithKey(popUp("unwanted")), -1);
    // Closing with the wrong type only brings a complaint and leaves the schema open, so that the
    // right call after it still finds it.
    analytics->CloseEventWithKey<GenericEvent>(key);
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("could not get correct type schema from key")));
    analytics->CloseEventWithKey<PlayerPopupSchema>(key);
    analytics->CloseEvent<PlayerPopupSchema>();

    // Whoever hears of an event may send more.
    const Callback<const JsonTable&> answer = [&](const JsonTable& event) {
        // Only "joined" is answered. If each event were, the answer would in turn bring another
        // answer, without end.
        if (const auto type = event.find("app_action_type"); type != event.end() && type->second == JsonValue("joined"))
            analytics->AddEventWithKey(popUp("answer"));
    };
    AnalyticsEvents::DebugAnalyticSent += answer;
    // Leaving sends what is still open. The two closed by hand come first, then the three left
    // open. The "answer" is added while the sending goes on, misses this upload and waits for the
    // next Leave().
    Leave();
    // The event is global, while the callback refers to locals of this test, so it has to be taken
    // out before they are gone.
    AnalyticsEvents::DebugAnalyticSent -= answer;
    Pass(1);
    EXPECT_THAT(Arrived("app_action_type"), ElementsAre("with a key", "first", "left open", "left open too", "joined"));
    uploads.clear();
    complaints.clear();
    ComeBack();
    analytics->CloseEventWithKey<PlayerPopupSchema>(key + 1); // it was sent when the player left
    // A key that no longer exists is passed over in silence, unlike a wrong type.
    EXPECT_THAT(complaints, IsEmpty());
    Leave();
    Pass(1);
    EXPECT_THAT(Arrived("app_action_type"), ElementsAre("answer"));
}

TEST_F(Pipelines, SendOnlyWhatThePublisherWants)
{
    Settle();
    analytics->LogEventImmediate(NTPTimeReceivedEvent()); // is on the black list
    analytics->LogEventImmediate(SessionEvent("wanted"));
    Pass(1);
    EXPECT_THAT(Arrived("event_type"), ElementsAre("session"));
}

TEST_F(Pipelines, WithoutAHostEventsWaitForARunThatKnowsOne)
{
    Settle();
    Accounts& accounts = Accounts::Get();
    // `accounts` refers to the global object, so this copy is needed to bring the hosts back, both
    // for the next run and for the tests that follow.
    const Accounts known = accounts;
    accounts.analyticsEvents = accounts.analyticsCollectorDevelopment = "";
    for (const int number : {1, 2, 3}) {
        analytics->LogEvent(Numbered(number));
        analytics->AddEvent(NumberedSchema(number));
    }
    // The third event sets off the first attempt to upload, and that is the one complaint. The
    // schemas wait without any.
    EXPECT_THAT(Complained(), ElementsAre("Firehose SendEventsToHTTP() no api Endpoint"));
    analytics->LogEventImmediate(Numbered(4));
    Pass(1);
    EXPECT_THAT(uploads, IsEmpty());
    accounts = known;
    Run();
    for (const int number : {5, 6, 7}) {
        analytics->LogEvent(Numbered(number));
        analytics->AddEvent(NumberedSchema(number));
    }
    Pass(1);
    // The events of the new run go first, and those that waited follow in their old order.
    EXPECT_THAT(Arrived("session_context"), ElementsAre("started", "5", "6", "7", "1", "2", "3", "4"));
    EXPECT_THAT(Arrived("game_boot_count"), ElementsAre("5", "6", "7", "1", "2", "3"));
}

TEST_F(Pipelines, AFullStoreDropsItsOldestEvents)
{
    Settle();
    ::Network::SetSimulated(false);
    // One event more than the store holds. The overflow throws out 100 at once, the numbers 1 to
    // 100, so the journal keeps last - 100 events and 101 is the oldest.
    const int last = AnalyticsLocalStorage::MaxEvents + 1;
    for (int number = 1; number <= last; ++number)
        analytics->LogEvent(Numbered(number));
    EXPECT_THAT(Complained(), ElementsAre(HasSubstr("the 100 oldest of the events")));
    EXPECT_THAT(EventJournal(Files::DataFolder() / "unsent_events.jsonl").Read().value(), SizeIs(last - 100));
    ::Network::SetSimulated(true);
    analytics->LogEvent(Numbered(0));
    Leave();
    Pass(1);
    const Lines arrived = Arrived("session_context");
    // Two newer events go ahead of the stored ones, which is why these begin at index 2.
    EXPECT_THAT(arrived, SizeIs(2 + last - 100));
    EXPECT_EQ(arrived.at(2), "101");
    EXPECT_EQ(arrived.back(), std::to_string(last));
}

TEST_F(Pipelines, KeepValuesBackThatNoTableCanHold)
{
    // SetUp() has already made one run with the former definitions, so another Run() has to read
    // these. The entry 7 is passed over with a complaint. The host's "nonsense" doesn't displace
    // the rest, as the length of 3 still applies below.
    settings.resources.Add("Configs/EventValidatorCache", R"({ "parameters": [ 7,
        { "field": "app_action_type", "datatype": "VarChar", "Length": 3 } ] })");
    definitions = "nonsense";
    Run();
    Settle();
    EXPECT_THAT(Complained(), ElementsAre("No parameter definition: 7", HasSubstr("Failed to deserialize")));

    const auto popUp = [this](const char* name) {
        analytics->CloseEventWithKey<PlayerPopupSchema>(
            analytics->AddEventWithKey(std::make_unique<PlayerPopupSchema>(name)));
    };
    // "abc" just fits into a length of 3. With "abcd" the field receives the name of its type
    // instead, and the value itself moves to app_action_body.
    popUp("abc");
    popUp("abcd");
    Leave();
    Pass(1);
    EXPECT_THAT(Arrived("app_action_type"), ElementsAre("abc", "VarChar(3)"));
    EXPECT_THAT(Arrived("app_action_body"), ElementsAre("abcd"));
}

TEST_F(Pipelines, OnAFullDiskThePlayersDataKeepsTheEvents)
{
    Settle();
    ::Network::SetSimulated(false);
    analytics->LogEvent(Numbered(1));
    {
        // Only event 2 meets the full disk; the room comes back at the end of this block.
        const LittleRoom little(10);
        analytics->LogEvent(Numbered(2));
    }
    EXPECT_THAT(Complained(), ElementsAre(HasSubstr("if the program is killed they are lost")));
    analytics->LogEvent(Numbered(3));
    // The journal has failed for event 2, so it is the saving of the player's data that carries
    // the events over the kill.
    Leave();
    Run();
    ::Network::SetSimulated(true);
    analytics->LogEvent(Numbered(4));
    Leave();
    Pass(1);
    // Event 1 was journalled before the disk was full and is in the player's data too, and must
    // still arrive only once.
    for (const char* const number : {"1", "2", "3", "4"})
        EXPECT_EQ(std::ranges::count(Arrived("session_context"), number), 1) << number;
}

TEST(EventJournal, BeginsAnewWhenTheDiskHasRoomAgain)
{
    const Complaints complaints;
    EventJournal journal(Files::DataFolder() / "journal.jsonl");
    {
        const LittleRoom little(10);
        // The text needs more room than there is. The failed attempt has to clear away its new
        // file as well.
        journal.Replace({"first", "and too long"});
        EXPECT_FALSE(Files::IsThere(Files::DataFolder() / "journal.jsonl.new"));
    }
    // After a failed Replace() the journal takes no more lines, since earlier ones would be
    // missing before them, and reading it gives nothing. Only a Replace() that succeeds opens it
    // again. Failure and refused line together make a single complaint.
    journal.Add("a gap would be before this one");
    EXPECT_FALSE(journal.Read());
    journal.Replace({"first"});
    journal.Add("second");
    EXPECT_THAT(journal.Read().value(), ElementsAre("first", "second"));
    EXPECT_THAT(complaints, SizeIs(1));
}

TEST(ParameterDefinitions, KnowEightTypes)
{
    using Values = std::vector<JsonValue>;
    // A JsonValue tells an int from an std::int64_t: a timestamp admits `big` but not a plain 1,
    // while bigint, integer and double take both.
    const std::int64_t big = 1;
    // The number is a length for varchar and a count of significant digits for numeric. With 2,
    // 100 fits because its zeros don't count, but 123 and 1.25 have three digits; with 0, 123456
    // fits as well. The accented letter is refused by varchar although its two UTF-8 bytes are
    // fewer than 3. A date isn't one of the known types, so nothing fits it.
    const struct {
        ParameterDefinition definition;
        Values fit, misfit;
    } Cases[] = {
        {{"varchar", 3}, {"", "abc"}, {"abcd", "\u00e9", 1, nullptr}},
        {{"numeric", 2}, {12, 100, 0.5f, "12", "-1.2", 0}, {123, 1.25f, "x", "", true, INFINITY, nullptr}},
        {{"numeric", 0}, {123456, 1.25, "1e5"}, {"1e99", "nan"}},
        {{"bigint", 0}, {1, big}, {1.0f, "1", true}},
        {{"integer", 0}, {1, big}, {1.0, nullptr}},
        {{"double", 0}, {1.5, 1.5f, 1, big}, {NAN, INFINITY, "1"}},
        {{"float", 0}, {1.5f, 1}, {NAN, false}},
        {{"timestamp", 0}, {big}, {1, 1.0f}},
        {{"boolean", 0}, {true, false}, {1, "true"}},
        {{"date", 0}, {}, {1, "2024-01-01", nullptr}},
    };
    for (const auto& [definition, fit, misfit] : Cases) {
        for (const JsonValue& value : fit)
            EXPECT_TRUE(definition.Admits(value)) << definition.dataType << JsonSerializer::JsonEncode(value);
        for (const JsonValue& value : misfit)
            EXPECT_FALSE(definition.Admits(value)) << definition.dataType << JsonSerializer::JsonEncode(value);
    }
}
