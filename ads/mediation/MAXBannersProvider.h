/*
 * Declares the object that creates the banners of the service, picks the one to show and reports
 * on it. It subscribes to events for its whole life and tracks which unit was last chosen, whether
 * banners were destroyed and whether something covers them.
 */
#pragma once

#include "ads/mediation/MAXService.h"
#include "ads/mediation/MAXWaterfall.h"

// The banners of the mediation service: all units have one, and the best that is loaded can be seen.
class MAXBannersProvider {
public:
    explicit MAXBannersProvider(MAXService& max);
    ~MAXBannersProvider();
    // Not to be copied, as the event subscriptions hold the address of this object.
    MAXBannersProvider(const MAXBannersProvider&) = delete;
    MAXBannersProvider& operator=(const MAXBannersProvider&) = delete;

    void ShowAds();
    void StopAds();
    void SetBannersVisible(bool visible);
    void SetBannerPosition(BannerPosition position);

    const MAXWaterfall& Waterfall() const { return m_waterfall; }
    // Null after StopAds, until a load, click or payment brings a new record.
    MAXImpressionDataWrapper* CurrentImpressionData() const { return m_currentImpressionData.get(); }

private:
    using AdInfo = MediationService::AdInfo;

    void ForEachEvent(auto&& change);
    void OnGameSettingsUpdated();
    void InitialiseBanners();
    void CreateMaxBannerAd(const std::string& adUnit);

    void HandleLoaded(const AdInfo& ad);
    void HandleLoadFailed(const std::string& adUnit, const MediationService::Error& error);
    void HandleClicked(const AdInfo& ad);
    void HandleExpanded(const AdInfo& ad);
    void HandleCollapsed(const AdInfo& ad);
    void HandleRevenuePaid(const AdInfo& ad);
    void HandleFullScreenAdStarted(const std::string& providerName);
    void HandleFullScreenAdFinished(AdType) { m_isFullScreenAdShowing = false; }

    // Only borrowed: the service has to outlive this object, whose destructor still unsubscribes
    // from it.
    MAXService& m_max;
    MAXWaterfall m_waterfall;
    std::shared_ptr<MAXImpressionDataWrapper> m_currentImpressionData; // of the banner on the screen
    MediationService::BannerPlace m_bannerPosition = MediationService::BannerPlace::BottomCentre;
    std::string m_shownAdUnit; // empty if there is none
    // Makes the next ShowAds create a banner instead of showing one; a finished load clears it.
    bool m_bannerHasBeenDestroyed = false;
    bool m_isFullScreenAdShowing = false; // another provider's
    // Stays set after the first load, so that each later load reports a dismissal.
    bool m_isBannerShownPreviously = false;
};
