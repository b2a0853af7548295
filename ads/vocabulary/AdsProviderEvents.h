#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/core/Event.h"

class AdsProviderBase;

// What providers of ads report while they load and show them. All providers share these events.
struct AdsProviderEvents {
    using Provider = const AdsProviderBase&;
    using Text = const std::string&;

    inline static Event<Provider> OnInterstitialAdReadyEvent;
    inline static Event<Provider, Text, Text> OnInterstitialAdLoadEvent; // format, request id
    inline static Event<Provider, Text, int, Text> OnInterstitialAdLoadFailedEvent; // error and its code, request id
    inline static Event<> OnInterstitialAdShowSucceededEvent;
    inline static Event<Text> OnInterstitialAdShowFailedEvent; // error
    inline static Event<Text> OnInterstitialAdClickedEvent; // location
    inline static Event<const CoreAdImpressionData&> OnInterstitialAdStartedEvent;
    inline static Event<Text> OnInterstitialAdFinishedEvent; // ad unit
    inline static Event<> OnInterstitialAdPaidEvent;

    inline static Event<> OnBannerAdLoadedEvent;
    inline static Event<Text, int, Text> OnBannerAdLoadFailedEvent; // error and its code, request id
    inline static Event<> OnBannerAdClickedEvent;
    inline static Event<> OnBannerAdScreenPresentedEvent;
    inline static Event<> OnBannerAdScreenDismissedEvent;
    inline static Event<> OnBannerAdLeftApplicationEvent;

    inline static Event<Provider, Text, Text> OnRewardedAdLoadEvent; // format, request id
    inline static Event<Provider> OnRewardedVideoAdLoadedEvent;
    inline static Event<Provider, Text, int, Text> OnRewardedAdLoadFailedEvent; // error and its code, request id
    inline static Event<const CoreAdImpressionData&> OnRewardedVideoAdStartedEvent;
    inline static Event<> OnRewardedVideoAdRewardedEvent;
    inline static Event<int, Text> OnRewardedVideoAdShowFailedEvent; // the error's code and text
    inline static Event<Text> OnRewardedVideoAdClickedEvent; // location
    inline static Event<> OnRewardedVideoAdSkippedEvent;
    inline static Event<> OnRewardedAdPaidEvent;

    inline static Event<> OnNativeAdLoadedEvent;
    inline static Event<Text> OnNativeAdLoadFailedEvent; // error
    inline static Event<> OnNativeAdShowSucceededEvent;
    inline static Event<> OnNativeAdClickedEvent;
    inline static Event<> OnNativeAdStartedEvent;
    inline static Event<Text> OnNativeAdFinishedEvent; // ad unit

    inline static Event<> OnAppOpenClosedEvent;
    inline static Event<> OnAppOpenDisplayEvent;
    inline static Event<Text, int> OnAppOpenFailedEvent; // error and its code
    inline static Event<> OnAppOpenClickedEvent;
    inline static Event<> OnAppOpenLoadEvent;
    inline static Event<> OnAppOpenRequestedEvent;
};
