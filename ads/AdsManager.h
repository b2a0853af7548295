#pragma once

#include "ads/AdSystemBanners.h"
#include "ads/AdSystemInterstitials.h"
#include "ads/AdSystemNative.h"
#include "ads/AdSystemOpen.h"
#include "ads/AdSystemRewardVideos.h"
#include "ads/providers/AdsProviderChecker.h"
#include "boot/AdsAccess.h"

// The ads of the game: a system for each format, and the providers behind them. Which provider serves what stands in
// the remote settings, so nothing is loaded before the loading screen has gone.
//
// Some names that people look for here have become one with another:
//
//     AdsProviderInterstitialWaterfall and the like    AdsProviderWaterfall of a format
//     AdSystemBanners.BannerSize, BannerPosition       beside AdsProviderBase
//     MAXAdProviderUtils                               MAXWaterfall
//     IAdsCoolDownSystem                               AdsCoolDownSystem
//     FakeAdsInterstitial, FakeAdsRewardVideo          FakeAdsFullScreen
//     SendAdShownEvent and all who raise events        AdEvents::AdShown.Raise
class AdsManager : public AdsAccess {
public:
    // Of all providers that there are, only those in use are ever initialised.
    explicit AdsManager(AdsProviderChecker::Providers projectProviders);
    ~AdsManager() override;
    AdsManager(const AdsManager&) = delete;
    AdsManager& operator=(const AdsManager&) = delete;

    bool CanShowInterstitialAd(const std::string& location) override;
    void ShowInterstitialAd(const std::string& location, Callback<> finished, bool skipCoolDown) override;
    void ShowRewardAd(const std::string& location, Callback<VideoResult> finished) override;
    void ShowAppOpenAd(const std::string& location, Callback<> finished) override;
    void ShowNativeAd(const std::string& location, SceneObject& view, Callback<> finished) override;
    bool IsAdShowing() const override { return AdSystemBase::IsAdShowing(); }

    void SetBannerAdsEnabled(bool enabled) override { m_bannersSystem.EnableBannerAds(enabled); }
    bool GetBannerAdsEnabled() const override { return m_bannersSystem.AdsEnabled(); }
    void SetBannerAdsVisible(bool visible) override { m_bannersSystem.SetBannersVisible(visible); }
    void SetBannerAdsBackgroundVisible(bool visible) override { m_bannersSystem.SetBannersBackgroundVisible(visible); }
    void SetBannerSize(BannerSize size) { m_bannersSystem.SetBannerSize(size); }
    void SetBannerSizeToRegular() override { SetBannerSize(BannerSize::REGULAR); }
    void SetBannerSizeToRectangular() override { SetBannerSize(BannerSize::RECTANGULAR); }
    void SetBannerPosition(BannerPosition position) { m_bannersSystem.SetBannerPosition(position); }
    void SetBannerBackgroundColor(const glm::vec4& colour) override
    {
        m_bannersSystem.SetBannerBackgroundColor(colour);
    }
    float GetBannersHeight() const override { return m_bannersSystem.GetBannerHeight(); }

    const std::vector<AdsProviderBase*>& GetProvidersInProject() const { return m_providersToUse; }
    std::string GetWaterfallStatus() const override;
    void DoOnApplicationPause(bool isPaused) override;

private:
    Routine UpdateProviders();
    void SetAdsEnabled(bool enabled);
    void InitialiseAdSystems();
    std::vector<AdsProviderBase*> GetAdSystemProviders(const AdSystemBase& system);
    void AddProviderToUse(AdsProviderBase& provider);
    void SendActiveMediatorsAnalyticsEvent() const;
    void SetConsent(bool canTrack);
    void SetConsentOf(AdsProviderBase& provider) const;

    const AdsProviderChecker m_providerChecker;
    std::vector<AdsProviderBase*> m_providersToUse;
    AdSystemInterstitials m_intsSystem;
    AdSystemRewardVideos m_rvsSystem;
    AdSystemBanners m_bannersSystem;
    AdSystemNative m_nativeSystem;
    AdSystemOpen m_openSystem;
    const std::vector<AdSystemBase*> m_adSystems{&m_intsSystem, &m_rvsSystem, &m_bannersSystem, &m_nativeSystem,
                                                 &m_openSystem};
    bool m_canTrack = false;
    RoutineHandle m_updates;
};
