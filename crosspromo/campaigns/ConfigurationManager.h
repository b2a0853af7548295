#pragma once

#include "crosspromo/campaigns/CrossPromoSettings.h"

#include <memory>

// Answers what the publisher's settings say of a campaign. They are read again when those of this run arrive, and then
// stay as they are. Where a campaign stands there twice, the first active entry lets it in, and the last has its weight
// and platform.
class ConfigurationManager {
public:
    ConfigurationManager();
    ~ConfigurationManager();
    ConfigurationManager(const ConfigurationManager&) = delete;
    ConfigurationManager& operator=(const ConfigurationManager&) = delete;

    std::shared_ptr<const CrossPromoSettings> GetCampaignSettings(); // null if there are none

    // 1 for what the settings don't know.
    float GetCampaignWeight(const std::string& campaignId);
    float GetAdWeight(const std::string& campaignId, const std::string& adId);

    // This player may see it by now, and on this system.
    bool IsCampaignEligible(const std::string& campaignId);
    bool IsPlatformCompatible(const std::string& campaignId);

private:
    void UpdateCrossPromoSettings();
    void LoadCampaignSettings();
    const CrossPromoSettings::CampaignSetting* GetCampaignSetting(const std::string& campaignId);

    std::shared_ptr<const CrossPromoSettings> m_crossPromoSettings;
};
