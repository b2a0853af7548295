/*
 * Checks what the attribution service and the social network are told, and that it isn't told
 * again at the next run of the program. Each turn of a loop builds a fresh service or network and
 * a fresh object on top of it, while the fixture and its saved data stay. Whatever must happen
 * only once therefore has to be remembered in the saved data and not in those objects.
 */
#include "ads/vocabulary/AdEvents.h"
#include "analytics/AppsFlyerProvider.h"
#include "analytics/FacebookManager.h"
#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreEvents.h"
#include "boot/IServerSystem.h"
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

// Start answers inside the call with works, so a test chooses between success and failure before
// the start-up steps run.
struct Service : DesktopAttributionService {
    void Start(Callback<const bool&> answer) override { answer(works); }
    std::string GetDeviceId() const override { return "1234-5"; }
    void SetCustomerUserId(const std::string& id) override { customer = id; }
    void AttributeClickAndOpenStore(const Promotion& promotion) override { clicked += promotion.appId; }
    bool works = false;
    std::string customer, clicked;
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

// Keeps user_update events only, each with its player id value, and drops the rest so that a test
// can compare the whole list.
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
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.attribution = true;
        return setup;
    }
    // The amount is stored before the event is raised, so a listener that reads the bucket finds
    // the new value.
    void Earn(float dollars)
    {
        BucketUseStats::SetAdRevenue(dollars);
        AdEvents::OnMediatorRevenuePaidEvent.Raise({});
    }

    // Event values are in cents and the {0} is filled with five digits: 100 gives
    // fb_ad_revenue_spend_00100_cents. The total revenue event is disabled on purpose, to see what
    // happens to its threshold.
    PublisherSettings settings{R"({ "facebookSettings": { "customEventsAdapter": [
        { "eventName": "fb_ad_revenue_spend_{0}_cents", "enabled": true, "eventValues": [100, 500] },
        { "eventName": "fb_total_revenue_spend_{0}_cents", "enabled": false, "eventValues": [200] } ] } })"};
    Reports reports;
};

} // namespace

TEST_F(Attribution, KnowsThePlayerAndTellsTheDeviceOnce)
{
    struct Run {
        bool works;
        std::vector<std::string> reports;
    };
    // The first run fails to start and reports nothing, and this must not use up the report: the
    // second run works and sends it. The third works as well but stays quiet, as the device has
    // been told of already.
    for (const Run& run : {Run{false, {}}, {true, {"user_update 1234-5"}}, {true, {}}}) {
        Service service;
        service.works = run.works;
        AppsFlyerProvider attribution(service, NewQueue());
        EXPECT_THAT(service.customer, Not(HasSubstr("game_player_id")));
        bool isOnTheWay = true;
        const Callback<bool> hear = [&](bool is) { isOnTheWay = is; };
        // Before the start-up steps have run, a click is refused at once through the callback. The
        // check of clicked below shows that "too early" never reached the service.
        attribution.AttributeCrossPromoClick({.appId = "too early"}, hear);
        EXPECT_FALSE(isOnTheWay);
        RunSteps();
        EXPECT_TRUE(wentOn);
        attribution.AttributeCrossPromoClick({.appId = "a"}, hear);
        EXPECT_TRUE(isOnTheWay);
        EXPECT_EQ(service.clicked, "a");
        Server server;
        // The server is a local of this turn, so the pointer is set just for the event and cleared
        // before the object goes.
        core.mainServer = &server;
        CoreEvents::PlayerCreated.Raise();
        core.mainServer = nullptr;
        EXPECT_THAT(service.customer, HasSubstr(R"("game_player_id")"));
        // Takes the list and leaves it empty, so each run is compared with its own reports only.
        EXPECT_EQ(std::exchange(reports.list, {}), run.reports);
    }
}

TEST_F(Attribution, TellsTheSocialNetworkOfRoundSumsOnce)
{
    for (int run = 0; run < 2; ++run) {
        Network network;
        const FacebookManager facebook(network);
        Pass(0.1);
        // 0.99 dollars is 99 cents, just short of the first threshold. The next amount passes 100,
        // and the event carries the round 100 and not the sum earned; 500 is never reached.
        Earn(0.99f);
        Earn(1.23f);
        Earn(1.5f);
        CoreEvents::OnCombinedRevenuePaidEvent.Raise(2.5f);
        if (run == 0)
            EXPECT_THAT(network.told, ElementsAre("fb_ad_revenue_spend_00100_cents 100"));
        else
            EXPECT_THAT(network.told, IsEmpty());
    }
    // 2.5 dollars is 250 cents, past the threshold of 200. It is recorded as fired even though the
    // event is disabled and the network heard nothing of it.
    EXPECT_EQ(BucketCore::LastFiredTotalRevenueEventThreshold(), 200);
}
