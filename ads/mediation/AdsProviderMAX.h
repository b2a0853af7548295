/*
 * Declares the provider that stands between the game's common ads interface and the mediation
 * service. It holds the service and up to three format providers, which share that service by
 * reference. Init has to come first, and the format providers exist only after the service has
 * reported back.
 */
#pragma once

#include "ads/mediation/MAXBannersProvider.h"
#include "ads/mediation/MAXInterstitialsProvider.h"
#include "ads/mediation/MAXRewardVideosProvider.h"

#include <memory>

// The ads of the mediation service. When that has started, there is a provider for each format that is wanted.
class AdsProviderMAX : public AdsProviderBase {
public:
    // Takes over both objects and keeps them within m_max for as long as this provider lives.
    AdsProviderMAX(std::unique_ptr<MediationService> service, std::unique_ptr<HeaderBidding> bidding);

    static constexpr const char* PROVIDER_NAME = "MAX";
    static void CanUseProvider(Callback<bool> canUseCallback) { canUseCallback(true); } // on any device

    std::string GetProviderName() const override { return PROVIDER_NAME; }
    void Init() override;
    // True only after the service has reported back, not as soon as Init has been called.
    bool IsInitialized() const override { return m_initCompleted; }
    void SetConsent(bool consented) override;
    void OnApplicationPause(bool isPaused) override;
    boost::json::object GetWaterfallStatusData() const override;

    std::optional<CoreMediatorImpressionData> GetCoreImpressionData(AdFormat format) const override;
    void SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors) override;

    bool IsInterstitialReady() const override;
    void ShowInterstitial(const std::string& location, Callback<> adShowCalled) override;
    void ClearInterstitial() override;
    int GetWaterfallIndex() const override;
    bool IsRewardedVideoAvailable(const std::string& location) const override;
    void ShowRewardedVideo(const std::string& location, Callback<> adShowCalled) override;
    void ClearRewardedVideo() override;

    void LoadBanner() override;
    void DestroyBanner() override;
    void SetBannersVisible(bool visible) override;
    void SetBannerPosition(BannerPosition position) override;
    float GetBannerHeight() const override;

private:
    // The heights are in density-independent pixels, of which one is one pixel at
    // STANDARD_SCREEN_DPI.
    static constexpr float BANNER_HEIGHT_DP = 65;
    static constexpr float LONG_SCREEN_DEVICES_HEIGHT_DP = 110;
    static constexpr float STANDARD_SCREEN_DPI = 160;

    void OnSDKInitialised();
    MAXFullScreenProvider* FindProvider(AdFormat format) const; // of a full-screen format
    MAXImpressionDataWrapper* FindAd(AdFormat format) const;
    bool IsReady(const char* question, const MAXFullScreenProvider* provider) const;

    // Must stay above the providers: members are destroyed in reverse order, and the providers
    // still use the service's events when they unsubscribe in their destructors.
    MAXService m_max;
    bool m_isInitialised = false;
    bool m_initCompleted = false;
    // Null until OnSDKInitialised, and afterwards too if the format is not wanted.
    std::unique_ptr<MAXInterstitialsProvider> m_interstitialsProvider;
    std::unique_ptr<MAXRewardVideosProvider> m_rewardVideosProvider;
    std::unique_ptr<MAXBannersProvider> m_bannersProvider;
};
