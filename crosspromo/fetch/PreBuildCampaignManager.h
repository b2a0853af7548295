#pragma once

#include "crosspromo/fetch/CampaignService.h"

#include <filesystem>

// Fills the folder of the campaigns before the game is built; see CrossPromotionConfig for what is in it.
struct PreBuildCampaignManager {
    // The new campaigns take the place of the old ones once all have been asked for. What one of them lacks is told in
    // the log, and the others come all the same; if none comes whole, or the disk is full, that is thrown, and the old
    // ones stay. With none to fetch nothing changes.
    static void ProcessCampaigns(const CampaignService& service, const std::filesystem::path& folder);
};
