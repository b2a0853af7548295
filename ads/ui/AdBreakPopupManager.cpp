#include "ads/ui/AdBreakPopupManager.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"

#include <boost/algorithm/string/predicate.hpp>

namespace {

AdBreakPopupType GetPopupType()
{
    const auto settings = CurrentAdsSettings();
    return settings && boost::iequals(settings->adsBreakPopup.popupType, "BANNER") ? AdBreakPopupType::BANNER
                                                                                   : AdBreakPopupType::FULLSCREEN;
}

} // namespace

void AdBreakPopupManager::ShowAdBreakPopup(Callback<> interstitialAdShowHandler, Callback<> rewardAdCallback)
{
    CloseCurrentPopup();
    AddressablePrefab& prefab =
        GetPopupType() == AdBreakPopupType::BANNER ? PrefabTypes::BannerAdBreak : PrefabTypes::FullscreenAdBreak;
    m_adBreakPopup = PopUpBase::ShowPopup<AdBreakPopupBase>(prefab, {}, false);
    if (m_adBreakPopup) {
        m_adBreakPopup->Init(std::move(interstitialAdShowHandler), std::move(rewardAdCallback));
        return;
    }
    Debugger::Error("[AdBreakPopupManager] Failed to create popup");
    interstitialAdShowHandler();
}

void AdBreakPopupManager::CloseCurrentPopup()
{
    if (!m_adBreakPopup)
        return;
    AdBreakPopupBase& popUp = *std::exchange(m_adBreakPopup, nullptr);
    popUp.StopRoutines(); // it must not ask for an ad any more
    popUp.Close(true);
}
