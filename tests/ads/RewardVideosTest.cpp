/*
 * Follows rewarded videos from the request to the answer, which must come exactly once however the
 * ad behaves. A test asks through Ask, then plays the provider by raising its events and lets time
 * go by with Pass. Answers gather in results in the order they arrive, and the fixture also tracks
 * whether the game is left silent. When no ad is loaded yet, a request can wait for one, and many
 * cases turn on what happens before, during and after that wait.
 */
#include "ads/ui/ClearAdPopUp.h"
#include "ads/ui/RewardAdBlocker.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"
#include "boot/CoreEvents.h"
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Events = AdsProviderEvents;

class RewardVideos : public AdsGame {
public:
    // isSilent follows the ad events: a start sets it, and a failed or a completed show clears it.
    // A test that ends with it still set has found a start without a matching end.
    RewardVideos()
    {
        AdEvents::AdStartedShow += {this, &RewardVideos::BeSilent};
        AdEvents::AdFailedShow += {this, &RewardVideos::BeHeard};
        AdEvents::AdShown += {this, &RewardVideos::HearAd};
    }
    // The handlers hold this, so they must be removed before the fixture goes; the events are
    // static and would otherwise call into a dead object.
    ~RewardVideos() override
    {
        AdEvents::AdStartedShow -= {this, &RewardVideos::BeSilent};
        AdEvents::AdFailedShow -= {this, &RewardVideos::BeHeard};
        AdEvents::AdShown -= {this, &RewardVideos::HearAd};
    }

    void Ask()
    {
        ads->ShowRewardAd("Shop", [this](VideoResult result) { results.push_back(result); });
    }
    // What a provider tells of a video that begins.
    static void Start() { Events::OnRewardedVideoAdStartedEvent.Raise({}); }
    // The code decides the answer: in the table below 520 gives FailedNoInternet, while -1 gives
    // plain Failed.
    static void FailToShow(int code) { Events::OnRewardedVideoAdShowFailedEvent.Raise(code, "no"); }
    // The ad is put into the provider before the event is raised, so that a waiting request which
    // reacts to the event finds it there.
    void Load()
    {
        a->Load(AdFormat::REWARD);
        Events::OnRewardedVideoAdLoadedEvent.Raise(*a);
    }

    std::vector<VideoResult> results;
    bool isSilent = false;

private:
    void BeSilent() { isSilent = true; }
    void BeHeard() { isSilent = false; }
    void HearAd(const std::string&) { isSilent = false; }
};

constexpr const char* OnlyA = R"({ "placementProviderWaterfall": { "reward": ["A"] } })";

} // namespace

