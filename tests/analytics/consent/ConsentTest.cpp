/*
 * Plays whole starts of the program with a fake phone, consent form, server and statistics, and
 * checks who may be tracked and who is told of it. Play() builds a new consent manager on the
 * fixture's saved data, runs the questions and start-up steps, and hands the living manager to the
 * test. The form's answer moves from `says` to `purposes`, and the manager's verdict reaches the
 * server, the statistics, the analytics and Hear(). The store and `purposes` outlive a Play(), so
 * a test that wants a new player has to clear both.
 */
#include "analytics/consent/GDPREvents.h"
#include "analytics/consent/GDPRManager.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreEvents.h"
#include "tests/analytics/StartUpSteps.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <utility>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Phone : DesktopDeviceServices {
    std::string GetCountryBasedOnSimCardOrNetwork() override { return region; }
    void RequestAdvertisingId(Callback<const std::string&, bool> answer) override { answer(advertisingId, true); }
    std::string region, advertisingId;
};

// A player in a country that wants everybody to be asked, by a service that may fail at some point.
struct Player : ConsentForms {
    void RequestInfoUpdate(Answer answer) override
    {
        // There are three ways to fail here: an exception, no answer at all, and an answer that
        // carries a failure.
        if (failsAt == "the call")
            throw std::runtime_error("no such service");
        if (failsAt != "silence")
            answer(FailureAt("the question"));
    }
    bool IsFormAvailable() const override { return true; }
    // Once there is an answer the form isn't due any more, so a test clears `purposes` to have the
    // player asked or fills it to skip the form.
    bool IsConsentRequired() const override { return purposes.empty(); }
    void LoadForm(Answer answer) override { answer(FailureAt("the form")); }
    void ShowForm(Answer dismissed) override
    {
        // The answer is in place before the dismissal is told, so a listener can read it from
        // inside the callback. At the point "the answer" it is stored even though a failure is
        // reported.
        purposes = says;
        dismissed(FailureAt("the answer"));
    }
    std::string GetPurposeConsents() const override { return purposes; }

    std::optional<Failure> FailureAt(std::string_view point) const
    {
        // Only the named point fails: with "the form" in failsAt, LoadForm() answers "no the form"
        // and the other steps succeed.
        return failsAt == point ? std::optional<Failure>({3, "no " + failsAt}) : std::nullopt;
    }
    std::string says, purposes, failsAt;
};

struct Server : IServerSystem {
    std::string GetBackendName() const override { return "records"; }
    void UpdateGDPRConsentRecord(const std::string& consentID, bool agreed, std::int64_t time) override
    {
        // A time that isn't positive is marked "never", which tells a revoked consent apart from a
        // refused one.
        records.push_back(consentID + (agreed ? " yes" : " no") + (time > 0 ? "" : ", never"));
    }
    std::vector<std::string> records;
};

struct Collector : Statistics {
    void Set(const Permissions& permissions) override { held = permissions; }
    Permissions Get() const override { return held; }
    Permissions held;
};

struct Reports : AnalyticsAccess {
    void LogEvent(const AnalyticEvent& event) override
    {
        const JsonTable table = event.GetEventHashTable(false);
        if (table.contains("user_accepted"))
            list.push_back(event.GetEventType() + " " + JsonSerializer::ToText(table.at("user_accepted")).value());
    }
    std::vector<std::string> list;
};

class Consent : public StartUpSteps {
protected:
    Consent()
    {
        Riredara::Analytics.Initialise(reports);
        GDPREvents::GDPRCanTrackEvent += {this, &Consent::Hear};
        CoreConfig::GameSettingsEnabled = true;
        m_servers.push_back(std::make_unique<Server>());
    }
    ~Consent() override
    {
        // The event and the switch are global and outlive the fixture. Without this the event
        // would go on calling a destroyed object.
        GDPREvents::GDPRCanTrackEvent -= {this, &Consent::Hear};
        CoreConfig::GameSettingsEnabled = false;
    }

