/*
 * Keeps one settings object, held by shared pointer, and answers the questions about campaigns out
 * of it. The constructor subscribes to GameSettingsUpdated; the first such event unsubscribes and
 * loads the settings anew. A question that comes while none are held tries to load them first, so
 * it needn't wait for the event. Where nothing is known of a campaign, its weights are 1 and its
 * platform fits, but it isn't eligible.
 */
#include "crosspromo/campaigns/ConfigurationManager.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "crosspromo/XPromoLog.h"
#include "engine/window/Device.h"
#include "progress/UseStatsManager.h"
#include "settings/FirebaseServerManager.h"
#include "settings/GameSettingsEvents.h"

#include <boost/algorithm/string/predicate.hpp>

#include <algorithm>

namespace {

// As settings name it; empty where they have no name for it.
std::string CurrentPlatform()
{
    // Only the beginning is compared, without regard to case: a system called "iOS 17" gives
    // "ios". The empty answer for other systems makes IsPlatformCompatible let in campaigns of
    // every platform.
    for (const char* const platform : {"android", "ios"})
        if (boost::istarts_with(Device::Get().system, platform))
            return platform;
    return {};
}

} // namespace

ConfigurationManager::ConfigurationManager()
{
    GameSettingsEvents::GameSettingsUpdated += {this, &ConfigurationManager::UpdateCrossPromoSettings};
}

ConfigurationManager::~ConfigurationManager()
{
    // Needed if the update never came: the event would keep a handler that points to this dead
    // object.
    GameSettingsEvents::GameSettingsUpdated -= {this, &ConfigurationManager::UpdateCrossPromoSettings};
}

void ConfigurationManager::UpdateCrossPromoSettings()
{
    GameSettingsEvents::GameSettingsUpdated -= {this, &ConfigurationManager::UpdateCrossPromoSettings};
    LoadCampaignSettings();
}

void ConfigurationManager::LoadCampaignSettings()
{
    // The old object is let go even if nothing comes in its place; the next question then tries
    // again.
    m_crossPromoSettings =
        Riredara::Firebase ? Riredara::Firebase->Get<CrossPromoSettings>("CrossPromoSettings") : nullptr;
    if (m_crossPromoSettings)
        LogXPromo("[CrossPromoSettingsProvider] Loaded " + std::to_string(m_crossPromoSettings->campaigns.size())
                  + " campaigns from Firebase remote config");
}

std::shared_ptr<const CrossPromoSettings> ConfigurationManager::GetCampaignSettings()
{
    if (!m_crossPromoSettings)
        LoadCampaignSettings();
    if (!m_crossPromoSettings)
        Debugger::Warning("[CrossPromoSettingsProvider] Failed to load campaign settings from Firebase remote config");
    return m_crossPromoSettings;
}

const CrossPromoSettings::CampaignSetting* ConfigurationManager::GetCampaignSetting(const std::string& campaignId)
{
    // The pointer leads into the object that m_crossPromoSettings owns, so it holds only until the
    // next load and mustn't be stored. The loop goes on after a match, which lets a later entry
    // with the same id win.
    const CrossPromoSettings::CampaignSetting* found = nullptr;
    if (const auto settings = GetCampaignSettings())
        for (const auto& each : settings->campaigns)
            if (each.campaignId == campaignId)
                found = &each;
    return found;
}

float ConfigurationManager::GetCampaignWeight(const std::string& campaignId)
{
    const auto* const campaign = GetCampaignSetting(campaignId);
    return campaign ? campaign->weight : 1;
}

float ConfigurationManager::GetAdWeight(const std::string& campaignId, const std::string& adId)
{
    // Unlike a campaign, an ad that stands twice has the weight of its first entry.
    if (const auto* const campaign = GetCampaignSetting(campaignId))
        for (const auto& ad : campaign->ads)
            if (ad.adId == adId)
                return ad.weight;
    return 1;
}

bool ConfigurationManager::IsCampaignEligible(const std::string& campaignId)
{
    const auto settings = GetCampaignSettings();
    if (!settings || !settings->isActive)
        return false;
    // GetCampaignSetting won't do here, as it gives the last entry, active or not.
    const auto campaign = std::ranges::find_if(
        settings->campaigns, [&](const auto& each) { return each.campaignId == campaignId && each.isActive; });
    if (campaign == settings->campaigns.end())
        return false;
    const int days = Riredara::Core->useStats->NumberOfDaysSinceInstall();
    // With startNoFillDays at 3, day 2 is too early and day 3 is enough.
    if (days >= campaign->startNoFillDays)
        return true;
    LogXPromo("[ConfigurationManager] Campaign " + campaignId + " not eligible yet. Days since install: "
              + std::to_string(days) + ", Start no fill days: " + std::to_string(campaign->startNoFillDays));
    return false;
}

bool ConfigurationManager::IsPlatformCompatible(const std::string& campaignId)
{
    const auto* const campaign = GetCampaignSetting(campaignId);
    const std::string platform = campaign ? campaign->platform : "", current = CurrentPlatform();
    if (platform.empty() || current.empty() || boost::iequals(platform, current))
        return true;
    LogXPromo("[CampaignManager] Campaign " + campaignId + " not eligible for platform. Campaign platform: " + platform
              + ", Current platform: " + current);
    return false;
}
