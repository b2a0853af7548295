/*
 * Takes interstitials from the request to the moment the game goes on, with the test raising the
 * provider's events itself. Ask counts how often the game is let go on, Start and Finish play the
 * provider's part, and Pass moves the time on for delays, cooldowns and pop-ups. Around this the
 * tests cover the rules that turn a request away, the score of what the player has seen, ads in
 * pairs, the ad at the start of the game and the paid break. Several tests play one game per case,
 * with Begin and End inside the loop.
 */
#include "ads/ui/AdBreakFullScreenPopup.h"
#include "ads/ui/ClearAdPopUp.h"
#include "progress/GameCoreEvents.h"
#include "savedata/SdkBuckets.h"
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Events = AdsProviderEvents;

class Interstitials : public AdsGame {
public:
    Interstitials()
    {
        Listen([](auto& event, auto heard) { event += heard; });
    }
    // The events are static and would go on calling a test that is gone. This runs before the base
    // class ends the game, so nothing raised by End is heard here.
    ~Interstitials() override
    {
        Listen([](auto& event, auto heard) { event -= heard; });
    }

    void Ask(const std::string& location = "Hall")
    {
        ads->ShowInterstitialAd(
            location, [this] { ++answers; }, false);
    }
    // Static, like Finish and Show, so that the cases below can use them in lambdas without
    // captures, which is what a plain function pointer takes.
    static void Start()
    {
        Events::OnInterstitialAdStartedEvent.Raise({});
        Events::OnInterstitialAdShowSucceededEvent.Raise();
    }
    static void Finish() { Events::OnInterstitialAdFinishedEvent.Raise("unit"); }
    // All of one that the player watches.
    static void Show()
    {
        Start();
        Pass(5);
        Finish();
    }

    int answers = 0;
    bool isSilent = false; // the game, for an ad

private:
    // Goes through the same list for adding and for removing, so a listener added here is also
    // taken off.
    void Listen(auto&& change)
    {
        change(AdEvents::AdStartedShow, Callback<>{this, &Interstitials::FallSilent});
        change(AdEvents::AdShown, Callback<const std::string&>{this, &Interstitials::SoundAfterAd});
        change(AdEvents::AdFailedShow, Callback<>{this, &Interstitials::SoundAgain});
    }
    void FallSilent() { isSilent = true; }
    void SoundAfterAd(const std::string&) { isSilent = false; }
    void SoundAgain() { isSilent = false; }
};

// Nothing but a place that may show ads at any time.
std::string FreeHall(const std::string& more = "", const std::string& ofPlace = "")
{
    // ofPlace goes into the entry for Hall, more into "interstitial" after the list of locations;
    // both have to start with a comma.
    return R"({ "placementProviderWaterfall": { "interstitial": ["A"] }, "interstitial": { "startDelay": 0,
        "startDelayFirst": 0, "globalCooldown": 0, "locations": [ { "location": "Hall", "canShow": true)"
        + ofPlace + " } ]" + more + " } }";
}

} // namespace

