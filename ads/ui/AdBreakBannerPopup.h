/*
 * Prepares the strip on top of the base's setup, then starts the routine that leads to the
 * interstitial. The routine comes last, when callbacks, background and reward text are in place.
 */
#pragma once

#include "ads/ui/AdBreakPopupBase.h"

// A strip that announces the ad and what the player gets for it.
class AdBreakBannerPopup : public AdBreakPopupBase {
public:
    void Init(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback) override
    {
        AdBreakPopupBase::Init(std::move(interstitialAdShowHandler), std::move(rewardAdCallback));
        Colour background = m_adBreakPopUpBackgroundImage->Tint();
        // The setting is a percentage: 80 gives an alpha of 0.8, and 100 is opaque.
        background.a = static_cast<float>(m_settings.backgroundTransparency) / 100;
        m_adBreakPopUpBackgroundImage->SetTint(background);
        m_interstitialRewardText->SetText("+" + std::to_string(m_moneyEarnedInt));
        StartRoutine(TriggerInterstitialAd());
    }

private:
    BOOST_DESCRIBE_CLASS(AdBreakBannerPopup, (AdBreakPopupBase), (), (), ())
};
