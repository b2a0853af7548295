#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <string>
#include <vector>

// What the publisher can tune about ads. The members are named like those of the settings document, and all times are
// milliseconds.
namespace QXGameSettings {

struct AdsInterstitialLocation {
    std::string location; // the place in the game that asks for the ad
    bool canShow = false;
    std::int64_t cooldown = 0;
    float probability = 0; // of a second one right after the first
    bool enableAdBreakPopup = false;
    std::vector<float> impressionsThreshold; // for the player ad score, by how often a place was reached
    std::vector<float> noFillImpressionsThreshold;
    BOOST_DESCRIBE_CLASS(AdsInterstitialLocation, (),
                         (location, canShow, cooldown, probability, enableAdBreakPopup, impressionsThreshold,
                          noFillImpressionsThreshold),
                         (), ())
};

// From which start of the program on, and at every how many, an ad is shown at the start. 0 is never.
struct AdsInterstitialSplashSettings {
    int startShowingAfterBoots = 0;
    int showEveryXBoots = 0;
    BOOST_DESCRIBE_CLASS(AdsInterstitialSplashSettings, (), (startShowingAfterBoots, showEveryXBoots), (), ())
};

struct AdsInterstitial {
    int startDelay = 60000;
    int globalCooldown = 40000;
    int startDelayFirst = 60000;
    std::vector<AdsInterstitialLocation> locations{{.location = "TestLocation", .impressionsThreshold = {0.7f}}};
    AdsInterstitialSplashSettings splashSettings;
    bool enableDoubleIntSystem = false;
    BOOST_DESCRIBE_CLASS(AdsInterstitial, (),
                         (startDelay, globalCooldown, startDelayFirst, locations, splashSettings,
                          enableDoubleIntSystem),
                         (), ())
};

struct OpenAdLocation {
    std::string location;
    bool canShow = false;
    float probability = 0;
    BOOST_DESCRIBE_CLASS(OpenAdLocation, (), (location, canShow, probability), (), ())
};

struct AdsAppOpen {
    std::vector<OpenAdLocation> locations{{"foreground_ad", true, 1}};
    bool showOnFirstBoot = false;
    int showAfterXBoots = 2;
    int showEveryXBoots = 1;
    std::string adUnitAndroid;
    std::string adUnitIos;
    BOOST_DESCRIBE_CLASS(AdsAppOpen, (),
                         (locations, showOnFirstBoot, showAfterXBoots, showEveryXBoots, adUnitAndroid, adUnitIos), (),
                         ())
};

// Covers the screen while a rewarded ad loads.
struct AdsRewardAdBlockerSettings {
    bool enabled = true;
    std::int64_t duration = 3000;
    std::int64_t overtimeToKill = 0;
    std::int64_t retryInterval = 500;
    BOOST_DESCRIBE_CLASS(AdsRewardAdBlockerSettings, (), (enabled, duration, overtimeToKill, retryInterval), (), ())
};

struct AdsRewardAds {
    int interstitialCoolDown = 30000; // after a rewarded ad
    AdsRewardAdBlockerSettings rewardAdBlockerSettings;
    bool enableRVAdText = true;
    BOOST_DESCRIBE_CLASS(AdsRewardAds, (), (interstitialCoolDown, rewardAdBlockerSettings, enableRVAdText), (), ())
};

// Offers a reward for the interstitial that comes, or a larger one for a rewarded ad in its place.
struct AdsBreakPopup {
    int minRewardAmountInt = 5;
    int minRewardAmountRV = 10;
    int backgroundTransparency = 100;
    float rewardPercentageInt = 10;
    float rewardPercentageRV = 20;
    bool enableRVOption = false;
    bool noRewardOffered = false;
    std::int64_t autoplayIntAfterMs = 1750;
    std::int64_t delayUntilNoThanksMs = 3000;
    bool enableCollectButton = false;
    std::string backgroundColorHexCode = "#89CFF0";
    std::string popupType = "FULLSCREEN"; // or "BANNER"
    BOOST_DESCRIBE_CLASS(AdsBreakPopup, (),
                         (minRewardAmountInt, minRewardAmountRV, backgroundTransparency, rewardPercentageInt,
                          rewardPercentageRV, enableRVOption, noRewardOffered, autoplayIntAfterMs, delayUntilNoThanksMs,
                          enableCollectButton, backgroundColorHexCode, popupType),
                         (), ())
};

// The names of the ad providers to try for each format, in order.
struct AdsPlacementProviderWaterfall {
    std::vector<std::string> interstitial;
    std::vector<std::string> playable;
    std::vector<std::string> reward;
    std::vector<std::string> banner;
    std::vector<std::string> native;
    std::vector<std::string> appOpen;
    BOOST_DESCRIBE_CLASS(AdsPlacementProviderWaterfall, (), (interstitial, playable, reward, banner, native, appOpen),
                         (), ())
};

struct AdsScoreCoeficient {
    std::string metric;
    float weight = 0;
    float relativeWeight = 0;
    std::int64_t timeInterval = 0;
    BOOST_DESCRIBE_CLASS(AdsScoreCoeficient, (), (metric, weight, relativeWeight, timeInterval), (), ())
};

// How many ads a player has seen lately, weighed: who has seen few gets one sooner.
struct AdsPlayerAdScore {
    std::int64_t maxAdTimeCompensationMs = 90000;
    float noFillThresholdScaleFactor = 1;
    std::vector<AdsScoreCoeficient> coefficients;
    BOOST_DESCRIBE_CLASS(AdsPlayerAdScore, (), (maxAdTimeCompensationMs, noFillThresholdScaleFactor, coefficients), (),
                         ())
};

struct Ads {
    AdsInterstitial interstitial;
    AdsRewardAds rewardAds;
    AdsBreakPopup adsBreakPopup;
    AdsPlacementProviderWaterfall placementProviderWaterfall;
    AdsPlayerAdScore playerAdScore;
    AdsAppOpen appOpenAds;
    bool enableMetricAdaptiveAdSystem = false; // the player ad score takes the place of the fixed cooldowns
    std::int64_t mediatorJsonMaxCount = 4000; // characters of an auction's result that are passed on
    bool enableSegmentedAdsAnalytics = true;
    BOOST_DESCRIBE_CLASS(Ads, (),
                         (interstitial, rewardAds, adsBreakPopup, placementProviderWaterfall, playerAdScore, appOpenAds,
                          enableMetricAdaptiveAdSystem, mediatorJsonMaxCount, enableSegmentedAdsAnalytics),
                         (), ())
};

struct AdsMAXPlatformAdUnitEntry {
    std::string adUnit;
    bool enabled = false;
    BOOST_DESCRIBE_CLASS(AdsMAXPlatformAdUnitEntry, (), (adUnit, enabled), (), ())
};

struct AdsMAXWaterfallPlatform {
    std::vector<AdsMAXPlatformAdUnitEntry> interstitial;
    std::vector<AdsMAXPlatformAdUnitEntry> reward;
    std::vector<AdsMAXPlatformAdUnitEntry> banner;
    BOOST_DESCRIBE_CLASS(AdsMAXWaterfallPlatform, (), (interstitial, reward, banner), (), ())
};

struct AdsMAXWaterfallData {
    bool enableMultipleWaterfalls = false;
    bool enableWaterfallsShuffle = false;
    AdsMAXWaterfallPlatform iosPlatform;
    AdsMAXWaterfallPlatform androidPlatform;
    BOOST_DESCRIBE_CLASS(AdsMAXWaterfallData, (),
                         (enableMultipleWaterfalls, enableWaterfallsShuffle, iosPlatform, androidPlatform), (), ())
};

// What names the game to a header-bidding service.
struct AdsAPSPlatform {
    std::string appKey;
    std::string interstitialKey;
    std::string rewardKey;
    std::string bannerKey;
    BOOST_DESCRIBE_CLASS(AdsAPSPlatform, (), (appKey, interstitialKey, rewardKey, bannerKey), (), ())
};

struct AdsAPSSettings {
    AdsAPSPlatform iOS;
    AdsAPSPlatform android;
    BOOST_DESCRIBE_CLASS(AdsAPSSettings, (), (iOS, android), (), ())
};

struct AdsMediatorMAX {
    AdsMAXWaterfallData waterfallData;
    AdsAPSSettings aps;
    BOOST_DESCRIBE_CLASS(AdsMediatorMAX, (), (waterfallData, aps), (), ())
};

// Two more ad networks that documents may speak of; nothing asks them yet.
struct AdMediatorIronsource {
    AdsAPSSettings aps;
    std::string appKeyIos;
    std::string appKeyAndroid;
    std::string appKeyChina;
    BOOST_DESCRIBE_CLASS(AdMediatorIronsource, (), (aps, appKeyIos, appKeyAndroid, appKeyChina), (), ())
};

struct AdsMediatorMirelo {
    std::string appIdAndroid;
    std::string appIdIOS;
    std::int64_t bannerRefreshTimeInMs = 0;
    std::int64_t retryBannerAdsRequestTimeAfterLostBidInMs = 0;
    BOOST_DESCRIBE_CLASS(AdsMediatorMirelo, (),
                         (appIdAndroid, appIdIOS, bannerRefreshTimeInMs, retryBannerAdsRequestTimeAfterLostBidInMs), (),
                         ())
};

} // namespace QXGameSettings