TEST_F(Interstitials, LetTheGameGoOnOnceWhateverHappens)
{
    const struct {
        const char* what;
        bool isLoaded;
        void (*happens)();
    } cases[] = {
        {"watched", true, [] { Show(); }},
        {"left before it has come", true, &Finish},
        {"can't be shown", true, [] { Events::OnInterstitialAdShowFailedEvent.Raise("no"); }},
        {"none is there", false, [] {}},
        {"never tells its end", true,
         [] {
             // After 3 seconds without an end the player is offered a way out, and closing that
             // pop-up has to stand in for the end that never comes.
             Start();
             Pass(3);
             Find<ClearAdPopUp>()->Close(true);
         }},
        {"begins when the player has given up on it, and never tells its end either", true,
         [] {
             // Here the ad starts after it was given up. It covers the game all the same, so a
             // second pop-up must come for it, and leaving that one must not let the game go on
             // twice.
             Pass(3);
             Find<ClearAdPopUp>()->Close(true);
             Start();
             Pass(3);
             ASSERT_TRUE(Find<ClearAdPopUp>());
             Find<ClearAdPopUp>()->Close(true);
         }},
        {"another provider fails to load meanwhile", true,
         [] {
             // The failure concerns a provider that isn't showing anything, so the ad of A has to
             // run on to its own end.
             Start();
             Events::OnInterstitialAdLoadFailedEvent.Raise(TestProvider("C"), "no", 1, "");
             Pass(2);
             Finish();
         }},
    };
    Begin(FreeHall());
    Pass(1);
    FinishLoading();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // An ad left over from the case before would spoil "none is there".
        a->ads.clear();
        if (each.isLoaded)
            a->Load(AdFormat::INTERSTITIAL);
        answers = 0;
        Ask();
        // With no ad the game goes on at once, within the call; otherwise it waits for the ad.
        EXPECT_EQ(answers, each.isLoaded ? 0 : 1);
        each.happens();
        // Gives a second answer time to arrive, and a closing pop-up time to disappear.
        Pass(1);
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(ads->IsAdShowing());
        EXPECT_FALSE(isSilent);
        EXPECT_FALSE(Find<PopUpBase>());
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Interstitials, CanBeLeftAlsoIfSomebodyElseHasAskedMeanwhile)
{
    Begin(FreeHall());
    Pass(1);
    FinishLoading();
    a->Load(AdFormat::INTERSTITIAL);
    Ask();
    // The second request comes while the first is still waiting for its ad. Both are answered
    // right away, yet the ad counts as showing until the player closes the pop-up.
    Ask();
    EXPECT_EQ(answers, 2);
    Pass(3); // and it never begins
    ASSERT_TRUE(Find<ClearAdPopUp>());
    Find<ClearAdPopUp>()->Close(true);
    EXPECT_FALSE(ads->IsAdShowing()); // or there would be no other one
}

TEST_F(Interstitials, KeepTheirDistance)
{
    // The settings are in milliseconds and Pass takes seconds: 60000 here is 60 there.
    Begin(R"({ "placementProviderWaterfall": { "interstitial": ["A"], "reward": ["A"] },
        "interstitial": { "startDelay": 60000, "startDelayFirst": 90000, "globalCooldown": 40000, "locations": [
            { "location": "Hall", "canShow": true, "cooldown": 100000 }, { "location": "Room", "canShow": true },
            { "location": "Yard" } ] },
        "rewardAds": { "interstitialCoolDown": 30000 } })");
    FinishLoading();
    a->Load(AdFormat::INTERSTITIAL);
    std::string cause;
    // Kept in a variable because the same callback has to be taken off at the end, before cause,
    // to which it refers, goes out of scope.
    const Callback<const std::string&, const std::string&> listener =
        [&cause](const std::string&, const std::string& told) { cause = told; };
    AdEvents::AdDisplayFailedRejectionCauseEvent += listener;

    struct Moment {
        double wait; // since the last one
        const char* place;
        std::string cause; // empty if an ad comes
    };
    // At 70 s the ordinary delay of 60 is over, but not the 90 of a first start. Hall's ad runs
    // from 91 to 96, so Room is refused at 106 and served at 137, past the global 40 s. At 183
    // Hall is still within its own 100 s, and at 203 it is free again. Yard has no canShow and
    // counts as disabled.
    const Moment moments[] = {
        {70, "Hall", "START_DELAY"}, // the first start
        {21, "Hall", ""},
        {10, "Room", "GLOBAL_COOLDOWN"},
        {31, "Room", ""},
        {41, "Hall", "LOCATION_COOLDOWN"},
        {0, "Yard", "LOCATION_DISABLED"},
        {0, "Roof", "LOCATION_NOT_FOUND"},
        {20, "Hall", ""},
    };
    // Makes this the first start, for which startDelayFirst holds.
    BucketUseStats::SetBootCount(1);
    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.place);
        Pass(moment.wait);
        cause.clear();
        Ask(moment.place);
        EXPECT_EQ(cause, moment.cause);
        if (cause.empty())
            Show();
    }
    // Gets past the global 40 s first, so that the reward ad is the one thing left that can refuse
    // Room: 20 s after it is too soon for the 30 s, and 31 s is enough.
    Pass(41);
    AdEvents::RewardAdShown.Raise("Shop");
    Pass(20);
    Ask("Room");
    EXPECT_EQ(cause, "REWARD_AD_COOLDOWN");
    EXPECT_TRUE(ads->CanShowInterstitialAd("Room") == false);
    Pass(11);
    EXPECT_TRUE(ads->CanShowInterstitialAd("Room"));
    AdEvents::AdDisplayFailedRejectionCauseEvent -= listener;
}