    // A run of the program, in which the publisher's settings arrive after the first questions.
    void Play(const std::function<void(GDPRManager&)>& look = nullptr)
    {
        // The reference has to be taken before Clear(), after which the settings can't be reached
        // until they are handed back below. The manager therefore starts without knowing the
        // countries.
        FirebaseCoreSettingsManager& ourSettings = *Riredara::GameSettings.Get();
        Riredara::GameSettings.Clear();
        heard.clear();
        const Keep<CoreRequestsHandler> requests = new CoreRequestsHandler;
        const Keep<DeviceSettings> device = new DeviceSettings(phone, *requests);
        GDPRManager consent(player, statistics, *device, NewQueue(), m_servers);
        Riredara::GameSettings.Initialise(ourSettings); // the next step of the start-up
        Pass(0.1);
        RunSteps();
        GameSettingsEvents::GameSettingsUpdated.Raise();
        if (look)
            look(consent);
    }
    void Hear(bool can)
    {
        canTrack = can;
        // Passing verdicts are kept too, so that a short true before the final false is noticed.
        heard.push_back(can);
    }

    // Reading empties the list. The cast holds because the constructor puts a Server, and nothing
    // else, into m_servers.
    std::vector<std::string> Records() { return std::exchange(static_cast<Server&>(*m_servers[0]).records, {}); }

private:
    std::vector<std::unique_ptr<IServerSystem>> m_servers;

protected:
    Reports reports;
    PublisherSettings settings{R"({ "userConsentForms": { "gdpr": { "euCountries": ["DE", "FR"] } } })"};
    Phone phone;
    Player player;
    Collector statistics;
    bool canTrack = false;
    std::vector<bool> heard;
};

} // namespace

TEST_F(Consent, DecidesWhoMayBeTracked)
{
    struct Case {
        const char *region, *advertisingId, *answer;
        bool canTrack;
    };
    constexpr const char* Nobody = "00000000-0000-0000-0000-000000000000";
    // The region is matched without regard to case, "fr" for "FR". A player in "us" is tracked
    // even with "0000", since the country isn't listed. "01" shows that one granted purpose among
    // several is enough.
    for (const Case& one : {Case{"us", Nobody, "0000", true},
                            {"", "", "0000", true},
                            {"fr", "38400000-8cf0", "1111", true},
                            {"de", "38400000-8cf0", "01", true},
                            {"de", "38400000-8cf0", "0000", false},
                            {"de", "38400000-8cf0", "1", false}, // no answer has only one purpose
                            {"de", Nobody, "1111", false},
                            {"de", "", "1111", false}}) {
        SCOPED_TRACE(std::string(one.region) + " " + one.advertisingId + " " + one.answer);
        // Without a wiped store and a new start, the answer of the case before would still be
        // remembered.
        store.DeleteAll();
        store.Flush();
        Start();
        phone.region = one.region;
        phone.advertisingId = one.advertisingId;
        player.says = one.answer;
        player.purposes.clear();
        Play();
        EXPECT_EQ(canTrack, one.canTrack);
        EXPECT_TRUE(one.canTrack || !std::ranges::count(heard, true)); // not even for a moment
    }
}

TEST_F(Consent, IsDecidedAtOnceWhereNobodyHandsOutSettings)
{
    CoreConfig::GameSettingsEnabled = false;
    // Play() would hand the settings back, so the manager is built by hand here, without settings
    // or servers.
    Riredara::GameSettings.Clear();
    const Keep<CoreRequestsHandler> requests = new CoreRequestsHandler;
    const Keep<DeviceSettings> device = new DeviceSettings(phone, *requests);
    const GDPRManager consent(player, statistics, *device, NewQueue(), {});
    Pass(0.1);
    EXPECT_THAT(heard, ElementsAre(true)); // there are no countries to ask in
    EXPECT_TRUE(statistics.held.enabled);
}

