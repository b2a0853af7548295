#include "crosspromo/campaigns/CampaignDetails.h"

#include "boot/Debugger.h"

#include <boost/algorithm/string/predicate.hpp>

std::string CampaignCreatives::GetFileName() const
{
    return file_url.substr(file_url.find_last_of("/\\") + 1);
}

AssetType CampaignCreatives::GetAssetType() const
{
    if (asset_type == "mp4")
        return AssetType::MP4;
    if (asset_type == "jpg")
        return AssetType::JPG;
    if (asset_type == "png")
        return AssetType::PNG;
    if (asset_type != "html5" && asset_type != "html")
        Debugger::Error("[CampaignCreatives] Unsupported creative type: " + asset_type + " falling back to HTML5");
    return AssetType::HTML5;
}

bool CampaignCreatives::IsEndCard() const
{
    return boost::iequals(stage_type, "endcard");
}
