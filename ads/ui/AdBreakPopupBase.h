#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "settings/AdSettings.h"
#include "toolkit/popups/PopUpBase.h"

// Comes before an interstitial and pays the player for it: a share of what the player has, in round sums.
class AdBreakPopupBase : public AddressablePopup {
public:
    // The first callback shows the ad, the second ends the break without one. One of them comes, and whoever gave them
    // closes the pop-up when all is over.
    virtual void Init(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback);

protected:
    static constexpr const char* REWARD_EARNED_CONTEXT = "ad_break_popup";

    bool AllowHardBackButtonPress() const override { return false; } // somebody waits for its answer

    std::int64_t GetReward(float percentage, int minRewardAmount) const;
    void GiveAdWatchedReward(std::int64_t amount) const;

    void ShowInterstitialAd();
    // By itself, after the player has had a look.
    Routine TriggerInterstitialAd();

    QXGameSettings::AdsBreakPopup m_settings;
    Callback<> m_rewardAdCallback;
    std::int64_t m_moneyEarnedInt = 0;

    Ref<SceneObject> m_interstitialRewardCoinDisplayUI;
    Ref<Image> m_adBreakPopUpBackgroundImage;
    Ref<Label> m_interstitialRewardText;

private:
    Callback<> m_interstitialAdShowHandler;

    BOOST_DESCRIBE_CLASS(AdBreakPopupBase, (AddressablePopup), (),
                         (m_interstitialRewardCoinDisplayUI, m_adBreakPopUpBackgroundImage, m_interstitialRewardText),
                         ())
};