// Callers go on with the game only when they hear: a lost answer is a stuck game, a second one a reward too many.
TEST_F(RewardVideos, AreAnsweredOnceWhateverHappens)
{
    // In each row isLoaded says whether provider A has an ad at the moment of asking, happens
    // plays the provider and the player, and result is the single answer expected. All rows run in
    // one game, so a row must not leave an ad or a pop-up behind for the next.
    const struct {
        const char* what;
        bool isLoaded;
        void (*happens)(RewardVideos&);
        VideoResult result;
    } cases[] = {
        {"watched", true,
         [](RewardVideos&) {
             Start();
             Pass(5);
             Events::OnRewardedVideoAdRewardedEvent.Raise();
         },
         VideoResult::Finished},
        {"left", true,
         [](RewardVideos&) {
             Start();
             Pass(1);
             Events::OnRewardedVideoAdSkippedEvent.Raise();
         },
         VideoResult::Skipped},
        {"could not be shown", true, [](RewardVideos&) { FailToShow(-1); }, VideoResult::Failed},
        {"no network", true, [](RewardVideos&) { FailToShow(520); }, VideoResult::FailedNoInternet},
        {"never tells its end", true,
         [](RewardVideos&) {
             // No closing event arrives here. Closing the pop-up by hand gives the answer in its
             // place, and it counts as Finished.
             Start();
             Pass(3);
             Find<ClearAdPopUp>()->Close(true);
         },
         VideoResult::Finished},
        {"tells it while the player closes what is left", true,
         [](RewardVideos&) {
             Start();
             Pass(3);
             Find<ClearAdPopUp>()->Close(true);
             // This event comes after the pop-up has already answered, so it must not add a
             // Skipped.
             Events::OnRewardedVideoAdSkippedEvent.Raise();
         },
         VideoResult::Finished},
        {"none ever comes", false, [](RewardVideos&) { Pass(4.1); }, VideoResult::Failed},
        {"one comes after a second", false,
         [](RewardVideos& self) {
             Pass(1);
             self.Load();
             Start();
             Pass(5);
             Events::OnRewardedVideoAdRewardedEvent.Raise();
         },
         VideoResult::Finished},
        {"that one hangs, too", false,
         [](RewardVideos& self) {
             Pass(1);
             self.Load();
             Start();
             Pass(3);
             Find<ClearAdPopUp>()->Close(true);
         },
         VideoResult::Finished},
        {"that one begins only when the time is over", false,
         [](RewardVideos& self) {
             Pass(1);
             self.Load();
             // The video starts 6 seconds after the request, 1 before the load and 5 after it. The
             // request must still be open then, so that the reward event is what answers it.
             Pass(5);
             Start();
             Pass(5);
             Events::OnRewardedVideoAdRewardedEvent.Raise();
         },
         VideoResult::Finished},
        {"that one never begins", false,
         [](RewardVideos& self) {
             Pass(1);
             self.Load();
             // Looks for a pop-up 70 times, 0.1 seconds apart, which covers 7 seconds after the
             // load. A failed ASSERT leaves only this lambda, and the checks after happens still
             // run.
             for (int i = 0; i < 70; ++i, Pass(0.1))
                 ASSERT_TRUE(Find<PopUpBase>()) << i; // nobody can play on meanwhile
             CoreEvents::SystemBackPressed.Raise();
         },
         VideoResult::Finished},
        {"that one doesn't tell when it begins", false,
         [](RewardVideos& self) {
             Pass(1);
             self.Load();
             Pass(5);
             Events::OnRewardedVideoAdRewardedEvent.Raise();
         },
         VideoResult::Finished},
        {"one comes when the time is over", false,
         [](RewardVideos& self) {
             Pass(3.5);
             self.Load();
             Start();
             Events::OnRewardedVideoAdRewardedEvent.Raise();
         },
         VideoResult::Finished},
        {"it can't be shown then", false,
         [](RewardVideos& self) {
             Pass(3.5);
             // The provider says it has loaded, but its ad is already gone, so there is nothing to
             // show and the request ends as Failed.
             self.a->ads.clear();
             Events::OnRewardedVideoAdLoadedEvent.Raise(*self.a);
         },
         VideoResult::Failed},
    };
    Begin(OnlyA);
    FinishLoading();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        a->ads.clear();
        if (each.isLoaded)
            a->Load(AdFormat::REWARD);
        results.clear();
        Ask();
        // No row may be answered inside the request itself; the answer has to come from happens or
        // from the time that passes after it.
        EXPECT_THAT(results, IsEmpty());
        each.happens(*this);
        // Ten more seconds let late timers run out, so a second answer would turn up in results
        // and fail the exact match below.
        Pass(10);
        EXPECT_THAT(results, ElementsAre(each.result));
        EXPECT_FALSE(ads->IsAdShowing());
        EXPECT_FALSE(isSilent);
        EXPECT_FALSE(Find<PopUpBase>());
    }
    EXPECT_THAT(complaints, IsEmpty());
}

// With the blocker disabled there is no wait: both requests, one before loading has finished and
// one after, have failed by the time of the check, with no time passed by the test in between.
TEST_F(RewardVideos, AreAnsweredAtOnceWhereNobodyWaits)
{
    Begin(R"({ "rewardAds": { "rewardAdBlockerSettings": { "enabled": false } } })");
    Ask();
    FinishLoading();
    Ask();
    EXPECT_THAT(results, ElementsAre(VideoResult::Failed, VideoResult::Failed));
}

