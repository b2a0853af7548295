/*
 * Plays several runs of the program one after another against a remote document that the tests
 * write to a file. Publish changes that document, Start replaces the whole run, and Pass lets the
 * fetching go on. Only the files carry anything from one run to the next, so the tests can tell
 * what is remembered from what was just fetched. The events and complaints are collected in the
 * fixture for comparison.
 */
#include "boot/QXConfig.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "platform/Network.h"
#include "settings/GameSettingsEvents.h"
#include "settings/TilbaGameSettingsManager.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A device on which the services can't run.
class NoServices : public DesktopBackEndServices {
public:
    // The answer comes within the call, so a run can be settled before its constructor has
    // returned.
    void CheckDependencies(Callback<const std::string&> answer) override { answer("UnavailableMissing"); }
};

// One run of the program after another, with the desktop's stand-ins and the documents that a test writes.
class RemoteSettings : public testing::Test {
protected:
    void SetUp() override
    {
        QXConfig::Use(&m_config);
        Time::Reset(true);
        Files::UseFolder(m_data / "");
        // These are the values to fall back on; the tests recognise them by "built in" and by the
        // count of 5.
        resources.Add("FirebaseConfigs/CoreSettings", R"({"analytics": {"countToSend": 5}, "links": {
            "publishingLink": "built in"}, "socialFollow": {"tiktokBanCountries": ["SO"]}})");
        resources.Add("FirebaseConfigs/AppUpdateSettings", "{}");
        GameSettingsEvents::GameSettingsUpdated += {this, &RemoteSettings::TellUpdate};
        GameSettingsEvents::GameSettingsReceived += {this, &RemoteSettings::TellReceived};
    }

    ~RemoteSettings() override
    {
        // The handlers go first because TellUpdate reads through run, which is destroyed after
        // this body.
        GameSettingsEvents::GameSettingsUpdated -= {this, &RemoteSettings::TellUpdate};
        GameSettingsEvents::GameSettingsReceived -= {this, &RemoteSettings::TellReceived};
        Network::SetSimulated(true);
        QXConfig::Use(nullptr);
    }

    struct Run {
        explicit Run(BackEndServices& services)
            : firebase(new FirebaseManager(services))
            , server(service, *firebase, false)
            , settings(server)
        {
            // The handler has to be there before the start, since the services may answer during
            // InitialiseFirebase.
            server.RemoteConfig().OnSettled += {this, &Run::Settle};
            firebase->InitialiseFirebase();
        }
        void Settle() { isSettled = true; }

        // The order is that of construction: the server needs the service and firebase, and the
        // settings need the server.
        World world;
        DesktopRemoteConfiguration service;
        Keep<FirebaseManager> firebase;
        FirebaseServerManager server;
        TilbaGameSettingsManager settings;
        bool isSettled = false;
    };

    Run& Start()
    {
        // The old run goes completely, its world included, before the next one is made.
        run.reset();
        return run.emplace(services);
    }

    void Publish(std::string_view json) { Files::Replace(m_data / "remote_config.json", json); }
    std::string CacheFile() { return Files::Read(m_data / "firebase_settings_cache.json").value_or("none"); }
    std::string Link() { return run->settings.GetGameSettings()->links.publishingLink; }

    void TellUpdate() { told.push_back("updated: " + Link()); }
    void TellReceived(std::int64_t away) { told.push_back("received, away " + std::to_string(away)); }

private:
    QXConfig m_config;
    TempFolder m_data;

protected:
    TestResources resources;
    Complaints complaints;
    DesktopBackEndServices services;
    std::vector<std::string> told;
    std::optional<Run> run;
};

} // namespace

TEST_F(RemoteSettings, OverrideWhatTheyNameAndAreRememberedOffline)
{
    // The misspelt name is reported and skipped without spoiling the right one beside it, and an
    // empty list counts as a value that replaces the built-in one.
    Publish(R"({"abGroup": "b", "rate": "1.5", "on": true,
        "CoreSettings": {"links": {"publishinglink": 1, "publishingLink": "published"}, "socialFollow": {"tiktokBanCountries": []}}})");
    Start();
    // An update puts a new settings object in place of the old, so whoever holds this one keeps
    // reading the built-in values.
    const auto before = run->settings.GetGameSettings();
    EXPECT_EQ(run->server.GetGameSegmentId(), "");
    // Only a return after a pause counts. The 5 that pass in between are reported as 5000, and
    // only once the settings have arrived.
    run->settings.DoOnApplicationPause(false); // which was no return
    run->settings.DoOnApplicationPause(true);
    Time::Advance(5);
    run->settings.DoOnApplicationPause(false);
    EXPECT_FALSE(run->isSettled);
    Pass(1);
    EXPECT_TRUE(run->isSettled);
    EXPECT_THAT(told, ElementsAre("updated: published", "received, away 5000"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("CoreSettings has no setting links/publishinglink")));
    EXPECT_EQ(before->links.publishingLink, "built in");

    // The first round looks at the run that was online, the second at one without a network. The
    // game settings come from the cache in both, but the segment and the single values fall back
    // to their defaults. The text "1.5" can be read as a number; "b" can't, so the default 3 is
    // returned.
    for (const bool isOnline : {true, false}) {
        const auto settings = run->settings.GetGameSettings();
        EXPECT_EQ(settings->links.publishingLink, "published");
        EXPECT_THAT(settings->socialFollow.tiktokBanCountries, IsEmpty());
        EXPECT_EQ(settings->analytics.countToSend, 5);
        EXPECT_EQ(settings->socialFollow.rewardAmount, 100);
        EXPECT_EQ(run->server.GetGameSegmentId(), isOnline ? "b" : "");
        EXPECT_EQ(run->server.RemoteConfig().GetDouble("rate", 1), isOnline ? 1.5 : 1);
        EXPECT_EQ(run->server.RemoteConfig().GetBool("on", false), isOnline);
        EXPECT_EQ(run->server.RemoteConfig().GetLong("abGroup", 3), 3);

        Network::SetSimulated(false);
        Start();
        Pass(3);
        EXPECT_FALSE(run->isSettled);
    }
    EXPECT_EQ(told.size(), 2u);

    Network::SetSimulated(true);
    Pass(2);
    EXPECT_TRUE(run->isSettled);
    // The runs without a network raised neither event; the last one adds both when the network
    // returns, which makes 2 + 2.
    EXPECT_EQ(told.size(), 4u);
}

