#pragma once

#include "crosspromo/integration/CrossPromoAdInfo.h"
#include "engine/core/Event.h"

// How those who choose and show the ads for other games tell the provider what has become of one:
// CrossPromoEvents::Rewarded.OnAdFinished.
struct CrossPromoEvents {
    struct Format {
        Event<const CrossPromoAdInfo&> OnAdLoaded;
        Event<> OnAdFailedToLoad;
        Event<const CrossPromoAdInfo&> OnAdStarted;
        Event<const CrossPromoAdInfo&> OnAdClicked;
        Event<const CrossPromoAdInfo&>
            OnAdSkipped; // only for a reward: so that there is none. Skipping a part isn't it
        Event<const CrossPromoAdInfo&> OnAdFinished;
        Event<int, const std::string&> OnAdShowFailed; // a code, and why
    };

    inline static Event<> OnCrossPromoInitialized; // the campaigns are there, and after a change of settings again
    inline static Format Interstitial;
    inline static Format Rewarded;
};
