#include "crosspromo/attribution/CrossPromoAdAttributionHandler.h"

#include "boot/AttributionAccess.h"
#include "boot/Riredara.h"
#include "crosspromo/XPromoLog.h"
#include "engine/window/Device.h"

CrossPromoAdAttributionHandler::CrossPromoAdAttributionHandler(const CrossPromoAdInfo& ad)
{
    const CampaignDetails& campaign = *ad.campaign.campaignDetails;
    m_attributionInfo.appId = campaign.target_bundle_id;
    m_attributionInfo.campaign = campaign.object_id;
    if (const std::string& device = Device::Get().id; device != "n/a")
        SetParameter("md5_android_id", device);
    SetParameter("af_sub2", ad.adUnitId);
    SetParameter("pid", campaign.pid);
    SetParameter("af_c_id", campaign.object_id);
    SetParameter("af_channel", campaign.channel);
    SetParameter("c", campaign.name);
    SetParameter("site_id", campaign.source_bundle_id);
    SetParameter("af_adset", ad.campaign.campaignAd->adset_name);
}

void CrossPromoAdAttributionHandler::SetParameter(const char* name, const std::string& value)
{
    if (!value.empty())
        m_attributionInfo.parameters[name] = value;
}

void CrossPromoAdAttributionHandler::TrackImpression(const CampaignCreatives& creative)
{
    if (std::exchange(m_isImpressionTracked, true))
        return;
    SetParameter("af_ad", creative.creative_name);
    SetParameter("af_ad_id", creative.creative_id);
    if (Riredara::Attribution)
        Riredara::Attribution->AttributeCrossPromoImpression(m_attributionInfo);
    LogXPromo("[AdAttributionManager] Impression attribution tracked with all parameters");
}

void CrossPromoAdAttributionHandler::HandleClick(bool isAutoClick, Callback<const std::string&> answered)
{
    SetParameter("auto_click", isAutoClick ? "true" : "false");
    if (m_cachedAttributionLink) {
        answered(*m_cachedAttributionLink);
        return;
    }
    m_isAttributionInProgress = true;
    const auto take = [self = Keep<CrossPromoAdAttributionHandler>(this), answered](bool success,
                                                                                    const std::string& link) {
        LogXPromo(std::string("[AdAttributionManager] Attribution callback - success: ") + (success ? "True" : "False")
                  + ", link: " + link);
        self->m_isAttributionInProgress = false;
        self->m_cachedAttributionLink = success ? link : "";
        answered(*self->m_cachedAttributionLink);
    };
    if (Riredara::Attribution)
        Riredara::Attribution->AttributeCrossPromoClick(m_attributionInfo, take);
    else
        take(false, "");
}
