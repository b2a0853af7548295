/*
 * Drives the attribution code against fake services that write down what they are told as short
 * strings, and compares those lists. The fixture prepares settings, saved data and statistics; a
 * test then raises the global ad, revenue and input events, and the object under test turns them
 * into messages. Some tests loop over runs that share the same saved data, so the order of the
 * runs counts: a later run may have to stay silent because an earlier one has already spoken.
 */
#include "ads/vocabulary/AdEvents.h"
#include "ads/vocabulary/AdsProviderEvents.h"
#include "analytics/attribution/AppsFlyerProvider.h"
#include "analytics/attribution/FacebookManager.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreEvents.h"
#include "boot/IServerSystem.h"
#include "engine/input/Input.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/analytics/StartUpSteps.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

#include <utility>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

struct Service : DesktopAttributionService {
    void Start(Callback<const bool&> answer) override
    {
        // When `works` is false no answer comes at all, so the caller has to cope with silence
        // rather than with a false.
        if (works)
            answer(true);
    }
    void SendEvent(const std::string& name, const Parameters& parameters) override
    {
        // Only the value of the first parameter is kept, so level 3 is noted as "af_level_achieved
        // 3".
        told.push_back(name + (parameters.empty() ? "" : " " + parameters.begin()->second));
    }
    void LogAdRevenue(const AdRevenue& revenue) override
    {
        told.push_back(revenue.mediationNetwork + " " + revenue.parameters.at("ad_unit"));
    }
    std::string GetDeviceId() const override { return "1234-5"; }
    void SetCustomerUserId(const std::string& id) override { customer = id; }
    void AttributeClickAndOpenStore(const Promotion& promotion) override { clicked += promotion.appId; }
    bool works = false;
    std::string customer, clicked;
    std::vector<std::string> told;
};

struct Network : DesktopSocialNetwork {
    void Initialise(Callback<const bool&> answer) override { answer(true); }
    void LogAppEvent(const std::string& name, int valueToSum, const std::map<std::string, std::string>&) override
    {
        told.push_back(name + " " + std::to_string(valueToSum));
    }
    std::vector<std::string> told;
};

struct Server : IServerSystem {
    std::string GetBackendName() const override { return "players"; }
    bool HasPlayer() const override { return true; }
    std::string GetPlayerID() const override { return "p1"; }
};

struct Reports : AnalyticsAccess {
    void LogEvent(const AnalyticEvent& event) override
    {
        const JsonTable table = event.GetEventHashTable(false);
        if (event.GetEventType() == "user_update")
            list.push_back("user_update " + *table.at("player_id_value").As<std::string>());
    }
    std::vector<std::string> list;
};

class Attribution : public StartUpSteps {
protected:
    Attribution()
    {
        QXConfig::Ads().m_enabled = true;
        Riredara::Analytics.Initialise(reports);
        core.useStats = &m_useStats;
    }
    void SetUp() override
    {
        StartUpSteps::SetUp();
        // An installation that is zero hours old keeps the tests inside the limit of
        // systemDisableAfterHours; a test that wants to leave it sets an older time.
        BucketUseStats::SetInstallTime(Time::EpochMilliseconds());
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.attribution = true;
        return setup;
    }
    void Earn(float dollars)
    {
        // The amount is the new running total, not an addition. The event is raised without a
        // revenue of its own, so the total must be stored before its listeners look for it.
        BucketUseStats::SetAdRevenue(dollars);
        AdEvents::OnMediatorRevenuePaidEvent.Raise({});
    }

    // A {0} is filled with one of the eventValues, so 500 makes af_revenue_over_500c. An entry
    // without values goes out under its plain name.
    PublisherSettings settings{
        R"({ "appsFlyer": { "sendRevenueData": true, "systemDisableAfterHours": 48, "customEvents": [
        { "eventName": "af_{0}c_ads", "enabled": true, "eventValues": [10] },
        { "eventName": "af_{0}_INT_Watched", "enabled": true, "eventValues": [1, 5, 10] },
        { "eventName": "af_ad_view", "enabled": true },
        { "eventName": "af_ad_click", "enabled": true },
        { "eventName": "af_level_achieved", "enabled": true },
        { "eventName": "af_level{0}_completed", "enabled": true, "eventValues": [4] },
        { "eventName": "af_{0}mins_gameplay", "enabled": true, "eventValues": [1] },
        { "eventName": "af_revenue_over_{0}c", "enabled": true, "eventValues": [100, 500] },
        { "eventName": "af_ad_revenue_over_{0}c", "enabled": true, "eventValues": [50] } ] },
                                   "facebookSettings": { "customEventsAdapter": [
        { "eventName": "fb_ad_revenue_spend_{0}_cents", "enabled": true, "eventValues": [100, 500] },
        { "eventName": "fb_total_revenue_spend_{0}_cents", "enabled": false, "eventValues": [200] } ] } })"};
    Reports reports;

