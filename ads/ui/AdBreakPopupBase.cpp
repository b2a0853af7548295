/*
 * Holds what the ad-break pop-ups share: it reads the settings, works out the reward, starts the
 * interstitial and pays. Init must run before the rest, since the sums and waits come from
 * m_settings. A button press or TriggerInterstitialAd leads to ShowInterstitialAd, which hands
 * over to the stored handler and then credits the bank.
 */
#include "ads/ui/AdBreakPopupBase.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "ads/vocabulary/AdEvents.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"

#include <cmath>

void AdBreakPopupBase::Init(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback)
{
    m_interstitialAdShowHandler = std::move(interstitialAdShowHandler);
    m_rewardAdCallback = std::move(rewardAdCallback);
    if (const auto settings = CurrentAdsSettings())
        m_settings = settings->adsBreakPopup;

    // Without a reward m_moneyEarnedInt keeps its 0.
    if (m_settings.noRewardOffered)
        m_interstitialRewardCoinDisplayUI->SetActive(false);
    else
        m_moneyEarnedInt = GetReward(m_settings.rewardPercentageInt, m_settings.minRewardAmountInt);
    LogAds("[AdBreakPopupBase] Showing " + std::string(Type().name));
}

std::int64_t AdBreakPopupBase::GetReward(float percentage, int minRewardAmount) const
{
    const BaseBank* const bank = Riredara::GameCore->bank;
    const std::int64_t money = bank ? bank->FetchCurrentMoney(bank->GetGameRewardCurrencyID()) : 0;
    LogAds("[AdBreakPopupBase] Current money :" + std::to_string(money));
    // Rounds to whole tens: 5 percent of 1234 is 61.7, which makes 6 tens and so 60. Without a
    // bank the money counts as 0 and the minimum decides.
    const float tens = std::nearbyint(percentage * static_cast<float>(money) / 100 / 10);
    constexpr float Most = 9e17f; // whatever the settings say, it is still a number
    // The limit leaves room for the multiplication by 10, as 9e18 still fits into 64 signed bits.
    // The minimum is applied last and is not rounded, so a minimum of 25 stays 25.
    return std::max<std::int64_t>(static_cast<std::int64_t>(std::clamp(tens, 0.0f, Most)) * 10, minRewardAmount);
}

Routine AdBreakPopupBase::TriggerInterstitialAd()
{
    LogAds("[AdBreakPopupBase] Waiting for End of frame to show interstitial");
    co_await EndOfFrame();
    LogAds("[AdBreakPopupBase] Ad break popup is fully visible, now we can show interstitial");
    co_await RealSeconds(WaitSeconds(m_settings.autoplayIntAfterMs));
    ShowInterstitialAd();
}

void AdBreakPopupBase::ShowInterstitialAd()
{
    DisableAllButtons();
    // The handler is taken out of the member before it runs, so the same one cannot be started
    // twice.
    std::exchange(m_interstitialAdShowHandler, {})();
    GiveAdWatchedReward(m_moneyEarnedInt);
}

void AdBreakPopupBase::GiveAdWatchedReward(std::int64_t amount) const
{
    BaseBank* const bank = Riredara::GameCore->bank;
    // Leaves before the event as well, so listeners hear nothing of a break that pays nothing.
    if (m_settings.noRewardOffered || !bank)
        return;
    LogAds("[AdBreakPopupBase] Reward earned : " + std::to_string(amount));
    AdEvents::AdBreakFinishedEvent.Raise(amount);
    bank->AddMoney(amount, REWARD_EARNED_CONTEXT, "collect", bank->GetGameRewardCurrencyID());
}
