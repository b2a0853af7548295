/*
 * Drives the MAX provider against a mediation service that writes down each request and answers
 * when the test raises its events. Start builds the settings, the provider and the service and
 * then reports the service as initialised, which sets off the first loads. Load makes an ad unit
 * ready and announces it with a revenue, and TakeAsked returns what the provider has asked since
 * the last call. The tests cover the choice between units, repeated loading, late or missing
 * rewards, header bidding and banners.
 */
#include "ads/mediation/AdsProviderMAX.h"
#include "boot/CoreRequestsHandler.h"
#include "engine/window/Display.h"
#include "savedata/SdkBuckets.h"
#include "tests/ads/AdsGame.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Answers when the test does.
class Service : public MediationService {
public:
    void SetUserId(const std::string&) override { }
    void SetHasUserConsent(bool) override { }
    // Kept rather than called, so that the test decides when the service is up.
    void Start(const std::string&, Callback<> initialised) override { start = initialised; }
    std::string GetVersion() const override { return "1"; }
    std::vector<Network> GetMediatedNetworks() const override { return {}; }
    std::string GetCountryCode() const override { return "GB"; }
    bool IsTablet() const override { return isTablet; }
    bool HasBanners() const override { return true; }
    // Filled by Mediation::Load alone; the request to load below is merely written down.
    bool IsReady(Format, const std::string& adUnit) const override { return ready.contains(adUnit); }
    void Load(Format, const std::string& adUnit) override { asked.push_back("load " + adUnit); }
    void Show(Format, const std::string& adUnit, const std::string&) override
    {
        asked.push_back("show " + adUnit);
        // An ad can be shown once, so the unit has to be loaded again before it is ready.
        ready.erase(adUnit);
    }
    void CreateBanner(const std::string& adUnit, BannerPlace) override { asked.push_back("create " + adUnit); }
    void ShowBanner(const std::string& adUnit) override { asked.push_back("show " + adUnit); }
    void HideBanner(const std::string& adUnit) override { asked.push_back("hide " + adUnit); }
    void MoveBanner(const std::string& adUnit, BannerPlace) override { asked.push_back("move " + adUnit); }
    void DestroyBanner(const std::string& adUnit) override { asked.push_back("destroy " + adUnit); }
    void SetLocalExtraParameter(const std::string& adUnit, const std::string& key, const std::string&) override
    {
        // The value is left out of the record; the key and the unit are what tests compare.
        asked.push_back(key + " of " + adUnit);
    }

    std::vector<std::string> TakeAsked() { return std::exchange(asked, {}); }

    Callback<> start;
    bool isTablet = false;
    std::set<std::string> ready;
    std::vector<std::string> asked;
};

struct Market : DesktopHeaderBidding {
    void Initialise(const Settings& settings) override { mayLocatePlayer = settings.usesGeolocation; }
    // Static because the object itself belongs to the provider; each Initialise overwrites it.
    static inline bool mayLocatePlayer = false;
};

class Mediation : public AdsGame {
public:
    ~Mediation() override { provider.reset(); }

    // adUnits is the JSON object with the units per format. more goes into "adsMediatorMAX" and
    // has to start with a comma.
    void Start(const std::string& adUnits, const std::string& more = "", const std::string& ofAds = "{}")
    {
        Begin(ofAds,
              R"(, "adsMediatorMAX": { "waterfallData": { "androidPlatform": )" + adUnits + R"(,
                         "enableMultipleWaterfalls": true })"
                  + more + " }");
        core.requests = requests.get();
        auto made = std::make_unique<Service>();
        // Looks into an object that the provider owns, so it is valid as long as the provider is.
        service = made.get();
        provider = std::make_unique<AdsProviderMAX>(std::move(made), std::make_unique<Market>());
        provider->Init();
        for (const AdFormat format : {AdFormat::INTERSTITIAL, AdFormat::REWARD, AdFormat::BANNER})
            provider->Deal(format);
        // The provider must have handed over its callback by now, which is why this stands after
        // Init and the deals.
        service->start();
    }
    void Load(MediationService::Events& events, const std::string& adUnit, double revenue)
    {
        // Ready before the event, so that a listener that asks the service at once finds the ad.
        service->ready.insert(adUnit);
        events.loaded.Raise({.adUnitIdentifier = adUnit, .adFormat = "INTER", .revenue = revenue});
    }
    static MediationService::AdInfo Ad(const std::string& adUnit) { return {.adUnitIdentifier = adUnit}; }

    Keep<CoreRequestsHandler> requests = new CoreRequestsHandler;
    std::unique_ptr<AdsProviderMAX> provider;
    Service* service = nullptr;
};