private:
    UseStatsManager m_useStats{[] { return ""; }};
};

} // namespace

TEST_F(Attribution, KnowsThePlayerAndTellsTheDeviceOnce)
{
    struct Run {
        bool works;
        std::vector<std::string> reports;
    };
    // The three runs share their saved data. The first service never answers, so nothing is
    // reported; the second one's device id is reported; the third works as well but has nothing
    // left to tell.
    for (const Run& run : {Run{false, {}}, {true, {"user_update 1234-5"}}, {true, {}}}) {
        Service service;
        service.works = run.works;
        AppsFlyerProvider attribution(service, NewQueue());
        EXPECT_THAT(service.customer, Not(HasSubstr("game_player_id")));
        // The terms are still open in the first run only, because the next line stores the
        // acceptance for the later ones too.
        EXPECT_EQ(service.customer.find("vendorID") == std::string::npos, !BucketCore::TermsOfUseAccepted());
        BucketCore::SetTermsOfUseAccepted(true); // a step that comes before
        bool isOnTheWay = true;
        const AttributionAccess::ClickAnswer hear = [&](bool is, const std::string&) { isOnTheWay = is; };
        // Before the start-up steps have run, a click is answered with false at once and doesn't
        // reach the service: `clicked` is appended to, yet holds just "a" later.
        attribution.AttributeCrossPromoClick({.appId = "too early"}, hear);
        EXPECT_FALSE(isOnTheWay);
        RunSteps();
        EXPECT_TRUE(wentOn);
        EXPECT_THAT(service.customer, HasSubstr("vendorID"));
        attribution.AttributeCrossPromoClick({.appId = "a"}, hear);
        EXPECT_TRUE(isOnTheWay);
        EXPECT_EQ(service.clicked, "a");
        Server server;
        core.mainServer = &server;
        CoreEvents::PlayerCreated.Raise();
        // The server lives for one turn of the loop, so the pointer to it is taken back before it
        // dies.
        core.mainServer = nullptr;
        EXPECT_THAT(service.customer, HasSubstr(R"("game_player_id")"));
        EXPECT_EQ(std::exchange(reports.list, {}), run.reports);
    }
}

