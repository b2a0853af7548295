/*
 * Runs whole ad flows against fake providers for the formats other than rewarded video: app-open
 * ads at app starts, native ads, and the desktop mediator's test ads. Each test gives the settings
 * as JSON to Begin, drives the ad system, and raises by hand the provider events that a real ad
 * would send. What comes back is read from callback counters, from the provider's own records and
 * from the showing flags.
 */
#include "ads/fakeads/FakeAdsMediator.h"
#include "savedata/SdkBuckets.h"
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

namespace {

using Events = AdsProviderEvents;

class OtherFormats : public AdsGame { };

} // namespace

TEST_F(OtherFormats, AnAppOpenAdComesAtSomeStarts)
{
    // Counts its shows. The pre-increment gives 1 or more, which converts to true, so each request
    // succeeds and the settings alone decide at which boots an ad appears.
    struct : TestProvider {
        using TestProvider::TestProvider;
        bool TryShowOpenAd(const std::string&) override { return ++shown; }
        int shown = 0;
    } provider("A");
    // Each row pairs the settings with the boots, out of 1 to 8, that must show an ad. In the
    // second row boot 1 comes from showOnFirstBoot, 6 is the first boot after 5, and 8 follows 2
    // boots later.
    const struct {
        const char* rules;
        std::vector<int> boots;
    } cases[] = {
        {"{}", {2, 3, 4, 5, 6, 7, 8}},
        {R"({ "showOnFirstBoot": true, "showAfterXBoots": 5, "showEveryXBoots": 2 })", {1, 6, 8}},
        {R"({ "showEveryXBoots": 0 })", {}},
        {R"({ "locations": [ { "location": "foreground_ad", "canShow": true, "probability": -1 } ] })", {}},
        {R"({ "locations": [] })", {}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.rules);
        Begin(R"({ "appOpenAds": )" + std::string(each.rules) + " }");
        AdSystemOpen system;
        system.Initialise({&provider});
        std::vector<int> boots;
        for (int boot = 1; boot <= 8; ++boot) {
            BucketUseStats::SetBootCount(boot);
            const int before = provider.shown;
            int closed = 0;
            // When no ad is shown the count stays as it was, and the loop skips the event and
            // closing checks.
            system.TryShowOpenAd("foreground_ad", {.onClosed = Callback<>([&] { ++closed; })});
            if (provider.shown == before)
                continue;
            boots.push_back(boot);
            EXPECT_TRUE(ads->IsAdShowing());
            Events::OnAppOpenDisplayEvent.Raise();
            Events::OnAppOpenClosedEvent.Raise();
            EXPECT_EQ(closed, 1);
            EXPECT_FALSE(ads->IsAdShowing());
        }
        EXPECT_EQ(boots, each.boots);
        End();
    }
}

TEST_F(OtherFormats, ANativeAdIsLoadedAgainAfterAFailure)
{
    Begin(R"({ "placementProviderWaterfall": { "native": ["A"] } })");
    FinishLoading();
    int answers = 0;
    SceneObject* const view = SceneObject::Create("View");
    ads->ShowNativeAd("Home", *view, [&] { ++answers; });
    Events::OnNativeAdLoadFailedEvent.Raise("no");
    // The second failure must not answer again: answers stays 1 until the next ShowNativeAd.
    Events::OnNativeAdLoadFailedEvent.Raise("no");
    EXPECT_EQ(answers, 1);
    ads->ShowNativeAd("Home", *view, [&] { ++answers; });
    Events::OnNativeAdFinishedEvent.Raise("unit");
    EXPECT_EQ(answers, 2);
    Pass(3.1);
    EXPECT_EQ(std::ranges::count(a->asked, "load native"), 1);
}

TEST_F(OtherFormats, TestAdsCanBeTriedByHandUnlessTheyAreSwitchedOff)
{
    for (const bool isOn : {true, false}) {
        Begin("{}");
        AddFile("Prefabs/Ads/NativeView", R"({ "components": [ { "type": "Image" }, { "type": "Button" },
            { "type": "FakeNativeAdView", "m_nativeAd": "." } ] })");
        AddFile("FakeAds/FakeAdsMediationSettings",
                isOn ? "{}" : R"({ "fakeNativeActive": false, "fakeInterstitialActive": false })");
        FakeAdsMediator mediator;
        SceneObject* const view = AdSystemNative::NativeView()->Instantiate();
        FakeAdsMediator::Agent()->LoadNative();
        FakeAdsMediator::Agent()->LoadInterstitial();
        Pass(1);
        EXPECT_EQ(mediator.IsReady(MediationService::Format::Interstitial, "tried interstitial"), isOn);
        mediator.ShowNative(*view->Get<FakeNativeAdView>());
        EXPECT_EQ(mediator.IsShowingNative(), isOn);
        mediator.DestroyNative();
        EXPECT_FALSE(mediator.IsShowingNative());
        End();
    }
    // The mediator lives inside the loop body, so the last one is destroyed by now and Agent()
    // must give null.
    EXPECT_FALSE(FakeAdsMediator::Agent());
}
