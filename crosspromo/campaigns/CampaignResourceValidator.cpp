#include "crosspromo/campaigns/CampaignResourceValidator.h"

#include "crosspromo/campaigns/CrossPromotionConfig.h"
#include "crosspromo/XPromoLog.h"

void CampaignResourceValidator::ValidateResources(std::vector<CrossPromoAd> ads, Callback<> onComplete)
{
    LogXPromo(ads.empty()
                  ? "[CampaignResourceValidator] No ads to validate"
                  : "[CampaignResourceValidator] Starting validation for " + std::to_string(ads.size()) + " ads");
    m_routines.Run(Validate(std::move(ads), std::move(onComplete)));
}

bool CampaignResourceValidator::IsResourceCached(const CampaignCreatives& creative) const
{
    const auto known = m_resources.find(creative.GetFileName());
    return known != m_resources.end() && known->second;
}

Routine CampaignResourceValidator::Validate(std::vector<CrossPromoAd> ads, Callback<> onComplete)
{
    constexpr double Pause = 0.05; // seconds, so that no frame has more than one file to look at
    std::size_t total = 0, validated = 0;
    for (const CrossPromoAd& ad : ads)
        total += ad.campaignAd->creatives.size();
    LogXPromo("[CampaignResourceValidator] Validating " + std::to_string(total) + " resources");
    for (const CrossPromoAd& ad : ads)
        for (const CampaignCreatives& creative : ad.campaignAd->creatives) {
            const std::string name = creative.GetFileName();
            if (!m_resources.contains(name)) {
                co_await RealSeconds(Pause);
                std::error_code unreadable;
                const bool isThere =
                    std::filesystem::is_regular_file(CrossPromotionConfig::GetResourceAssetsPath(name), unreadable);
                m_resources[name] = isThere;
                if (isThere)
                    LogXPromo("[CampaignResourceValidator] Resource validated: " + name);
                else
                    Debugger::Warning("[CampaignResourceValidator] Resource not found: " + name);
            }
            validated += m_resources[name];
        }
    LogXPromo("[CampaignResourceValidator] Validation completed: " + std::to_string(validated) + "/"
              + std::to_string(total) + " resources validated");
    onComplete();
}