TEST_F(Interstitials, CountWhatThePlayerHasSeenLately)
{
    // Each question takes the next threshold: the score of 1 reaches 0.5, misses 1.1 and reaches
    // 1.
    const std::string places = R"("interstitial": { "locations": [
        { "location": "Hall", "canShow": true, "impressionsThreshold": [0.5, 1.1, 1] },
        { "location": "Room", "canShow": true } ] })";
    // "apr" must be taken in small letters too. MOOD is no known metric and has to be left out, or
    // its weight of 9 would outweigh the other two.
    Begin(R"({ "enableMetricAdaptiveAdSystem": true, "placementProviderWaterfall": { "interstitial": ["A"] }, )"
          + places + R"(, "playerAdScore": { "maxAdTimeCompensationMs": 0, "coefficients": [
            { "metric": "apr", "weight": 1, "timeInterval": 120000 }, { "metric": "MOOD", "weight": 9 },
            { "metric": "LARV", "weight": 1, "relativeWeight": 0.8 } ] } })");
    FinishLoading();
    Pass(300);
    EXPECT_TRUE(ads->CanShowInterstitialAd("Hall")); // 0.5 + 0.5
    EXPECT_FALSE(ads->CanShowInterstitialAd("Hall"));
    EXPECT_TRUE(ads->CanShowInterstitialAd("Hall"));
    EXPECT_FALSE(ads->CanShowInterstitialAd("Room")); // where nobody has said how much is too much

    // An ad of a minute within the last two leaves a quarter of the score.
    AdEvents::OnFullscreenAdStartedEvent.Raise("A");
    Pass(60);
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::INTERSTITIAL);
    EXPECT_FALSE(ads->CanShowInterstitialAd("Hall"));
    // Moves the ad out of the 120 s that the metric looks back on, so the score is whole again.
    Pass(130);
    EXPECT_TRUE(ads->CanShowInterstitialAd("Hall"));

    // Others have earned four times as much: 0.5 + 0.8 / 4 / 2.
    AdEvents::OnMediatorRevenuePaidEvent.Raise({.adFormat = AdFormat::INTERSTITIAL, .revenue = 0.04});
    // Revenue from another format must not count, or the 9 would drown the 0.04.
    AdEvents::OnMediatorRevenuePaidEvent.Raise({.adFormat = AdFormat::BANNER, .revenue = 9});
    a->Load(AdFormat::INTERSTITIAL, 0.01);
    Ask();
    EXPECT_EQ(answers, 1);
    // 0.05 is 1.25 times 0.04, so by the same sum 0.5 + 0.8 * 1.25 / 2 = 1, which is just enough.
    a->Load(AdFormat::INTERSTITIAL, 0.05);
    Ask();
    EXPECT_EQ(answers, 1);
    Show();
    EXPECT_EQ(answers, 2);
}

TEST_F(Interstitials, CanComeInPairs)
{
    // A probability of 1 makes the second ad certain. The cooldown shows that the second of a pair
    // isn't held up by the first.
    Begin(FreeHall(R"(, "enableDoubleIntSystem": true)", R"(, "probability": 1, "cooldown": 60000)"));
    Pass(1);
    FinishLoading();
    a->Load(AdFormat::INTERSTITIAL);
    Ask();
    Show();
    // The game must stay stopped between the two and go on once, after the second.
    EXPECT_EQ(answers, 0);
    Pass(0.1);
    Show();
    EXPECT_EQ(answers, 1);
    Pass(1);
    EXPECT_THAT(a->asked, ElementsAre("init", "may not track", "interstitial at Hall", "interstitial at Hall"));

    a->asked.clear();
    // Together with the second above this passes the cooldown of 60.
    Pass(60);
    Ask();
    Start();
    Pass(3);
    Find<ClearAdPopUp>()->Close(true);
    Finish(); // only now, when the game goes on
    Pass(1);
    // A player who has left the first ad is spared the second: there is one request and the
    // clearing of what hung.
    EXPECT_THAT(a->asked, ElementsAre("interstitial at Hall", "clear"));
}

