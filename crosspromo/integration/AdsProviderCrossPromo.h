#pragma once

#include "ads/providers/AdsProviderBase.h"
#include "crosspromo/campaigns/CampaignManager.h"
#include "crosspromo/integration/CrossPromoFormatProvider.h"

#include <memory>

// Ads for the publisher's other games. The campaigns travel with this one, so they need no network; see
// CrossPromotionConfig for where they lie.
//
// Some names that people look for here, and that the log still knows, have become one with another:
//
//     CrossPromoManager, DeviceCompatibilityChecker                       AdsProviderCrossPromo
//     CrossPromoInterstitialsProvider, CrossPromoRewardedVideosProvider   CrossPromoFormatProvider
//     AdLoadAndShowManager, InterstitialLoadingHandler,
//     RewardedLoadingHandler                                              LoadingAndShowingHandler
//     InterstitialAdFlowController, RewardedAdFlowController,
//     CreativeSequenceManager                                             AdFlowController
//     CreativeRendererFactory                                             CreateCreativeRenderer
//     CrossPromoPrefabUtils                                               LoadCrossPromoPrefab
//     CrossPromoAttributionInfo                                           AttributionService::Promotion
//     QXXPromoResourceUtils, FileUtils                                    CrossPromotionConfig
class AdsProviderCrossPromo : public AdsProviderBase {
public:
    ~AdsProviderCrossPromo() override;

    std::string GetProviderName() const override { return "CrossPromo"; }
    void Init() override;
    bool IsInitialized() const override { return m_isInitialised; }

    std::optional<CoreMediatorImpressionData> GetCoreImpressionData(AdFormat format) const override;
    void SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors) override;

    bool IsInterstitialReady() const override { return IsReady(AdFormat::INTERSTITIAL); }
    void ShowInterstitial(const std::string& location, Callback<> adShowCalled) override;
    void ClearInterstitial() override { Clear(AdFormat::INTERSTITIAL); }
    bool IsRewardedVideoAvailable(const std::string&) const override { return IsReady(AdFormat::REWARD); }
    void ShowRewardedVideo(const std::string& location, Callback<> adShowCalled) override;
    void ClearRewardedVideo() override { Clear(AdFormat::REWARD); }

    void SetBannersVisible(bool) override { }
    float GetBannerHeight() const override { return 0; }

    // For the providers of the formats: tells analytics what was earned, or why it wasn't.
    void SendCustomImpressionData(CrossPromoImpressionDataWrapper& ad, const char* type) const;

private:
    // Graphics memory is what films and pages need most.
    static bool IsDeviceSupported();
    void OnInitialised();
    CrossPromoFormatProvider* FindProvider(AdFormat format) const; // null for a format that isn't served
    bool IsReady(AdFormat format) const;
    void Show(AdFormat format, const std::string& location, const Callback<>& adShowCalled);
    void Clear(AdFormat format);

    std::unique_ptr<CampaignManager> m_campaignManager;
    std::unique_ptr<CrossPromoFormatProvider> m_interstitialsProvider, m_rewardedVideosProvider;
    bool m_isInitialised = false;
};
