#pragma once

#include "crosspromo/campaigns/CampaignDetails.h"
#include "platform/Http.h"

// Where the publisher keeps the campaigns: a service knows which are active, and two stores have what belongs to them.
// All of it is told by a file that isn't part of the game, for it holds what lets us in.
struct CampaignServiceSettings {
    std::string adminAddress; // of the service; "{0}" in it stands for the environment
    std::map<std::string, std::string> adminTokens; // by environment
    std::string campaignAddress; // of the store of campaigns
    std::string campaignUserAgent, creativeUserAgent; // as the stores want to be spoken to
    BOOST_DESCRIBE_CLASS(CampaignServiceSettings, (),
                         (adminAddress, adminTokens, campaignAddress, campaignUserAgent, creativeUserAgent), (), ())
};

// Asks for the campaigns of one game. What can't be had is thrown as std::runtime_error.
class CampaignService {
public:
    CampaignService(CampaignServiceSettings settings, std::string environment, std::string gameId,
                    std::string platform);

    std::vector<std::string> FetchActiveCampaignIds() const;
    CampaignDetails FetchCampaignDetails(const std::string& campaignId) const;
    std::string DownloadAsset(const std::string& url) const;

private:
    const CampaignServiceSettings m_settings;
    const std::string m_environment, m_gameId, m_platform;
};