TEST_F(Attribution, TellsWhatThePublisherWantsToKnow)
{
    Service service;
    AppsFlyerEventsManager events(service);
    const auto told = [&] { return std::exchange(service.told, {}); };
    const auto earn = [](double dollars, AdFormat format) {
        AdEvents::OnMediatorRevenuePaidEvent.Raise(
            {.adFormat = format, .revenue = dollars, .mediatorName = "CrossPromo"});
    };
    // 25 cents fill two steps of 10 and leave 5 over, and the next 5 cents complete a third step.
    // The banner's 50 cents bring no af_10c_ads.
    earn(0.25, AdFormat::INTERSTITIAL);
    EXPECT_THAT(told(), ElementsAre("af_10c_ads", "af_10c_ads", "CUSTOM interstitial"));
    earn(0.05, AdFormat::REWARD);
    EXPECT_THAT(told(), ElementsAre("af_10c_ads", "CUSTOM reward"));
    earn(0.50, AdFormat::BANNER);
    EXPECT_THAT(told(), ElementsAre("af_ad_revenue_over_50c", "CUSTOM banner"));

    // A count speaks if it is among the eventValues, and then once: 1 and 5 do, 2 isn't listed,
    // and the second 5 is a repetition.
    for (const int watched : {1, 2, 5, 5}) {
        BucketUseStats::SetInterstitialsWatched(watched);
        AdEvents::InterstitialAdShown.Raise("Home");
    }
    AdsProviderEvents::OnInterstitialAdStartedEvent.Raise({}); // it may fail yet
    AdsProviderEvents::OnRewardedVideoAdClickedEvent.Raise("Home");
    AdsProviderEvents::OnInterstitialAdShowSucceededEvent.Raise();
    // The level achieved goes out as passed, but the completed level is one higher: 3 gives
    // af_level4_completed.
    events.SendLevelAchievedEvent(3, 0.5f);
    EXPECT_THAT(told(),
                ElementsAre("af_1_INT_Watched", "af_5_INT_Watched", "af_ad_click reward", "af_ad_view interstitial",
                            "af_level_achieved 3", "af_level4_completed"));

    // Minutes count only while the player does something.
    Pass(61);
    EXPECT_THAT(told(), IsEmpty());
    // Seven touches with 10 seconds after each make 70 seconds of play, enough for one full
    // minute.
    for (int touches = 0; touches < 7; ++touches) {
        Input::Report({0, TouchPhase::Began, {}});
        Input::Report({0, TouchPhase::Ended, {}});
        Pass(10);
    }
    EXPECT_THAT(told(), ElementsAre("af_1mins_gameplay"));

    // At 47 hours a click is still told, at exactly 48 it isn't. The comparison yields 1 or 0, the
    // number of messages expected.
    for (const int hoursAgo : {47, 48}) {
        BucketUseStats::SetInstallTime(Time::EpochMilliseconds() - hoursAgo * 3'600'000LL);
        AdsProviderEvents::OnRewardedVideoAdClickedEvent.Raise("Home");
        EXPECT_EQ(told().size(), hoursAgo < 48);
    }
}

TEST_F(Attribution, TellsRoundSumsOnceForEachInstall)
{
    // The expected list also picks the revenue: one entry means 5 dollars, otherwise it is 1.20.
    // The second run thus repeats the sums of the first and must stay silent. A sum equal to its
    // threshold counts, as 5.0 and 0.5 show.
    for (const std::vector<std::string>& told :
         {std::vector<std::string>{"af_revenue_over_100c", "af_ad_revenue_over_50c"}, {}, {"af_revenue_over_500c"}}) {
        Service service;
        const AppsFlyerEventsManager events(service);
        CoreEvents::OnCombinedRevenuePaidEvent.Raise(told.size() == 1 ? 5.0f : 1.2f);
        BucketUseStats::SetAdRevenue(0.5f);
        AdEvents::OnMediatorRevenuePaidEvent.Raise({.adFormat = AdFormat::BANNER});
        std::erase(service.told, "MAX banner");
        EXPECT_EQ(service.told, told);
        Start(); // after the program was killed
    }
}

TEST_F(Attribution, TellsTheSocialNetworkOfRoundSumsOnce)
{
    for (int run = 0; run < 2; ++run) {
        Network network;
        FacebookManager facebook(network);
        Pass(0.1);
        // The totals are 99, 123 and 150 cents. The threshold of 100 is told at 123 and not again
        // at 150, nor in the second run with the same totals. The name carries it padded to five
        // digits.
        Earn(0.99f);
        Earn(1.23f);
        Earn(1.5f);
        CoreEvents::OnCombinedRevenuePaidEvent.Raise(2.5f);
        if (run == 0)
            EXPECT_THAT(network.told, ElementsAre("fb_ad_revenue_spend_00100_cents 100"));
        else
            EXPECT_THAT(network.told, IsEmpty());
        network.told.clear();
        // A name that isn't in the settings is sent as it is; a listed one must be enabled and its
        // number must be among the eventValues.
        facebook.SendFacebookEvent("fb_invited", 3);
        facebook.SendFacebookEvent("fb_total_revenue_spend_{0}_cents", 200); // turned off
        facebook.SendFacebookEvent("fb_ad_revenue_spend_{0}_cents", 7); // no sum of theirs
        EXPECT_THAT(network.told, ElementsAre("fb_invited 3"));
    }
    // The 250 cents passed the threshold of 200, which is remembered although its event is turned
    // off.
    EXPECT_EQ(BucketCore::LastFiredTotalRevenueEventThreshold(), 200);
}
