/*
 * Checks how ImpressionDataWrapperBase times loads, names ads and keeps auction results, using a
 * minimal Tracker, and in which states FullScreenAdLifeCycle lets an ad be cleared. The tracker
 * tests share a fixture that resets the clock, then move time by hand with Advance. Advance takes
 * seconds, while load durations are expected in milliseconds.
 */
#include "ads/vocabulary/AdEvents.h"
#include "ads/vocabulary/AdLocations.h"
#include "ads/vocabulary/AdsProviderEvents.h"
#include "ads/vocabulary/FullScreenAdLifeCycle.h"
#include "ads/vocabulary/ImpressionDataWrapperBase.h"
#include "boot/QXConfig.h"
#include "tests/Complaints.h"

#include <gtest/gtest.h>

namespace {

struct PricedAd {
    double revenue = 0;
};

class Tracker : public ImpressionDataWrapperBase<PricedAd> {
public:
    Tracker()
        : ImpressionDataWrapperBase("Shop")
    {
    }
    std::optional<double> GetRevenue() const override
    {
        // Empty without impression data, which keeps "no ad yet" apart from an ad that earned 0.
        return GetImpressionData() ? std::optional(GetImpressionData()->revenue) : std::nullopt;
    }
    std::string GetJsonRepresentation() const override { return IsLoaded() ? R"({"loaded":true})" : "{}"; }
};

class AdTracker : public testing::Test {
protected:
    AdTracker() { Time::Reset(true); }

    Tracker tracker;
};

} // namespace

TEST_F(AdTracker, MeasuresTheLoadWithoutThePauses)
{
    tracker.StartLoad();
    Time::Advance(1);
    tracker.OnApplicationPause(true);
    Time::Advance(2);
    tracker.OnApplicationPause(false);
    // The 1 s before the pause and these 2 s after it count, the 2 s within it don't: 3000 ms.
    Time::Advance(2);
    EXPECT_FALSE(tracker.IsLoaded());
    EXPECT_FALSE(tracker.GetLoadDuration());

    tracker.AdLoaded({0.5});
    tracker.OnApplicationPause(true);
    Time::Advance(9);
    tracker.OnApplicationPause(false);
    // Payment data replaces the 0.5 from loading, and the 9 s pause after the load leaves the
    // duration as it was.
    tracker.AdPaid({0.7});
    EXPECT_EQ(tracker.GetLoadDuration(), 3000);
    EXPECT_EQ(tracker.GetRevenue(), 0.7);
}

TEST_F(AdTracker, CountsFromTheResumeWhenTheLoadBeganInThePause)
{
    tracker.OnApplicationPause(true);
    Time::Advance(5);
    tracker.StartLoad();
    Time::Advance(5);
    // The 5 s since StartLoad all fell in the pause, so just the 1 s after this resume counts.
    tracker.OnApplicationPause(false);
    Time::Advance(1);
    tracker.AdLoaded({});
    EXPECT_EQ(tracker.GetLoadDuration(), 1000);
}

TEST_F(AdTracker, GivesEachAdAndRequestItsOwnName)
{
    Tracker other;
    tracker.StartLoad();
    other.StartLoad();
    tracker.AdLoaded({});
    // 36 characters is the length of a UUID with its hyphens.
    EXPECT_EQ(tracker.GetAdRequestUniqueID().size(), 36u);
    EXPECT_NE(tracker.GetAdRequestUniqueID(), other.GetAdRequestUniqueID());
    EXPECT_NE(tracker.GetAdRequestUniqueID(), tracker.GetAdUniqueID());
}

TEST_F(AdTracker, KeepsItsFirstRecordOfAnAuctionWithoutCompetitors)
{
    EXPECT_EQ(tracker.GetCompetitorImpressionData().allCompetitorsAuctionResultJson, R"({"Shop":{}})");
    tracker.StartLoad();
    tracker.AdLoaded({});
    EXPECT_EQ(tracker.GetCompetitorImpressionData().allCompetitorsAuctionResultJson, R"({"Shop":{}})");
    // Loading left the initial record in place; an explicit result replaces it.
    tracker.SetCompetitorImpressionData({2.5, "Stall", "{}"});
    EXPECT_EQ(tracker.GetCompetitorImpressionData().competitorName, "Stall");
}

TEST(FullScreenAdLifeCycle, ClearsNoAdThatLoadsOrWaits)
{
    struct Cycle : FullScreenAdLifeCycle {
        bool CanClearIn(AdState state)
        {
            // Sets the state directly, so one cycle can take the states in any order.
            SetAdState(state);
            return CanClearAd();
        }
    } cycle;
    using enum FullScreenAdLifeCycle::AdState;
    for (const auto state : {NONE, FAILED_TO_LOAD, SHOWN, FAILED_TO_SHOW, CLOSED})
        EXPECT_TRUE(cycle.CanClearIn(state));
    for (const auto state : {LOADING, LOADED})
        EXPECT_FALSE(cycle.CanClearIn(state));
}
