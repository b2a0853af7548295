#include "crosspromo/attribution/CrossPromoAdAttributionHandler.h"

#include "boot/AttributionAccess.h"
#include "boot/Riredara.h"
#include "crosspromo/XPromoLog.h"
#include "engine/window/Device.h"
#include "savedata/SdkBuckets.h"

namespace {

constexpr const char* DEVICE_ID = "md5_android_id";

void LogAttribution(const std::string& text)
{
    LogXPromo({"AdAttributionManager"}, text);
}

} // namespace

CrossPromoAdAttributionHandler::CrossPromoAdAttributionHandler(const CrossPromoAdInfo& ad)
{
    const CampaignDetails& campaign = *ad.campaign.campaignDetails;
    m_attributionInfo.appId = campaign.target_bundle_id;
    m_attributionInfo.campaign = campaign.object_id;
    if (const std::string& device = Device::Get().id; device != "n/a" && BucketCore::TermsOfUseAccepted())
        SetParameter(DEVICE_ID, device);
    SetParameter("af_sub2", ad.adUnitId);
    SetParameter("pid", campaign.pid);
    SetParameter("af_c_id", campaign.object_id);
    SetParameter("af_channel", campaign.channel);
    SetParameter("c", campaign.name);
    SetParameter("site_id", campaign.source_bundle_id);
    SetParameter("af_adset", ad.campaign.campaignAd->adset_name);
    LogAttribution("Additional attribution parameters set - af_c_id: " + campaign.object_id
                   + ", channel: " + campaign.channel + ", campaign_name: " + campaign.name
                   + ", site_id: " + campaign.source_bundle_id);
    LogAttribution("Attribution initialised with all parameters - Campaign: " + m_attributionInfo.campaign);
}

void CrossPromoAdAttributionHandler::SetParameter(const char* name, const std::string& value)
{
    if (!value.empty())
        m_attributionInfo.parameters[name] = value;
}

void CrossPromoAdAttributionHandler::LogParameters() const
{
    std::string text = "appId: " + m_attributionInfo.appId + ", campaign: " + m_attributionInfo.campaign + " params: [";
    for (const auto& [name, value] : m_attributionInfo.parameters)
        if (name != DEVICE_ID) // logs travel farther than players are asked
            text += " \"" + name + "\": \"" + value + "\" ";
    LogAttribution("All Attribution Parameters: " + text + "]");
}

void CrossPromoAdAttributionHandler::TrackImpression(const CampaignCreatives& creative)
{
    if (std::exchange(m_isImpressionTracked, true))
        return;
    SetParameter("af_ad", creative.creative_name);
    SetParameter("af_ad_id", creative.creative_id);
    LogAttribution("Creative-specific parameters set for creative: " + creative.creative_name
                   + ", creative_id: " + creative.creative_id);
    LogParameters();
    if (Riredara::Attribution)
        Riredara::Attribution->AttributeCrossPromoImpression(m_attributionInfo);
    LogAttribution("Impression attribution tracked with all parameters");
}

void CrossPromoAdAttributionHandler::HandleClick(bool isAutoClick, Callback<const std::string&> answered)
{
    const std::string isAuto = isAutoClick ? "true" : "false";
    SetParameter("auto_click", isAuto);
    LogAttribution("Set auto_click parameter to: " + isAuto);
    if (m_cachedAttributionLink) {
        LogAttribution("Using cached attribution link");
        answered(*m_cachedAttributionLink);
        return;
    }
    m_isAttributionInProgress = true;
    LogParameters();
    LogAttribution("Getting attribution link for first time");
    const auto take = [self = Keep<CrossPromoAdAttributionHandler>(this), answered](bool success,
                                                                                    const std::string& link) {
        LogAttribution(std::string("Attribution callback - success: ") + (success ? "True" : "False")
                       + ", link: " + link.substr(0, link.find('?'))); // all parameters follow, the device's too
        LogAttribution(success ? "Attribution link cached for re-use"
                               : "Attribution failed, using direct store opening");
        self->m_isAttributionInProgress = false;
        self->m_cachedAttributionLink = success ? link : "";
        answered(*self->m_cachedAttributionLink);
    };
    if (Riredara::Attribution)
        Riredara::Attribution->AttributeCrossPromoClick(m_attributionInfo, take);
    else
        take(false, "");
}
