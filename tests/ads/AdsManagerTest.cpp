/*
 * Checks which providers the ads manager starts from its waterfall settings, what it tells them
 * about consent, and what it reports to analytics when a session changes.
 */
#include "analytics/consent/GDPREvents.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "boot/CoreEvents.h"
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class AdsManagerTest : public AdsGame { };

} // namespace

TEST_F(AdsManagerTest, StartsOnlyTheProvidersThatTheSettingsName)
{
    // There is no provider C, and B is named three times; B alone must be started, and once.
    Begin(R"({ "placementProviderWaterfall": { "interstitial": ["C", "B"], "reward": ["B", "B"] } })");
    // Consent is known before loading ends, so B must hear of it after its init, not before.
    GDPREvents::GDPRCanTrackEvent.Raise(true);
    EXPECT_THAT(b->asked, IsEmpty());
    FinishLoading();
    // A second end of loading must not start B again.
    FinishLoading();
    EXPECT_THAT(ads->GetProvidersInProject(), ElementsAre(b));
    EXPECT_THAT(a->asked, IsEmpty());
    EXPECT_THAT(b->asked, ElementsAre("init", "may track"));
    GDPREvents::GDPRCanTrackEvent.Raise(false);
    EXPECT_EQ(b->asked.back(), "may not track");
    EXPECT_EQ(ads->GetWaterfallStatus(), R"({"B":{}})");
}

TEST_F(AdsManagerTest, TellsWhoIsInUseWithEachSession)
{
    // These hooks are static and outlive the test, so they are put back at its end.
    GameFacts::Source = [] { return GameFacts{.analyticsEnabled = true}; };
    BaseSchema::IsValidEvent = [](auto&&...) { return true; };
    Begin(R"({ "placementProviderWaterfall": { "reward": ["B"] } })");
    FinishLoading();
    CoreEvents::OnSessionChanged.Raise();
    ASSERT_EQ(analytics.schemas.size(), 2u);
    EXPECT_EQ(analytics.schemas[0].GetDictValue(Wire.VeryLongString), R"({"A":0,"B":1})");
    BaseSchema::IsValidEvent = nullptr;
    GameFacts::Source = nullptr;
}
