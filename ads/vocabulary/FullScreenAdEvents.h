/*
 * Gives the matching events of two ad formats common names, so that code for loading, showing and
 * payment can be written once and handed either InterstitialAdEvents or RewardVideoEvents. The
 * members refer to the shared events in AdsProviderEvents and copy nothing, so a listener added
 * through them hears what providers raise there.
 */
#pragma once

#include "ads/vocabulary/AdsProviderEvents.h"

// What all providers tell alike of interstitials and of films for a reward, by format.
struct FullScreenAdEvents {
    using Provider = const AdsProviderBase&;
    using Text = const std::string&;

    AdFormat adFormat;
    AdType adType;
    // The same words as in CoreMediatorImpressionData::adFormatStandard.
    const char* word; // for the format
    // Being references, the events must all be bound when an object is made; one left out does not
    // compile.
    const Event<Provider, Text, Text>& onLoad;
    const Event<Provider>& onLoaded;
    const Event<Provider, Text, int, Text>& onLoadFailed;
    const Event<const CoreAdImpressionData&>& onStarted;
    const Event<Text>& onClicked;
    // Carries no argument, so a listener has to know by other means which ad was paid.
    const Event<>& onPaid;
};

// Only events with the same arguments in both formats fit in here. A failed show does not:
// interstitials report a text, rewarded videos a code and a text. The initialisers must keep the
// order of the members.
inline const FullScreenAdEvents InterstitialAdEvents{.adFormat = AdFormat::INTERSTITIAL,
                                                     .adType = AdType::INTERSTITIAL,
                                                     .word = "interstitial",
                                                     .onLoad = AdsProviderEvents::OnInterstitialAdLoadEvent,
                                                     .onLoaded = AdsProviderEvents::OnInterstitialAdReadyEvent,
                                                     .onLoadFailed = AdsProviderEvents::OnInterstitialAdLoadFailedEvent,
                                                     .onStarted = AdsProviderEvents::OnInterstitialAdStartedEvent,
                                                     .onClicked = AdsProviderEvents::OnInterstitialAdClickedEvent,
                                                     .onPaid = AdsProviderEvents::OnInterstitialAdPaidEvent};
// Skipping and earning the reward exist for this format alone, so listeners take those from
// AdsProviderEvents directly.
inline const FullScreenAdEvents RewardVideoEvents{.adFormat = AdFormat::REWARD,
                                                  .adType = AdType::REWARD,
                                                  .word = "reward",
                                                  .onLoad = AdsProviderEvents::OnRewardedAdLoadEvent,
                                                  .onLoaded = AdsProviderEvents::OnRewardedVideoAdLoadedEvent,
                                                  .onLoadFailed = AdsProviderEvents::OnRewardedAdLoadFailedEvent,
                                                  .onStarted = AdsProviderEvents::OnRewardedVideoAdStartedEvent,
                                                  .onClicked = AdsProviderEvents::OnRewardedVideoAdClickedEvent,
                                                  .onPaid = AdsProviderEvents::OnRewardedAdPaidEvent};
