#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

// What the publisher can tune about the ads for his other games: who sees them, how often, and how long.
struct CrossPromoSettings {
    struct TimerSetting {
        std::string creativeId;
        std::string adType; // "interstitial" or "reward"
        std::string key; // "skip", "close" or "auto_click"
        int value = 0; // seconds
        BOOST_DESCRIBE_CLASS(TimerSetting, (), (creativeId, adType, key, value), (), ())
    };
    struct AdSetting {
        std::string adId;
        float weight = 0; // beside the campaign's other ads
        std::vector<TimerSetting> timers;
        BOOST_DESCRIBE_CLASS(AdSetting, (), (adId, weight, timers), (), ())
    };
    struct CampaignSetting {
        std::string campaignId;
        bool isActive = false;
        std::string platform; // "android" or "ios"; empty for all
        int startNoFillDays = 0; // whole days that a player must have had the game
        float weight = 0; // beside the other campaigns
        std::vector<AdSetting> ads;
        BOOST_DESCRIBE_CLASS(CampaignSetting, (), (campaignId, isActive, platform, startNoFillDays, weight, ads), (),
                             ())
    };

    bool isActive = false;
    std::vector<CampaignSetting> campaigns;

    BOOST_DESCRIBE_CLASS(CrossPromoSettings, (), (isActive, campaigns), (), ())
};
