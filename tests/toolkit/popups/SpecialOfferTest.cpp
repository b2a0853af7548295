/*
 * Checks when a special offer is found for a place, and what showing and buying it changes. Open
 * tears down the market and its services and builds them again from JSON, with the test's own
 * fields put into the single offer; IsOffered does this and asks the manager for the location
 * "shop". The use counters and the record of earlier showings live in the saved buckets, so they
 * survive a new Open and can be set before it.
 */
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "economy/TilbaMarketManager.h"
#include "engine/ui/Button.h"
#include "kit/AllComponents.h"
#include "platform/Network.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/toolkit/PlayedGame.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/SpecialOfferManager.h"
#include "toolkit/popups/SpecialOfferPopup.h"

#include <gmock/gmock.h>

namespace {

// A market with one offer: a crown, instead of a hat. The publisher's host has no pictures.
class SpecialOffers : public PlayedGame {
protected:
    SpecialOffers()
    {
        ListAllComponents();
        // Names under "invalid" are reserved and never resolve, so a picture named by an offer
        // can't be fetched.
        config.m_core.m_cloudfrontUrl = "content.invalid";
        QXConfig::Use(&config);
    }
    ~SpecialOffers() override
    {
        Close();
        Network::SetSimulated(true);
        QXConfig::Use(nullptr);
    }

    // The market's buckets have to be registered with the save data before the market reads or
    // writes them.
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.backEnds.emplace_back(&TilbaMarketManager::RegisterBuckets);
        return setup;
    }

    // The argument holds one or more JSON fields without a comma at the end, as it is set between
    // a comma and the closing braces.
    void Open(const std::string& offer)
    {
        // One test may open many markets in turn, so the former one goes first, while its services
        // can still be cleared in order.
        Close();
        ui.Initialise();
        core = {.useStats = &stats, .ui = &ui};
        Riredara::Core.Initialise(core);
        Riredara::Analytics.Initialise(analytics);
        market.emplace(*manager,
                       R"({"cacheObjects": {
            "1": {"objectType": "product", "code": "hat", "localizedPrice": "20", "costs": [{"value": 20, "relatedCode": "coin"}],
                  "sideEffects": [{"quantity": 1, "relatedCode": "hat"}]},
            "2": {"objectType": "product", "code": "crown", "localizedPrice": "50", "costs": [{"value": 50, "relatedCode": "coin"}],
                  "sideEffects": [{"quantity": 1, "relatedCode": "crown"}]},
            "3": {"objectType": "product_special_offer", "objectID": "o3", "productCode": "crown", "title": "A crown!",
                  "currentPricingDescriptor": "Now only", "repeatCount": -1, )"
                           + offer + "}}}");
        Riredara::TilbaMarket.Initialise(*market);
        offers.emplace(*market);
    }
    void Close()
    {
        // Both the offers and the service refer to the market, so it must be the last to go.
        offers.reset();
        Riredara::Clear();
        market.reset();
    }

    bool IsOffered(const std::string& offer)
    {
        Open(offer);
        return offers->FindValidSpecialOfferAtLocation("shop") != nullptr;
    }

    QXConfig config;
    CoreUI ui;
    CoreServices core;
    AnalyticsAccess analytics;
    UseStatsManager stats{[] { return ""; }};
    std::optional<TilbaMarketManager> market;
    std::optional<SpecialOfferManager> offers;
};

constexpr const char* Always = R"("triggers": [{"conditionType": "boot_count"}])";

} // namespace

TEST_F(SpecialOffers, AreMadeWhenAllIsRight)
{
    BucketUseStats::SetBootCount(3);
    BucketUseStats::SetSessionCount(7);
    // With 3 boots and 7 sessions, a boot_count of 4 is not reached but a session_count of 7 is.
    // An unknown condition neither helps nor harms: alone it gives no offer, just like an empty
    // list, but next to a met one it is passed over. A known condition that isn't met spoils the
    // offer even beside a met one. Without "locations" the offer fits the shop, and a picture that
    // can't be had holds it back. The time since the last offer is no hindrance if there was none.
    const std::pair<std::string, bool> cases[] = {
        {Always, true},
        {R"("triggers": [])", false},
        {R"("locations": ["home"], )" + std::string(Always), false},
        {R"("locations": ["home", "shop"], )" + std::string(Always), true},
        {R"("imageURL": "crown.png", )" + std::string(Always), false},
        {R"("triggers": [{"conditionType": "boot_count", "value": 4}])", false},
        {R"("triggers": [{"conditionType": "the moon is full"}])", false},
        {R"("triggers": [{"conditionType": "session_count", "value": 7}, {"conditionType": "the moon is full"}])",
         true},
        {R"("triggers": [{"conditionType": "boot_count"}, {"conditionType": "interstitials_watched", "value": 1}])",
         false},
        {R"("triggers": [{"conditionType": "time_since_last_offer", "value": 100000000}])", true},
    };
    for (const auto& [offer, expected] : cases)
        EXPECT_EQ(IsOffered(offer), expected) << offer;
    // The same offer was accepted as the first case above, so only the lost connection can refuse
    // it.
    Network::SetSimulated(false);
    EXPECT_FALSE(IsOffered(Always));
}

