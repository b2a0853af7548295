/*
 * Sets up the shared full-screen provider for interstitials and tells the ad systems when one is
 * over. The constructor hands the base a constant description of the format, with its events, log
 * texts and settings fields. Once the service reports an ad as hidden, its end is announced and
 * the base moves on to the next one.
 */
#include "ads/mediation/MAXInterstitialsProvider.h"

#include "ads/AdsLog.h"
#include "ads/vocabulary/AdEvents.h"

namespace {

using Events = AdsProviderEvents;

// The base keeps a reference to this, so it has to outlive the provider.
const MAXFullScreenProvider::Kind Interstitials{.tells = InterstitialAdEvents,
                                                .log = {.ad = "MAX Int - Interstitial ad",
                                                        .fate = "MAX Int - Interstitial",
                                                        .loaded = "MAX Int - Interstitial",
                                                        .load = "MAX Int - Load interstitial",
                                                        .show = "MAX Int"},
                                                .name = "Interstitial",
                                                .format = MediationService::Format::Interstitial,
                                                .events = &MediationService::interstitials,
                                                .units = &QXGameSettings::AdsMAXWaterfallPlatform::interstitial,
                                                .slot = &QXGameSettings::AdsAPSPlatform::interstitialKey,
                                                .bid = {}};

} // namespace

MAXInterstitialsProvider::MAXInterstitialsProvider(MAXService& max)
    : MAXFullScreenProvider(max, Interstitials)
{
    LogAds("MAX Int - Initialising interstitials ad system");
}

void MAXInterstitialsProvider::HandleHidden(const AdInfo& ad)
{
    LogAds("MAX Int - Interstitial ad hidden, network: " + ad.networkName);
    // Both events go out before FinishAttempt, so listeners hear of the end before the next ad is
    // dealt with.
    Events::OnInterstitialAdFinishedEvent.Raise(ad.adUnitIdentifier);
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::INTERSTITIAL);
    FinishAttempt();
}
