/*
 * Raises the interstitial events for the steps that the base class leaves open: shown, failed to
 * show and hidden.
 */
#pragma once

#include "ads/mediation/MAXFullScreenProvider.h"

class MAXInterstitialsProvider : public MAXFullScreenProvider {
public:
    explicit MAXInterstitialsProvider(MAXService& max);

private:
    void TellDisplayed() override { AdsProviderEvents::OnInterstitialAdShowSucceededEvent.Raise(); }
    void TellShowFailed(const Error& error) override
    {
        /* Only the text is passed on, not the error code. */
        AdsProviderEvents::OnInterstitialAdShowFailedEvent.Raise(error.message);
    }
    void HandleHidden(const AdInfo& ad) override;
};
