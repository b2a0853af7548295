#pragma once

#include "crosspromo/campaigns/CampaignLoader.h"
#include "crosspromo/campaigns/CampaignResourceValidator.h"
#include "crosspromo/campaigns/ConfigurationManager.h"

// Chooses which ad for another game comes next: first a campaign by its weight, then one of its ads. Only those take
// part that the settings let in and whose files are all there.
class CampaignManager {
public:
    CampaignManager();
    ~CampaignManager();
    CampaignManager(const CampaignManager&) = delete;
    CampaignManager& operator=(const CampaignManager&) = delete;

    bool IsReady() const { return m_campaignsLoaded; }
    std::optional<CrossPromoAd> GetCampaign(AdFormat adType);

private:
    void UpdateCampaigns();
    void OnCampaignsLoaded(const CampaignLoader::Campaigns& campaigns);
    void OnCampaignsLoadFailed(const std::string& error);
    void OnResourcesValidated();
    void AddAdsOf(const std::shared_ptr<const CampaignDetails>& campaign);
    bool IsAdEligible(const CrossPromoAd& ad);
    bool AreResourcesAvailable(const CrossPromoAd& ad) const;
    std::vector<CrossPromoAd> FindAds(AdFormat adType); // that may be shown now
    std::optional<CrossPromoAd> SelectCampaignWithWeights(AdFormat adType);

    // It listens to the settings before this does, and so has them when the campaigns are read again.
    ConfigurationManager m_configurationManager;
    CampaignResourceValidator m_resourceValidator;
    CampaignLoader m_campaignLoader;
    std::vector<CrossPromoAd> m_availableAds;
    bool m_campaignsLoaded = false;
    std::map<std::string, int> m_impressionCounts; // by campaign and ad, for the log
};
