#pragma once

#include "ads/fakeads/FakeAdsEvents.h"

// How the test mediator behaves, as resources/FakeAds/FakeAdsMediationSettings.json says. Delays are seconds, rates go
// from 0, never, to 1.
struct FakeAdsMediationSettings {
    FakeAdSettingsInfo interstitialAdImpressionInfo;
    FakeAdSettingsInfo rewardVideoAdImpressionInfo;
    FakeAdSettingsInfo bannerAdImpressionInfo;
    FakeAdSettingsInfo nativeAdImpressionInfo;
    bool fakeInterstitialActive = true;
    float interstitialAdLoadDelay = 0.6f;
    int interstitialAdCloseDelay = 5; // until it can be closed
    float interstitialAdNoFillRate = 0;
    bool fakeRewardVideoActive = true;
    float rewardVideoAdLoadDelay = 0.6f;
    int rewardVideoAdCloseDelay = 10;
    int rewardVideoAdSkipDelay = 5; // until it can be left without a reward
    float rewardVideoAdNoFillRate = 0;
    bool fakeNativeActive = true;
    float nativeAdLoadDelay = 0.6f;
    float nativeAdNoFillRate = 0;
    bool fakeBannerActive = true;
    float bannerAdLoadDelay = 0.6f;
    float bannerAdNoFillRate = 0;
    std::string publisherPage; // that opens when a finger taps an ad

    BOOST_DESCRIBE_CLASS(FakeAdsMediationSettings, (),
                         (interstitialAdImpressionInfo, rewardVideoAdImpressionInfo, bannerAdImpressionInfo,
                          nativeAdImpressionInfo, fakeInterstitialActive, interstitialAdLoadDelay,
                          interstitialAdCloseDelay, interstitialAdNoFillRate, fakeRewardVideoActive,
                          rewardVideoAdLoadDelay, rewardVideoAdCloseDelay, rewardVideoAdSkipDelay,
                          rewardVideoAdNoFillRate, fakeNativeActive, nativeAdLoadDelay, nativeAdNoFillRate,
                          fakeBannerActive, bannerAdLoadDelay, bannerAdNoFillRate, publisherPage),
                         (), ())
};
