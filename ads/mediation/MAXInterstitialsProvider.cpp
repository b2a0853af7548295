#include "ads/mediation/MAXInterstitialsProvider.h"

#include "ads/vocabulary/AdEvents.h"

namespace {

using Events = AdsProviderEvents;

const MAXFullScreenProvider::Kind Interstitials{.tells = InterstitialAdEvents,
                                                .name = "Interstitial",
                                                .format = MediationService::Format::Interstitial,
                                                .events = &MediationService::interstitials,
                                                .units = &QXGameSettings::AdsMAXWaterfallPlatform::interstitial,
                                                .slot = &QXGameSettings::AdsAPSPlatform::interstitialKey,
                                                .bid = {}};

} // namespace

MAXInterstitialsProvider::MAXInterstitialsProvider(AdsProviderMAX& owner)
    : MAXFullScreenProvider(owner, Interstitials)
{
}

void MAXInterstitialsProvider::HandleHidden(const AdInfo& ad)
{
    Events::OnInterstitialAdFinishedEvent.Raise(ad.adUnitIdentifier);
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::INTERSTITIAL);
    FinishAttempt();
}
