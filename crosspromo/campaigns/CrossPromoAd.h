#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "crosspromo/campaigns/CampaignDetails.h"
#include "crosspromo/campaigns/CrossPromoSettings.h"

#include <memory>

// What counts down beside a part of an ad: until it can be skipped, until it can be closed, until it opens the store by
// itself.
BOOST_DEFINE_ENUM_CLASS(TimerType, SKIP, CLOSE, AUTO_CLICK)

// One ad of a campaign in one of the formats that it serves. It keeps what it is made of, for the campaigns may be read
// again while it is on the screen.
struct CrossPromoAd {
    std::shared_ptr<const CampaignDetails> campaignDetails;
    const CampaignAd* campaignAd = nullptr; // one of its ads
    AdFormat adType = AdFormat::INTERSTITIAL;
    std::shared_ptr<const CrossPromoSettings::CampaignSetting> campaignSetting; // null if there is none

    // Seconds, as the settings say. Letter case doesn't matter to them.
    int GetTimerValue(TimerType timerType, const std::string& creativeId) const;
    static int GetDefaultCreativeTimer(TimerType timerType, AdFormat adType);
    static const char* GetName(AdFormat adType); // as campaigns and settings write it
};
