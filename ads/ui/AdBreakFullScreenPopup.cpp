/*
 * Offers the player a choice before an interstitial and carries it out. Init lets the base read
 * the settings and work out the smaller sum, then takes one of three courses: a rewarded video
 * with a later way to decline, a single collect button, or an interstitial that starts by itself.
 * Declining and collecting both end in the base's ShowInterstitialAd, while the outcome of a video
 * comes back to TakeResult.
 */
#include "ads/ui/AdBreakFullScreenPopup.h"

#include "ads/AdsSettings.h"
#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/Tovalo.h"

namespace {

constexpr const char* AD_BREAK_RV_LOCATION = "ad_break_popup";
constexpr const char* TEXT_COLLECT = "AdBreakPopup.CollectButton";
constexpr const char* TEXT_CONTINUE = "AdBreakPopup.ContinueButton";

} // namespace

void AdBreakFullScreenPopup::Init(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback)
{
    // Has to come first: it fills m_settings and m_moneyEarnedInt, which the lines below read.
    AdBreakPopupBase::Init(std::move(interstitialAdShowHandler), std::move(rewardAdCallback));
    SetupBackground();
    m_moneyEarnedRV = GetReward(m_settings.rewardPercentageRV, m_settings.minRewardAmountRV);
    m_interstitialRewardText->SetText(std::to_string(m_moneyEarnedInt));
    m_rvRewardText->SetText(std::to_string(m_moneyEarnedRV));
    m_noThanksRewardText->SetText(std::to_string(m_moneyEarnedInt));
    m_collectButtonText->SetText(Tovalo::GetLocalisedText(m_settings.noRewardOffered ? TEXT_CONTINUE : TEXT_COLLECT));

    // With noRewardOffered set, enableRVOption leaves both buttons hidden: no video is offered,
    // and the collect button needs that option off. The interstitial then starts by itself, as it
    // does when both options are off.
    const bool isVideoOffered = m_settings.enableRVOption && !m_settings.noRewardOffered;
    const bool isCollected = m_settings.enableCollectButton && !m_settings.enableRVOption;
    m_rewardButton->SetActive(isVideoOffered);
    m_noThanksButton->SetActive(false);
    m_collectButton->SetActive(isCollected);
    if (isVideoOffered) {
        m_interstitialRewardCoinDisplayUI->SetActive(false);
        StartRoutine(ShowNoThanksButton());
    } else if (!isCollected) {
        StartRoutine(TriggerInterstitialAd());
    }
}

void AdBreakFullScreenPopup::SetupBackground()
{
    // The settings write the colour without the sign; with one, as in the built-in ones, it stays as it was painted.
    if (auto colour = Colour::Parse("#" + m_settings.backgroundColorHexCode)) {
        // The percentage becomes the alpha as it is, so 80 gives 0.8 and 100 is fully opaque.
        colour->a = static_cast<float>(m_settings.backgroundTransparency) / 100;
        m_adBreakPopUpBackgroundImage->SetTint(*colour);
    }
}

Routine AdBreakFullScreenPopup::ShowNoThanksButton()
{
    co_await RealSeconds(WaitSeconds(m_settings.delayUntilNoThanksMs));
    m_noThanksButton->SetActive(true);
}

void AdBreakFullScreenPopup::OnRewardAdButtonPressed()
{
    DisableAllButtons();
    Riredara::Ads->ShowRewardAd(AD_BREAK_RV_LOCATION, {this, &AdBreakFullScreenPopup::TakeResult});
}

void AdBreakFullScreenPopup::TellThereIsNone()
{
    const std::string text = Tovalo::GetLocalisedText("PopupNoConnection.NoAdToShow");
    Riredara::Core->ui->ShowInfoPopUp({}, text.empty() ? "Currently unavailable\nPlease try again later." : text);
}

void AdBreakFullScreenPopup::TakeResult(VideoResult result)
{
    // Only a finished video pays. A result not named here pays nothing and shows no message.
    if (result == VideoResult::Finished)
        GiveAdWatchedReward(m_moneyEarnedRV);
    else if (result == VideoResult::Failed)
        TellThereIsNone();
    else if (result == VideoResult::FailedNoInternet)
        Riredara::Core->ui->ShowInfoPopUp();
    // Runs after every result, failures too, so the break ends without the interstitial handler
    // being called on this path.
    m_rewardAdCallback();
    Close(true);
}
