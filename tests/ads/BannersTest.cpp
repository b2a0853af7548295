/*
 * Follows one banner through the ads manager: switched on, hidden, retried after failures, and
 * giving way to full-screen ads or to a better offer. StartWith brings the game to the point where
 * A has just been asked for a banner, and TakeAsked then gives the requests made since it was last
 * called.
 */
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Events = AdsProviderEvents;

class Banners : public AdsGame {
public:
    // Takes the JSON list of provider names for the banner waterfall.
    void StartWith(const std::string& providers)
    {
        Begin(R"({ "placementProviderWaterfall": { "banner": )" + providers + " } }");
        a->bannerHeight = 100;
        a->Load(AdFormat::BANNER, 0.02);
        ads->SetBannerAdsEnabled(true); // before anybody knows who has any
        FinishLoading();
        // Takes off the init and the word on tracking, so that the first thing a test sees is
        // "load banner".
        a->asked.erase(a->asked.begin(), a->asked.begin() + 2); // its start
    }
    std::vector<std::string> TakeAsked() { return std::exchange(a->asked, {}); }
};

} // namespace

TEST_F(Banners, StayWhileTheGameWantsThem)
{
    StartWith(R"(["A"])");
    EXPECT_TRUE(ads->GetBannerAdsEnabled());
    EXPECT_EQ(ads->GetBannersHeight(), 100);
    EXPECT_THAT(TakeAsked(), ElementsAre("load banner"));
    Events::OnBannerAdLoadedEvent.Raise();

    // Hiding is not switching off: the height drops to 0, but the banner is kept and only shown
    // again. Switching off below destroys it.
    ads->SetBannerAdsVisible(false);
    EXPECT_EQ(ads->GetBannersHeight(), 0);
    ads->SetBannerAdsVisible(true);
    EXPECT_THAT(TakeAsked(), ElementsAre("hide banners", "show banners"));
    ads->SetBannerAdsEnabled(false);
    EXPECT_THAT(TakeAsked(), ElementsAre("destroy banner"));
    EXPECT_FALSE(ads->GetBannerAdsEnabled());
}

TEST_F(Banners, AreTriedAgainAfterLongerAndLongerWaits)
{
    StartWith(R"(["A"])");
    TakeAsked();
    // The wait doubles with each failure. Each is checked 0.1 s before and 0.1 s after its end, so
    // a retry that is early or late is noticed.
    for (const int seconds : {10, 20, 40}) {
        Events::OnBannerAdLoadFailedEvent.Raise("no", 1, "");
        Pass(seconds - 0.1);
        EXPECT_THAT(TakeAsked(), IsEmpty()) << seconds;
        Pass(0.2);
        EXPECT_THAT(TakeAsked(), ElementsAre("load banner")) << seconds;
    }
}

TEST_F(Banners, GiveWayToTheAdsOfOthers)
{
    StartWith(R"(["A", "B"])");
    Events::OnBannerAdLoadedEvent.Raise();
    TakeAsked();
    // The banner is A's own, so an ad from A leaves it alone, while one from B hides it.
    AdEvents::OnFullscreenAdStartedEvent.Raise("A");
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    EXPECT_THAT(TakeAsked(), IsEmpty());
    AdEvents::OnFullscreenAdStartedEvent.Raise("B");
    EXPECT_THAT(TakeAsked(), ElementsAre("hide banners"));
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    Pass(10.1);
    EXPECT_THAT(TakeAsked(), ElementsAre("load banner"));

    // 0.03 beats the 0.02 of A, so at the next look, within about 10 seconds, A's banner is hidden
    // and B is asked for one.
    b->Load(AdFormat::BANNER, 0.03);
    Events::OnBannerAdLoadedEvent.Raise();
    Pass(10.1);
    EXPECT_THAT(TakeAsked(), ElementsAre("hide banners"));
    EXPECT_THAT(b->asked, testing::Contains("load banner"));
}

TEST_F(Banners, HaveNoPlaceInTheGame)
{
    StartWith(R"(["A"])");
    Events::OnBannerAdScreenPresentedEvent.Raise();
    Events::OnBannerAdClickedEvent.Raise();
    ASSERT_EQ(analytics.events.size(), 2u);
    // A banner belongs to no location, so the key has to be absent rather than empty.
    for (const AnalyticEvent& event : analytics.events)
        EXPECT_FALSE(event.GetEventHashTable(true).contains("ad_placement")) << event.GetEventType();
}
