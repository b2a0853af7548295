#pragma once

#include "crosspromo/fetch/CampaignService.h"

#include <filesystem>

// Fills the folder of the campaigns before the game is built; see CrossPromotionConfig for what is in it.
struct PreBuildCampaignManager {
    // The new campaigns take the place of the old ones once all of them are there, to the last picture. Whatever goes
    // wrong before is thrown, and the old ones stay. With none to fetch nothing changes.
    static void ProcessCampaigns(const CampaignService& service, const std::filesystem::path& folder);
};
