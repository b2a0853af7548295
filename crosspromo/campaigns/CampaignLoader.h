#pragma once

#include "ads/OwnRoutines.h"
#include "crosspromo/campaigns/CampaignDetails.h"
#include "engine/core/Callback.h"

#include <memory>

// Reads the campaigns that came with the game. Somebody else has written the files: what is wrong with one is said in
// the log, and the others are used all the same.
class CampaignLoader {
public:
    using Campaigns = std::vector<std::shared_ptr<const CampaignDetails>>;

    // Begins the first load. Answers never come inside the call that asks.
    CampaignLoader(Callback<const Campaigns&> loaded, Callback<const std::string&> failed);

    void LoadActiveCampaignConfigs();

    // Both throw ReadError.
    static std::vector<std::string> ReadCampaignIds(std::string_view json);
    static CampaignDetails ReadCampaignDetails(std::string_view json);

private:
    Routine Load();

    const Callback<const Campaigns&> m_loaded;
    const Callback<const std::string&> m_failed;
    OwnRoutines m_routines;
};