TEST_F(Interstitials, GreetWhoeverStartsTheGameOnceMore)
{
    // Boots 1 and 2 are too early and 4 is out of step, so 3 is the one that greets. 6 would be
    // due again, but there a stage has begun before the ad is ready.
    for (const int boot : {1, 2, 3, 4, 6}) {
        SCOPED_TRACE(boot);
        Begin(R"({ "placementProviderWaterfall": { "interstitial": ["A"] },
            "interstitial": { "locations": [ { "location": "splash_interstitial", "canShow": true } ],
                              "splashSettings": { "startShowingAfterBoots": 2, "showEveryXBoots": 3 } } })");
        BucketUseStats::SetBootCount(boot);
        FinishLoading();
        if (boot == 6)
            GameCoreEvents::GameStageStarted.Raise(1, false); // too late
        a->Load(AdFormat::INTERSTITIAL);
        Events::OnInterstitialAdReadyEvent.Raise(*a);
        // The comparison with a bool asks for exactly one ad at boot 3 and none at the others.
        EXPECT_EQ(std::ranges::count(a->asked, "interstitial at splash_interstitial"), boot == 3);
        Finish();
        End();
    }
}

TEST_F(Interstitials, PayForABreak)
{
    const struct {
        const char* what;
        const char* settings;
        std::int64_t money;
        // About a tenth of the money, rounded down: 1234 gives 120 and a billion gives 100000000.
        // The 20 of a poor player would give 2, but 5 is the least.
        std::int64_t earned;
    } cases[] = {
        {"by itself", "", 1234, 120},
        {"a strip", R"("popupType": "banner")", 1234, 120},
        {"a poor player", "", 20, 5},
        {"a rich one", "", 1000000000, 100000000},
        {"nothing offered", R"("noRewardOffered": true)", 1234, 0},
        {"nothing offered, but a video", R"("noRewardOffered": true, "enableRVOption": true)", 1234, 0},
        {"no such colour", R"("backgroundColorHexCode": "sky", "backgroundTransparency": -3)", 1234, 120},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // substr(1) drops the opening brace of FreeHall, so that its members follow
        // "adsBreakPopup" within one object.
        Begin(R"({ "adsBreakPopup": { )" + std::string(each.settings) + " }, "
              + FreeHall("", R"(, "enableAdBreakPopup": true)").substr(1));
        Pass(1);
        FinishLoading();
        a->Load(AdFormat::INTERSTITIAL);
        bank.OverrideMoney(each.money, "coin");
        Ask();
        EXPECT_THAT(Find<AdBreakPopupBase>()->Owner()->Find("Sum")->Get<Label>()->Text(),
                    testing::HasSubstr(std::to_string(each.earned)));
        // The break stands for more than one second and less than two before the ad takes over.
        Pass(1);
        EXPECT_FALSE(ads->IsAdShowing());
        Pass(1);
        EXPECT_TRUE(ads->IsAdShowing());
        Show();
        // Sets the count back for the next case as well.
        EXPECT_EQ(std::exchange(answers, 0), 1);
        EXPECT_EQ(bank.FetchCurrentMoney("coin") - each.money, each.earned);
        Pass(1);
        EXPECT_FALSE(Find<PopUpBase>());
        End();
    }
}

TEST_F(Interstitials, ComeAtOnceIfTheBreakCantBeShown)
{
    Begin(FreeHall("", R"(, "enableAdBreakPopup": true)"));
    // Has to come after Begin, which puts the working prefab there. The empty one has no pop-up
    // component, so the ad must come without the wait and the game must still go on.
    AddFile("Prefabs/Ads/AdBreakFullScreenPopup", "{}");
    Pass(1);
    FinishLoading();
    a->Load(AdFormat::INTERSTITIAL);
    Ask();
    EXPECT_TRUE(ads->IsAdShowing());
    Show();
    EXPECT_EQ(answers, 1);
}
