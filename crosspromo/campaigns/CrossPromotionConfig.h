#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Where the campaigns for the publisher's other games lie: in a folder among the resources that a program fills before
// the game is built, see PreBuildCampaignManager.
//
//     CrossPromotion/active_campaigns.json   the ids of the campaigns
//                    <id>/details.json       one campaign
//                    Assets/                 the pictures, films and pages of all of them
struct CrossPromotionConfig {
    static constexpr const char* FolderName = "CrossPromotion";
    static constexpr const char* AssetsFolderName = "Assets";
    static constexpr const char* ActiveCampaignsFileName = "active_campaigns.json";
    static constexpr const char* CampaignDetailsFileName = "details.json";

    static std::filesystem::path CampaignsBasePath();
    // Of a picture, film or page; empty for a name that is no plain one.
    static std::filesystem::path GetResourceAssetsPath(const std::string& fileName);

    // Names come from outside, and become files and folders here: no way may lead out of them.
    static bool IsPlainName(std::string_view name);

    // Nothing, and the reason, if there is no such text, or far too much of it.
    static std::optional<std::string> ReadText(const std::filesystem::path& file, std::string& problem);
};