// The answer arrives while the provider is still inside its show call, and the answer itself asks
// for the next video. The state of the first ad must therefore be finished before its callback
// runs.
TEST_F(RewardVideos, CanAskForTheNextOneInTheAnswer)
{
    Begin(OnlyA);
    FinishLoading();
    a->Load(AdFormat::REWARD);
    a->onShow = Callback<>([] { // an ad that ends inside the call that shows it
        Start();
        Events::OnRewardedVideoAdRewardedEvent.Raise();
    });
    ads->ShowRewardAd("Shop", [this](VideoResult result) {
        results.push_back(result);
        // TestProvider keeps its ad after showing it, so the nested request shows it again. With
        // onShow still set, that one would end at once too, and no ad would be left showing for
        // the check below.
        a->onShow = {};
        Ask();
    });
    EXPECT_TRUE(ads->IsAdShowing());
    Events::OnRewardedVideoAdSkippedEvent.Raise();
    EXPECT_THAT(results, ElementsAre(VideoResult::Finished, VideoResult::Skipped));

    // The first request shows an ad and stays open. The second finds it in the way and is answered
    // Skipped at once, which is the third result.
    Ask();
    Ask();
    EXPECT_THAT(results, ElementsAre(VideoResult::Finished, VideoResult::Skipped, VideoResult::Skipped));
}

// A request made while another is under way is answered Skipped and doesn't replace it, hence
// Skipped before Finished. Three loads arrive, yet the provider may be asked to show only once.
TEST_F(RewardVideos, BeginOneAtATime)
{
    Begin(OnlyA);
    FinishLoading();
    Ask();
    Pass(1);
    Load(); // it is asked to show itself
    Pass(1);
    Ask();
    Load(); // another one
    Pass(1.5); // the time is over
    Load();
    EXPECT_THAT(a->asked, testing::Contains("video at Shop").Times(1));
    Start();
    Events::OnRewardedVideoAdRewardedEvent.Raise();
    EXPECT_THAT(results, ElementsAre(VideoResult::Skipped, VideoResult::Finished));
}

TEST_F(RewardVideos, ComeFromWhoeverHasOneByThen)
{
    Begin(R"({ "placementProviderWaterfall": { "reward": ["A", "B"] } })");
    FinishLoading();
    Ask();
    Pass(1);
    b->Load(AdFormat::REWARD);
    Events::OnRewardedVideoAdLoadedEvent.Raise(*b);
    EXPECT_THAT(b->asked, testing::Contains("video at Shop"));
}

TEST_F(RewardVideos, AreAnsweredOnceHoweverOftenTheyFail)
{
    GameFacts::Source = [] { return GameFacts{.analyticsEnabled = true}; };
    BaseSchema::IsValidEvent = [](auto&&...) { return true; };
    Begin(OnlyA);
    FinishLoading();
    // Counts over all events so far, not just those of the latest request, so the expected number
    // grows from 3 to 6. The predicate also checks that each ad_reward event carries the reward
    // format.
    const auto countFailures = [this] {
        return std::ranges::count_if(analytics.schemas, [](const ClosedSchema& event) {
            EXPECT_TRUE(event.EventName() != "ad_reward" || event.GetDictValue(Wire.AppAdUnitFormat) == "reward");
            return event.GetDictValue(Wire.AppAdType) == "failed";
        });
    };
    for (const int asked : {1, 2}) {
        a->ads.clear();
        Ask();
        // Each round loads an ad and fails it, 0.6 seconds apart. One request thus reports three
        // failures to analytics but gives its caller a single answer.
        for (int attempt = 0; attempt < 3; ++attempt) {
            Pass(0.6);
            Load();
            a->ads.clear(); // one that has failed is used up
            FailToShow(1);
        }
        Pass(10);
        EXPECT_EQ(countFailures(), 3 * asked);
        EXPECT_EQ(results.size(), static_cast<std::size_t>(asked));
    }
    // Both hooks are static and would stay in force for later tests.
    BaseSchema::IsValidEvent = nullptr;
    GameFacts::Source = nullptr;
}