// Four entries, of which two count: "off" isn't enabled, and the second has no unit.
constexpr const char* TwoInterstitials = R"({ "interstitial": [ { "adUnit": "off" }, { "enabled": true },
    { "adUnit": "one", "enabled": true }, { "adUnit": "two", "enabled": true } ] })";

} // namespace

TEST_F(Mediation, ShowsTheAdThatEarnsMost)
{
    Start(TwoInterstitials);
    EXPECT_THAT(service->TakeAsked(), ElementsAre("load one", "load two"));
    EXPECT_FALSE(provider->IsInterstitialReady());
    Load(service->interstitials, "one", 0.01);
    Load(service->interstitials, "two", 0.02);
    // Counted among the usable units, where "one" is 0 and "two" is 1.
    EXPECT_EQ(provider->GetWaterfallIndex(), 1);
    EXPECT_EQ(provider->GetCoreImpressionData(AdFormat::INTERSTITIAL)->revenue, 0.02);

    int shown = 0;
    provider->ShowInterstitial("Hall", [&] { ++shown; });
    service->interstitials.displayed.Raise(Ad("two"));
    // While the ad is on screen its own data has to stay, although the service no longer calls the
    // unit ready. Once it is hidden, "one" with 0.01 is next in line.
    EXPECT_EQ(provider->GetCoreImpressionData(AdFormat::INTERSTITIAL)->revenue, 0.02);
    service->interstitials.hidden.Raise(Ad("two"));
    EXPECT_EQ(provider->GetWaterfallIndex(), 0);
    EXPECT_EQ(provider->GetCoreImpressionData(AdFormat::INTERSTITIAL)->revenue, 0.01);
    EXPECT_THAT(service->TakeAsked(), ElementsAre("show two", "load two"));

    provider->ShowInterstitial("Hall", [&] { ++shown; });
    service->interstitials.displayFailed.Raise(Ad("one"), {1, "no"});
    // By now neither unit is ready, so this request leads to a load and no show, and the count
    // stays at 2 after three requests.
    provider->ShowInterstitial("Hall", [&] { ++shown; });
    EXPECT_EQ(shown, 2);
    EXPECT_THAT(service->TakeAsked(), ElementsAre("show one", "load one", "load two"));
}

