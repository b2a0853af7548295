/*
 * Opens the ad-break pop-up that the settings ask for and replaces one that is still held. The
 * callbacks pass through to the pop-up's Init; if no pop-up can be made, the interstitial handler
 * is called directly, so the ad does not depend on the prefab.
 */
#include "ads/ui/AdBreakPopupManager.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"

#include <boost/algorithm/string/predicate.hpp>

namespace {

// The comparison ignores case, so "banner" works too. Missing settings or any other word give the
// full-screen kind.
AdBreakPopupType GetPopupType()
{
    const auto settings = CurrentAdsSettings();
    return settings && boost::iequals(settings->adsBreakPopup.popupType, "BANNER") ? AdBreakPopupType::BANNER
                                                                                   : AdBreakPopupType::FULLSCREEN;
}

} // namespace

void AdBreakPopupManager::ShowAdBreakPopup(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback)
{
    if (m_adBreakPopup)
        LogAds("[AdBreakPopupManager] Popup already showing, closing previous");
    CloseCurrentPopup();
    const bool isBanner = GetPopupType() == AdBreakPopupType::BANNER;
    AddressablePrefab& prefab = isBanner ? PrefabTypes::BannerAdBreak : PrefabTypes::FullscreenAdBreak;
    m_adBreakPopup = PopUpBase::ShowPopup<AdBreakPopupBase>(prefab, {}, false);
    if (m_adBreakPopup) {
        // The callbacks are moved only in this branch. Below it they are still whole, which the
        // direct call to the handler relies on.
        m_adBreakPopup->Init(std::move(interstitialAdShowHandler), std::move(rewardAdCallback));
        LogAds("[AdBreakPopupManager] Showing " + std::string(m_adBreakPopup->Type().name));
        return;
    }
    Debugger::Error(isBanner ? "[AdBreakPopupManager] Banner popup prefab not found"
                             : "[AdBreakPopupManager] Fullscreen popup prefab not found");
    Debugger::Error("[AdBreakPopupManager] Failed to create popup");
    interstitialAdShowHandler();
}

void AdBreakPopupManager::CloseCurrentPopup()
{
    if (!m_adBreakPopup)
        return;
    LogAds("[AdBreakPopupManager] Destroying popup");
    // The member is emptied before the pop-up closes, so code that runs during the closing and
    // comes back here finds nothing left to close.
    AdBreakPopupBase& popUp = *std::exchange(m_adBreakPopup, nullptr);
    popUp.StopRoutines(); // it must not ask for an ad any more
    popUp.Close(true);
}