TEST_F(RemoteSettings, HoldForOneMoreRunAfterTheyWereWithdrawn)
{
    Publish(R"({"CoreSettings": {"links": {"publishingLink": "published"}}})");
    Start();
    Pass(1);
    EXPECT_EQ(Link(), "published");
    Publish("{}");
    // The first start still uses the cached document and stores the empty one for the second.
    for (const char* const link : {"published", "built in"}) {
        Start();
        Pass(1);
        EXPECT_EQ(Link(), link);
    }
}

TEST_F(RemoteSettings, AreKeptOnceTheGameHasTakenThem)
{
    std::string kept;
    const Callback<> look = [&] { kept = CacheFile(); };
    RemoteConfigManager::OnRemoteConfigUpdated += look;
    Publish(R"({"abGroup": "b"})");
    Start();
    Pass(1);
    RemoteConfigManager::OnRemoteConfigUpdated -= look;
    EXPECT_EQ(kept, "none"); // if they had ended the game, the next start would go without them
    EXPECT_EQ(CacheFile(), R"({"abGroup":"b"})");
}

TEST_F(RemoteSettings, AMalformedDocumentChangesNothingAndIsReported)
{
    Publish(R"({"CoreSettings": {"links": {"publishingLink": "published"}}})");
    Start();
    Pass(1);
    // One document is cut off, the other has text where a number belongs. In the second the link
    // alone would be readable, but a document is taken whole or not at all.
    for (const char* document : {R"("{\"links\": {\"publishingLink\": \"half")",
                                 R"({"links": {"publishingLink": "half"}, "analytics": {"countToSend": "many"}})"}) {
        Publish(R"({"CoreSettings": )" + std::string(document) + "}");
        complaints.clear();
        Start();
        EXPECT_EQ(run->settings.GetGameSettings()->analytics.countToSend, 5);
        // The second round may start from a malformed cache and report that too; only what the
        // fetch reports is of interest here.
        complaints.clear();
        Pass(1);
        EXPECT_EQ(Link(), "built in");
        EXPECT_THAT(complaints, ElementsAre(HasSubstr("Could not update Scriptable object: CoreSettings")));
    }
}

TEST_F(RemoteSettings, ChangesWhileTheGameRunsWaitForTheNextStart)
{
    Start();
    Pass(1);
    EXPECT_EQ(CacheFile(), "{}");
    Publish(R"({"abGroup": "b", "CoreSettings": {"links": {"publishingLink": "later"}}})");
    Pass(1);
    // The segment follows the new document at once, while the game settings stay as they were for
    // the whole run.
    EXPECT_EQ(run->server.GetGameSegmentId(), "b");
    EXPECT_EQ(Link(), "built in");
    EXPECT_EQ(run->server.Get<GameSettings>("CoreSettings")->links.publishingLink, "built in");

    Publish("{");
    Pass(1);
    EXPECT_EQ(run->server.GetGameSegmentId(), "b");
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("remote_config.json"), HasSubstr("Failure")));
    Start();
    // No time has passed since the start, so this value comes from the cache.
    EXPECT_EQ(Link(), "later");
}

TEST_F(RemoteSettings, AServiceInTroubleIsAskedLessAndLess)
{
    Publish("{");
    Start();
    Pass(600);
    EXPECT_EQ(Link(), "built in");
    EXPECT_THAT(complaints, testing::Contains(HasSubstr("Fetch was unsuccessful with status: Failure")));
    // The waits between attempts have to grow for this to hold over 600, but not beyond about a
    // minute, as the repaired document must be fetched within 61.
    EXPECT_LT(complaints.size(), 40u);
    EXPECT_FALSE(run->isSettled);
    Publish("{}");
    Pass(61);
    EXPECT_TRUE(run->isSettled);
}

TEST_F(RemoteSettings, WithoutServicesNobodyWaitsForThem)
{
    NoServices none;
    // Start would use the fixture's working services, so the run is made directly.
    run.emplace(none);
    EXPECT_TRUE(run->isSettled);
    Pass(1);
    EXPECT_EQ(Link(), "built in");
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("UnavailableMissing")));
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(RemoteSettings, DocumentsThatAreNotThereAreNone)
{
    Start();
    EXPECT_EQ(run->server.Get<AppUpdateSettings>("ShopSettings"), nullptr);
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("Could not find 'Resources/FirebaseConfigs/ShopSettings")));
    // A document can only be asked for as the type it was stored with; a missing one gives null, a
    // wrong type throws.
    EXPECT_THROW(run->server.Get<AppUpdateSettings>("CoreSettings"), std::bad_any_cast);
}
