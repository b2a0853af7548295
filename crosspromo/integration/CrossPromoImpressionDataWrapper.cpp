/*
 * Describes the loaded ad for reports, as a JSON text and as a list of the names of its creatives.
 */
#include "crosspromo/integration/CrossPromoImpressionDataWrapper.h"

#include "engine/fields/Json.h"

#include <boost/algorithm/string/predicate.hpp>
#include <boost/json.hpp>

#include <filesystem>

std::string CrossPromoImpressionDataWrapper::GetJsonRepresentation() const
{
    Debugger::Assert(IsLoaded(), "Calling GetJsonRepresenation() when no ad is loaded");
    // Without an ad there is no data to read. The answer is then a JSON string, so its quotes
    // belong to it.
    if (!IsLoaded())
        return R"("empty")";
    const CrossPromoAdInfo& ad = *GetImpressionData();
    return WriteJson(boost::json::object{{"campaignId", ad.campaignID},
                                         {"adUnit", ad.adUnitId},
                                         {"adUnitType", ad.adUnitType},
                                         {"appAdImpressionCount", "0"}, // nobody counts them here
                                         {"creativeId", ad.appCreativeID}});
}

// Takes each file's name without folder and last extension, and drops the prefix in upper or lower
// case. The files compressed_intro.mp4 and End.png give "intro End"; without a loaded ad the
// result is empty.
std::string CrossPromoImpressionDataWrapper::GetCreativeId() const
{
    constexpr std::string_view Prefix = "compressed_";
    std::string id;
    if (IsLoaded())
        for (const CampaignCreatives& creative : GetImpressionData()->campaign.campaignAd->creatives) {
            std::string name = std::filesystem::path(creative.GetFileName()).stem().string();
            if (boost::istarts_with(name, Prefix))
                name.erase(0, Prefix.size());
            id += (id.empty() ? "" : " ") + name;
        }
    return id;
}
