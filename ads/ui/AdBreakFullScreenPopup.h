#pragma once

#include "ads/ui/AdBreakPopupBase.h"
#include "boot/AdsAccess.h"

// Covers the game before the ad. If the publisher wants it so, the player starts the ad, or chooses a rewarded video
// for a larger sum in its place.
class AdBreakFullScreenPopup : public AdBreakPopupBase {
public:
    void Init(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback) override;

private:
    void OnRewardAdButtonPressed();
    void OnNoThanksButtonPressed() { ShowInterstitialAd(); }
    void OnCollectButtonPressed() { ShowInterstitialAd(); }

    void SetupBackground();
    Routine ShowNoThanksButton();
    void TakeResult(VideoResult result);
    static void TellThereIsNone();

    Ref<SceneObject> m_rewardButton, m_noThanksButton, m_collectButton;
    Ref<Label> m_rvRewardText, m_noThanksRewardText, m_collectButtonText;
    std::int64_t m_moneyEarnedRV = 0;

    BOOST_DESCRIBE_CLASS(AdBreakFullScreenPopup, (AdBreakPopupBase), (), (),
                         (m_rewardButton, m_noThanksButton, m_collectButton, m_rvRewardText, m_noThanksRewardText,
                          m_collectButtonText, OnRewardAdButtonPressed, OnNoThanksButtonPressed,
                          OnCollectButtonPressed))
};
