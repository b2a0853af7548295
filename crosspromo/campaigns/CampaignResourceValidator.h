#pragma once

#include "ads/OwnRoutines.h"
#include "crosspromo/campaigns/CrossPromoAd.h"

#include <map>

// Finds out which of the files that ads name are there. Each is looked for once in a run, and no two in one moment.
class CampaignResourceValidator {
public:
    // Calls back at once if there is nothing new to look for.
    void ValidateResources(std::vector<CrossPromoAd> ads, Callback<> onComplete);

    bool IsResourceCached(const CampaignCreatives& creative) const;

private:
    Routine Validate(std::vector<CrossPromoAd> ads, Callback<> onComplete);

    std::map<std::string, bool> m_resources; // by file name, whether it is there
    OwnRoutines m_routines;
};
