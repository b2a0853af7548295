#include "crosspromo/campaigns/CampaignManager.h"

#include "crosspromo/integration/CrossPromoEvents.h"
#include "crosspromo/XPromoLog.h"
#include "engine/core/Random.h"
#include "settings/GameSettingsEvents.h"

#include <boost/algorithm/string/predicate.hpp>

CampaignManager::CampaignManager()
    : m_campaignLoader({this, &CampaignManager::OnCampaignsLoaded}, {this, &CampaignManager::OnCampaignsLoadFailed})
{
    GameSettingsEvents::GameSettingsUpdated += {this, &CampaignManager::UpdateCampaigns};
}

CampaignManager::~CampaignManager()
{
    GameSettingsEvents::GameSettingsUpdated -= {this, &CampaignManager::UpdateCampaigns};
}

void CampaignManager::UpdateCampaigns()
{
    m_campaignLoader.LoadActiveCampaignConfigs();
    GameSettingsEvents::GameSettingsUpdated -= {this, &CampaignManager::UpdateCampaigns};
}

void CampaignManager::OnCampaignsLoaded(const CampaignLoader::Campaigns& campaigns)
{
    m_availableAds.clear();
    for (const auto& campaign : campaigns)
        AddAdsOf(campaign);
    m_campaignsLoaded = true;
    LogXPromo("[CampaignManager] Loaded " + std::to_string(campaigns.size()) + " campaigns");
    m_resourceValidator.ValidateResources(m_availableAds, {this, &CampaignManager::OnResourcesValidated});
}

void CampaignManager::OnCampaignsLoadFailed(const std::string& error)
{
    Debugger::Error("[CampaignManager] Campaign loading failed: " + error);
    m_campaignsLoaded = false;
    m_availableAds.clear();
}

void CampaignManager::OnResourcesValidated()
{
    LogXPromo("[CampaignManager] Resource validation completed");
    CrossPromoEvents::OnCrossPromoInitialized.Raise();
}

void CampaignManager::AddAdsOf(const std::shared_ptr<const CampaignDetails>& campaign)
{
    std::shared_ptr<const CrossPromoSettings::CampaignSetting> setting;
    if (const auto settings = m_configurationManager.GetCampaignSettings()) {
        const auto found = std::ranges::find(settings->campaigns, campaign->object_id,
                                             &CrossPromoSettings::CampaignSetting::campaignId);
        if (found != settings->campaigns.end())
            setting = {settings, &*found};
    }
    for (const CampaignAd& ad : campaign->ads)
        for (const std::string& name : ad.ad_types)
            for (const AdFormat adType : {AdFormat::INTERSTITIAL, AdFormat::REWARD})
                if (boost::iequals(name, CrossPromoAd::GetName(adType)))
                    m_availableAds.push_back({campaign, &ad, adType, setting});
}

bool CampaignManager::IsAdEligible(const CrossPromoAd& ad)
{
    const std::string& campaign = ad.campaignDetails->object_id;
    return m_configurationManager.IsCampaignEligible(campaign) && m_configurationManager.IsPlatformCompatible(campaign)
        && m_configurationManager.GetCampaignWeight(campaign) > 0;
}

bool CampaignManager::AreResourcesAvailable(const CrossPromoAd& ad) const
{
    return std::ranges::all_of(ad.campaignAd->creatives, [this](const CampaignCreatives& creative) {
        return m_resourceValidator.IsResourceCached(creative);
    });
}

std::optional<CrossPromoAd> CampaignManager::SelectCampaignWithWeights(AdFormat adType)
{
    std::vector<CrossPromoAd> ads;
    for (const CrossPromoAd& ad : m_availableAds)
        if (ad.adType == adType && IsAdEligible(ad) && AreResourcesAvailable(ad))
            ads.push_back(ad);
    if (ads.empty())
        return {};

    std::vector<std::string> campaigns;
    std::vector<float> weights;
    for (const CrossPromoAd& ad : ads)
        if (const std::string& id = ad.campaignDetails->object_id; std::ranges::count(campaigns, id) == 0) {
            campaigns.push_back(id);
            weights.push_back(m_configurationManager.GetCampaignWeight(id));
        }
    const std::string campaign = Random::Weighted(campaigns, weights);

    std::erase_if(ads, [&](const CrossPromoAd& ad) { return ad.campaignDetails->object_id != campaign; });
    weights.clear();
    for (const CrossPromoAd& ad : ads)
        weights.push_back(m_configurationManager.GetAdWeight(campaign, ad.campaignAd->object_id));
    return Random::Weighted(ads, weights);
}

std::optional<CrossPromoAd> CampaignManager::GetCampaign(AdFormat adType)
{
    const std::optional<CrossPromoAd> ad = SelectCampaignWithWeights(adType);
    if (!ad) {
        LogXPromo(std::string("[CampaignManager] No suitable campaign found for ") + CrossPromoAd::GetName(adType));
        return {};
    }
    const std::string key = ad->campaignDetails->object_id + "_" + ad->campaignAd->object_id;
    LogXPromo("[CampaignManager] Recorded impression for " + key
              + ", total: " + std::to_string(++m_impressionCounts[key]));
    return ad;
}
