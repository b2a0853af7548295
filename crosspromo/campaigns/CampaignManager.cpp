#include "crosspromo/campaigns/CampaignManager.h"

#include "crosspromo/integration/CrossPromoEvents.h"
#include "crosspromo/XPromoLog.h"
#include "engine/core/Random.h"
#include "settings/GameSettingsEvents.h"

#include <boost/algorithm/string/case_conv.hpp>
#include <boost/algorithm/string/predicate.hpp>

namespace {

void Log(const std::string& text)
{
    LogXPromo({"CampaignManager"}, text);
}

std::string TypeName(AdFormat adType)
{
    return boost::to_upper_copy(std::string(CrossPromoAd::GetName(adType)));
}

} // namespace

CampaignManager::CampaignManager()
    : m_campaignLoader({this, &CampaignManager::OnCampaignsLoaded}, {this, &CampaignManager::OnCampaignsLoadFailed})
{
    Log("Initialising");
    GameSettingsEvents::GameSettingsUpdated += {this, &CampaignManager::UpdateCampaigns};
}

CampaignManager::~CampaignManager()
{
    Log("Disposing");
    LogXPromo("[CampaignResourceValidator] Clearing resource cache");
    GameSettingsEvents::GameSettingsUpdated -= {this, &CampaignManager::UpdateCampaigns};
}

void CampaignManager::UpdateCampaigns()
{
    m_campaignLoader.LoadActiveCampaignConfigs();
    GameSettingsEvents::GameSettingsUpdated -= {this, &CampaignManager::UpdateCampaigns};
}

void CampaignManager::OnCampaignsLoaded(const CampaignLoader::Campaigns& campaigns)
{
    const std::string count = std::to_string(campaigns.size()) + " campaigns";
    Log("Campaigns loaded successfully: " + count);
    m_availableAds.clear();
    for (const auto& campaign : campaigns)
        AddAdsOf(campaign);
    m_campaignsLoaded = true;
    Log("Loaded " + count);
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
    Log("Resource validation completed");
    LogXPromo("[CrossPromoEvents] CrossPromo initialized");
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
        else
            Debugger::Warning("[CampaignManager] Campaign " + campaign->object_id
                                  + " is unknown to CrossPromoSettings, so nobody will see it",
                              SharedSystems::XPROMO);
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

std::vector<CrossPromoAd> CampaignManager::FindAds(AdFormat adType)
{
    const std::string type = TypeName(adType);
    std::vector<CrossPromoAd> ads = m_availableAds;
    if (ads.empty())
        Log("No ads available for " + type);
    const auto keep = [&ads](const std::string& otherwise, auto isWanted) {
        if (!ads.empty() && std::erase_if(ads, std::not_fn(isWanted)) && ads.empty())
            Log(otherwise);
    };
    keep("Ad type " + type + " not available", [&](const CrossPromoAd& ad) { return ad.adType == adType; });
    keep("No eligible ads for " + type, [this](const CrossPromoAd& ad) { return IsAdEligible(ad); });
    keep("No ads with cached resources for " + type,
         [this](const CrossPromoAd& ad) { return AreResourcesAvailable(ad); });
    return ads;
}

std::optional<CrossPromoAd> CampaignManager::SelectCampaignWithWeights(AdFormat adType)
{
    std::vector<CrossPromoAd> ads = FindAds(adType);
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
    Log("Getting campaign for " + TypeName(adType));
    const std::optional<CrossPromoAd> ad = SelectCampaignWithWeights(adType);
    if (!ad) {
        Log("No suitable campaign found for " + TypeName(adType));
        return {};
    }
    const std::string &campaign = ad->campaignDetails->object_id, &creative = ad->campaignAd->object_id;
    Log("Selected campaign: " + campaign + ", creative: " + creative);
    const std::string key = campaign + "_" + creative;
    Log("Recorded impression for " + key + ", total: " + std::to_string(++m_impressionCounts[key]));
    return ad;
}
