/*
 * Finds how long a countdown beside an ad runs: the settings' timer for its kind, creative and
 * format, or else a built-in default.
 */
#include "crosspromo/campaigns/CrossPromoAd.h"

#include <boost/algorithm/string/predicate.hpp>
#include <boost/describe/enum_to_string.hpp>

#include <algorithm>

const char* CrossPromoAd::GetName(AdFormat adType)
{
    return adType == AdFormat::REWARD ? "reward" : "interstitial";
}

int CrossPromoAd::GetDefaultCreativeTimer(TimerType timerType, AdFormat adType)
{
    switch (timerType) {
    case TimerType::SKIP: return 10;
    case TimerType::CLOSE: return adType == AdFormat::REWARD ? 30 : 3;
    case TimerType::AUTO_CLICK: return 2;
    }
    return 0;
}

int CrossPromoAd::GetTimerValue(TimerType timerType, const std::string& creativeId) const
{
    const auto isThisAd = [this](const auto& each) { return boost::iequals(each.adId, campaignAd->object_id); };
    // enum_to_string gives the enumerator's own spelling, "AUTO_CLICK", which equals the settings'
    // "auto_click" once case is ignored. Renaming an enumerator would thus cut it off from its
    // settings.
    const auto isMeant = [&](const CrossPromoSettings::TimerSetting& each) {
        return boost::iequals(each.key, boost::describe::enum_to_string(timerType, ""))
            && boost::iequals(each.creativeId, creativeId) && boost::iequals(each.adType, GetName(adType));
    };
    // Only the first entry of the ad is searched; a value found there counts as it stands, 0 too.
    if (campaignSetting)
        if (const auto ad = std::ranges::find_if(campaignSetting->ads, isThisAd); ad != campaignSetting->ads.end())
            if (const auto timer = std::ranges::find_if(ad->timers, isMeant); timer != ad->timers.end())
                return timer->value;
    return GetDefaultCreativeTimer(timerType, adType);
}