TEST_F(Mediation, LoadsAnotherAfterOneThatHangs)
{
    Start(
        R"({ "interstitial": [ { "adUnit": "one", "enabled": true } ], "reward": [ { "adUnit": "film", "enabled": true } ] })");
    Load(service->interstitials, "one", 0.01);
    Load(service->rewardedVideos, "film", 0.01);
    // Neither displayed nor hidden follows, which is how an ad hangs. The empty callback has to be
    // accepted.
    provider->ShowInterstitial("Hall", {});
    provider->ShowRewardedVideo("Shop", {});
    service->TakeAsked();
    provider->ClearInterstitial();
    provider->ClearRewardedVideo();
    EXPECT_THAT(service->TakeAsked(), ElementsAre("load one", "load film"));
    // News of the ad that was given up still leads to a load, but must not cause a complaint.
    service->rewardedVideos.displayFailed.Raise(Ad("film"), {1, "too late"});
    EXPECT_THAT(service->TakeAsked(), ElementsAre("load film"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Mediation, WaitsLongerAfterEachFailure)
{
    Start(R"({ "interstitial": [ { "adUnit": "one", "enabled": true } ] })");
    service->TakeAsked();
    // The wait doubles from 2 and stops growing at 64. The checks 0.1 s before and after each end
    // catch a retry at the wrong time.
    for (const int seconds : {2, 4, 8, 16, 32, 64, 64}) {
        service->interstitials.loadFailed.Raise("one", {204, "no fill"});
        Pass(seconds - 0.1);
        EXPECT_THAT(service->TakeAsked(), IsEmpty()) << seconds;
        Pass(0.2);
        EXPECT_THAT(service->TakeAsked(), ElementsAre("load one")) << seconds;
    }
    // A load that succeeds sets the waits back, so after the next failure it takes 2 seconds again
    // and not 64.
    Load(service->interstitials, "one", 0.01);
    service->ready.clear();
    service->interstitials.loadFailed.Raise("one", {204, "no fill"});
    Pass(2.1);
    EXPECT_THAT(service->TakeAsked(), ElementsAre("load one"));
}

TEST_F(Mediation, GivesTheRewardIfItComesInTime)
{
    // Collects the outcomes in order, so a comparison finds a missing answer as well as a second
    // one.
    std::string told;
    const auto listen = [&told](const char* what) { return Callback<>([&told, what] { told += what; }); };
    const Callback<> rewarded = listen("rewarded "), skipped = listen("skipped ");
    const Callback<int, const std::string&> failed = [&told](int, const std::string&) { told += "failed "; };
    const Callback<AdType> over = [&told](AdType) { told += "over "; };
    AdsProviderEvents::OnRewardedVideoAdRewardedEvent += rewarded;
    AdsProviderEvents::OnRewardedVideoAdSkippedEvent += skipped;
    AdsProviderEvents::OnRewardedVideoAdShowFailedEvent += failed;

    Start(R"({ "reward": [ { "adUnit": "film", "enabled": true }, { "adUnit": "late", "enabled": true } ] })");
    // A negative number brings the reward before the end of the video, 0 brings none, and a
    // positive one brings it so many seconds after the end.
    const auto play = [&](double rewardAfterEnd) {
        told.clear();
        Load(service->rewardedVideos, "film", 0.01);
        provider->ShowRewardedVideo("Shop", {});
        service->rewardedVideos.displayed.Raise(Ad("film"));
        if (rewardAfterEnd < 0)
            service->rewardedVideos.rewardReceived.Raise(Ad("film"));
        service->rewardedVideos.hidden.Raise(Ad("film"));
        Pass(std::max(rewardAfterEnd, 0.0));
        if (rewardAfterEnd > 0)
            service->rewardedVideos.rewardReceived.Raise(Ad("film"));
        // Longer than the provider waits for a late reward, so that the outcome is settled before
        // it is read.
        Pass(1);
        return told;
    };
    EXPECT_EQ(play(-1), "rewarded ");
    // A reward 0.3 s after the end still counts; at 0.7 s the video has already been reported as
    // skipped.
    EXPECT_EQ(play(0.3), "rewarded ");
    EXPECT_EQ(play(0.7), "skipped ");
    EXPECT_EQ(play(0), "skipped "); // that late reward was for the one before

    AdEvents::OnFullscreenAdFinishedEvent += over;
    for (const bool begins : {false, true}) { // one that the player has given up on, when he waits for another
        // Showing "late" takes it from the ready units, so "film" is the one shown next, though it
        // earns less.
        Load(service->rewardedVideos, "late", 0.02);
        provider->ShowRewardedVideo("Shop", {});
        provider->ClearRewardedVideo();
        Load(service->rewardedVideos, "film", 0.01);
        provider->ShowRewardedVideo("Shop", {});
        told.clear();
        if (begins) {
            service->rewardedVideos.displayed.Raise(Ad("late"));
            service->rewardedVideos.hidden.Raise(Ad("late"));
            // Time enough for "late" to be reported as skipped, if its end were mistaken for that
            // of "film".
            Pass(1);
        } else {
            service->rewardedVideos.displayFailed.Raise(Ad("late"), {1, "no"});
        }
        service->rewardedVideos.displayed.Raise(Ad("film"));
        service->rewardedVideos.rewardReceived.Raise(Ad("film"));
        service->rewardedVideos.hidden.Raise(Ad("film"));
        EXPECT_EQ(told, "rewarded over ");
    }
    // The callbacks write to a local string, so they have to go before it does.
    AdEvents::OnFullscreenAdFinishedEvent -= over;
    AdsProviderEvents::OnRewardedVideoAdRewardedEvent -= rewarded;
    AdsProviderEvents::OnRewardedVideoAdSkippedEvent -= skipped;
    AdsProviderEvents::OnRewardedVideoAdShowFailedEvent -= failed;
}

TEST_F(Mediation, AsksForOneMoreBidBeforeTheFirstAd)
{
    Start(TwoInterstitials, R"(, "aps": { "android": { "appKey": "k", "interstitialKey": "slot" } })");
    // The interstitial key makes the first unit wait for a bid, while the second is loaded at
    // once.
    EXPECT_THAT(service->TakeAsked(), ElementsAre("load two"));
    Pass(0.1);
    // The bid fails, and that is passed on to the unit before it is loaded; a failed bid must not
    // cost the ad.
    EXPECT_THAT(service->TakeAsked(), ElementsAre("header_bid_error of one", "load one"));
}

TEST_F(Mediation, LetsBiddersLocateOnlyAPlayerWhoHasAcceptedTheTerms)
{
    for (const bool hasAccepted : {false, true}) {
        // Set before Start, because the bidders are told once, when they are initialised.
        BucketCore::SetTermsOfUseAccepted(hasAccepted);
        Start("{}", R"(, "aps": { "android": { "appKey": "k" } })");
        EXPECT_EQ(Market::mayLocatePlayer, hasAccepted);
        // The provider belongs to this fixture and not to the ads manager, so End wouldn't destroy
        // it.
        provider.reset();
        End();
    }
}

TEST_F(Mediation, KeepsABannerForEachUnitAndShowsTheBest)
{
    Start(R"({ "banner": [ { "adUnit": "one", "enabled": true }, { "adUnit": "two", "enabled": true } ] })");
    EXPECT_THAT(service->TakeAsked(), ElementsAre("create one", "create two"));
    Load(service->banners, "one", 0.01);
    Load(service->banners, "two", 0.02);
    // No unit of the settings has this name, so its banner is destroyed however much it earns.
    Load(service->banners, "gone", 9);
    EXPECT_THAT(service->TakeAsked(), ElementsAre("show one", "show two", "destroy gone"));

    // While somebody else's full-screen ad is on, a request for a banner must do nothing; after
    // its end the best one is shown.
    AdEvents::OnFullscreenAdStartedEvent.Raise("CrossPromo");
    provider->LoadBanner();
    EXPECT_THAT(service->TakeAsked(), IsEmpty());
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    provider->LoadBanner();
    provider->SetBannerPosition(BannerPosition::TOP);
    // The place hasn't changed, so this must not move anything: there is one move for each unit.
    provider->SetBannerPosition(BannerPosition::TOP);
    // Destroys the banner in use, "two", and leaves "one", so the next request creates only "two"
    // again.
    provider->DestroyBanner();
    provider->LoadBanner();
    EXPECT_THAT(service->TakeAsked(), ElementsAre("show two", "move one", "move two", "destroy two", "create two"));

    // The height follows the density, from 100 at 240 dpi to 200 at 480. A tablet gets a taller
    // banner: 220 at just 320.
    const struct {
        float dpi;
        bool isTablet;
        float height;
    } cases[] = {{160, false, 70}, {240, false, 100}, {480, false, 200}, {320, true, 220}};
    for (const auto& each : cases) {
        Display::Get().dpi = each.dpi;
        service->isTablet = each.isTablet;
        EXPECT_EQ(provider->GetBannerHeight(), each.height) << each.dpi;
    }
    // The display is shared, so later tests need its defaults back.
    Display::Get() = {};
}
