#pragma once

#include "ads/ui/AdBreakPopupBase.h"

// A strip that announces the ad and what the player gets for it.
class AdBreakBannerPopup : public AdBreakPopupBase {
public:
    void Init(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback) override
    {
        AdBreakPopupBase::Init(std::move(interstitialAdShowHandler), std::move(rewardAdCallback));
        m_interstitialRewardText->SetText("+" + std::to_string(m_moneyEarnedInt));
        StartRoutine(TriggerInterstitialAd());
    }

private:
    BOOST_DESCRIBE_CLASS(AdBreakBannerPopup, (AdBreakPopupBase), (), (), ())
};