TEST_F(SpecialOffers, AreRepeatedAfterAWhile)
{
    BucketUseStats::SetBootCount(3);
    BucketSpecialOffer::SetRepeatShownCount("o3", 1);
    BucketSpecialOffer::SetRepeatCooldownBootsAtLastShown("o3", 3);
    // The offer now has "repeatCount" twice, first -1 and then this one, and the test counts on
    // the later one to win. One showing is on record: 0 repeats refuse another, 1 allows it.
    EXPECT_FALSE(IsOffered(R"("repeatCount": 0, )" + std::string(Always)));
    EXPECT_TRUE(IsOffered(R"("repeatCount": 1, )" + std::string(Always)));
    const std::string afterTwoBoots = R"("cooldownBoots": 2, )" + std::string(Always);
    // It was last shown at boot 3, so at boot 3 none of the 2 boots have passed. At boot 5 there
    // are 5 - 3 = 2, which is enough.
    EXPECT_FALSE(IsOffered(afterTwoBoots));
    BucketUseStats::SetBootCount(5);
    EXPECT_TRUE(IsOffered(afterTwoBoots));
}

TEST_F(SpecialOffers, WaitForNoClockThatWasTurnedBack)
{
    // A day is 86400000 milliseconds and would fit an int, but 365 of them make 31536000000, which
    // needs 64 bits.
    constexpr std::int64_t Day = 24 * 60 * 60 * 1000;
    // Saved times a year ahead look like a clock that was turned back since. Plain subtraction
    // gives minus 365 days, so a wait of one day would last 366.
    const std::int64_t nextYear = Time::EpochMilliseconds() + 365 * Day;
    BucketSpecialOffer::SetRepeatShownCount("o3", 1);
    BucketSpecialOffer::SetRepeatCooldownLastShownTime("o3", nextYear);
    BucketSpecialOffer::SetLastOfferTime(nextYear);
    BucketUseStats::SetInstallTime(nextYear);
    EXPECT_TRUE(IsOffered(R"("cooldownTimer": 86400000, )" + std::string(Always)));
    // Both triggers ask for a day since a moment that still lies ahead, and both must count as
    // met.
    EXPECT_TRUE(IsOffered(R"("triggers": [{"conditionType": "time_since_last_offer", "value": 86400000},
                                          {"conditionType": "time_since_install", "value": 86400000}])"));
}

TEST_F(SpecialOffers, AreBoughtOnTheSpot)
{
    Open(R"("oldProductCode": "hat", )" + std::string(Always));
    EXPECT_TRUE(market->TryToShowSpecialOfferAtLocation("shop", false));
    // The first pop-up is still open, so a second is refused and the count of showings stays at 1.
    EXPECT_FALSE(market->TryToShowSpecialOfferAtLocation("shop", false));
    EXPECT_EQ(BucketSpecialOffer::GetRepeatShownCount("o3", 0), 1);
    EXPECT_EQ(BucketSpecialOffer::LastOfferTime(), Time::EpochMilliseconds());
    Pass(1);

    auto* const popUp = world.FindFirst<SpecialOfferPopup>();
    const auto text = [&](const char* path) { return popUp->Owner()->Find(path)->Get<Label>()->Text(); };
    EXPECT_EQ(text("Card/Title"), "A crown!");
    // The old price is that of the product named by oldProductCode, the hat. The buy label joins
    // the offer's descriptor "Now only" with the crown's price, 50.
    EXPECT_EQ(text("Card/OldPrice"), "20");
    EXPECT_EQ(text("Card/Buy/Label"), "Now only 50");
    // The player has no coins yet, so the purchase fails and the pop-up stays open for another
    // try.
    popUp->OnCTAPressed();
    Pass(1);
    EXPECT_TRUE(PopUpBase::IsTherePopupActive()); // too expensive
    // Exactly the price is paid in, so the purchase must leave 50 - 50 = 0.
    market->DoCurrencyTransaction("coin", 50, "");
    popUp->OnCTAPressed();
    Pass(1);
    EXPECT_FALSE(PopUpBase::IsTherePopupActive());
    EXPECT_EQ(market->GetBalanceForCurrency("coin"), 0);
    EXPECT_EQ(offers->FindValidSpecialOfferAtLocation("shop"), nullptr); // who has it needs no other
}