TEST_F(Consent, EachAnswerIsToldToServersAndAnalytics)
{
    using Lines = std::vector<std::string>;
    phone.region = "DE";
    phone.advertisingId = "38400000-8cf0";
    // A change of mind adds a single line to the server's records: three lines for the yes, then
    // one "1.0 no".
    const struct {
        const char *what, *answer, *later; // the second one in the settings
        Lines records, reports;
        bool canTrack;
    } Cases[] = {
        {"refused",
         "0000",
         nullptr,
         {"1.0 no", "1.0 no", "device_constent yes"},
         {"google_ump_acceptance False"},
         false},
        {"given", "1111", nullptr, {"1.0 yes", "1.0 yes", "device_constent yes"}, {"google_ump_acceptance True"}, true},
        {"withdrawn later",
         "1111",
         "0000",
         {"1.0 yes", "1.0 yes", "device_constent yes", "1.0 no"},
         {"google_ump_acceptance True", "google_ump_acceptance False"},
         false},
    };
    for (const auto& one : Cases) {
        store.DeleteAll();
        store.Flush();
        Start();
        player.purposes.clear();
        player.says = one.answer;
        Play([&](GDPRManager& consent) {
            if (!one.later)
                return;
            // The new answer must be set before the click, because ShowForm() copies it. The form
            // opens on this request although IsConsentRequired() is false by now.
            player.says = one.later;
            consent.OnAdPreferencesButtonClicked();
            Pass(0.1);
        });
        EXPECT_EQ(Records(), one.records) << one.what;
        EXPECT_EQ(std::exchange(reports.list, {}), one.reports) << one.what;
        EXPECT_EQ(canTrack, one.canTrack) << one.what;
        // The third permission runs against the others: a refusal is expected to give false,
        // false, true, false.
        EXPECT_EQ(statistics.held, (Statistics::Permissions{canTrack, canTrack, !canTrack, canTrack})) << one.what;
    }
}

TEST_F(Consent, IsRememberedAndCanBeRevoked)
{
    phone.region = "DE";
    phone.advertisingId = "38400000-8cf0";
    player.says = "11";
    Play([&](GDPRManager& consent) {
        EXPECT_TRUE(consent.HasGivenConsent());
        EXPECT_THAT(Records(), ElementsAre("1.0 yes", "1.0 yes", "device_constent yes"));
    });
    SaveAndStartAgain();
    Play([&](GDPRManager& consent) {
        // Revoking takes the consent away but leaves the question answered.
        consent.RevokeConsent(GDPRManager::VERSION);
        EXPECT_FALSE(consent.HasGivenConsent());
        EXPECT_TRUE(consent.HasAnsweredGDPR());
        EXPECT_FALSE(canTrack);
        // Drops what the start and the revocation have sent, so the next check sees only what
        // PlayerUpdated sends.
        Records();
        CoreEvents::PlayerUpdated.Raise();
        EXPECT_THAT(Records(), ElementsAre("1.0 no, never", "device_constent yes"));
    });
}

TEST_F(Consent, IsHeardOfAtTheNextStartIfTheGameWasKilledOverIt)
{
    phone.region = "DE";
    phone.advertisingId = "38400000-8cf0";
    for (const char* const answer : {"1111", "0000"}) { // the second one in the settings
        // Filling `purposes` directly gives the form an answer without the manager hearing of a
        // dismissal, as after a kill. The first Play() finds and reports it, the second finds
        // nothing new, so four runs make two reports. In the second round a yes is already
        // remembered, and still no true may slip out.
        player.purposes = answer;
        Play();
        EXPECT_EQ(canTrack, player.purposes == "1111");
        EXPECT_TRUE(canTrack || !std::ranges::count(heard, true)); // not even for a moment
        Play();
    }
    EXPECT_THAT(reports.list, ElementsAre("google_ump_acceptance True", "google_ump_acceptance False"));
}

TEST_F(Consent, IsDecidedAnewWhenTheCountryArrives)
{
    player.says = "0000";
    Play([&](GDPRManager&) {
        EXPECT_TRUE(canTrack);
        phone.region = "DE";
        // The verdict has to change within this call, since no time passes before the check.
        CoreEvents::OnCountryCodeReceived.Raise("DE");
        EXPECT_FALSE(canTrack);
    });
}

TEST_F(Consent, NeverHoldsUpTheStart)
{
    phone.region = "DE";
    phone.advertisingId = "38400000-8cf0";
    player.says = "11";
    // The run in which nothing fails has to come last. The saved data isn't cleared in between, so
    // its answer would count in the failing runs after it.
    for (const char* const point : {"the call", "silence", "the question", "the form", "the answer", ""}) {
        player.failsAt = point;
        player.purposes.clear();
        Play([&](GDPRManager& consent) {
            Pass(10);
            EXPECT_EQ(consent.HasAnsweredGDPR(), player.failsAt.empty());
        });
        EXPECT_TRUE(wentOn) << point;
    }
    // Only the exception is complained of; a failure that comes as an answer, or no answer at all,
    // causes no complaint.
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no such service")));
}
