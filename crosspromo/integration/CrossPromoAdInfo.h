#pragma once

#include "crosspromo/campaigns/CrossPromoAd.h"

#include <optional>

// What goes along with everything that is told of an ad.
struct CrossPromoAdInfo {
    CrossPromoAd campaign;
    std::string adUnitId; // of this very ad, from when it is shown
    std::string adUnitType; // "interstitial" or "reward"
    std::string campaignID, appCreativeID; // the campaign's id and the ad's

    explicit CrossPromoAdInfo(CrossPromoAd ad)
        : campaign(std::move(ad))
        , adUnitType(CrossPromoAd::GetName(campaign.adType))
        , campaignID(campaign.campaignDetails->object_id)
        , appCreativeID(campaign.campaignAd->object_id)
    {
    }
};

// How an ad went, for whoever wants to keep that.
struct AdResult {
    bool success = false;
    std::string error;
    int errorCode = 0;
    std::optional<CrossPromoAd> campaign;
};
