/*
 * Judges an opportunity in two steps: first the waits that hold for the whole game, then the place
 * itself. Ad events write the times and the check compares them with the present, so a refusal
 * changes nothing. The order of the tests decides which cause analytics sees when several would
 * apply. Interstitials and cross promotion share one handler and so hold each other back.
 */
#include "ads/pacing/FixedAdsCoolDownSystem.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "ads/vocabulary/AdEvents.h"
#include "boot/Riredara.h"
#include "engine/scene/Time.h"
#include "savedata/SdkBuckets.h"

FixedAdsCoolDownSystem::FixedAdsCoolDownSystem()
{
    // The destructor has to take off these same three pairs, or an event would reach an object
    // that is gone.
    AdEvents::RewardAdShown += {this, &FixedAdsCoolDownSystem::TakeRewardAd};
    AdEvents::InterstitialAdShown += {this, &FixedAdsCoolDownSystem::UpdateLastInterstitialAdTime};
    AdEvents::CrossPromotionAdShown += {this, &FixedAdsCoolDownSystem::UpdateLastInterstitialAdTime};
}

FixedAdsCoolDownSystem::~FixedAdsCoolDownSystem()
{
    AdEvents::RewardAdShown -= {this, &FixedAdsCoolDownSystem::TakeRewardAd};
    AdEvents::InterstitialAdShown -= {this, &FixedAdsCoolDownSystem::UpdateLastInterstitialAdTime};
    AdEvents::CrossPromotionAdShown -= {this, &FixedAdsCoolDownSystem::UpdateLastInterstitialAdTime};
}

InterstitialVerdict FixedAdsCoolDownSystem::CheckIntLocationAndCoolDown(const InterstitialOpportunity& opportunity)
{
    // Without game settings there is nothing to judge by, and the ad may come. Settings that are
    // there but list no places refuse it.
    if (!Riredara::GameSettings)
        return {};
    const auto settings = CurrentAdsSettings();
    if (!settings || settings->interstitial.locations.empty())
        return RefuseUnknownLocation();
    if (!opportunity.skipCoolDown) {
        // This goes before the search for the place, so during the start delay even an unknown
        // place is refused with START_DELAY.
        const std::string cause = GetCoolDownCause(*settings, opportunity.isConsecutiveAd);
        if (!cause.empty())
            return {cause};
    }

    const std::string& name = opportunity.location;
    const auto location =
        std::ranges::find(settings->interstitial.locations, name, &QXGameSettings::AdsInterstitialLocation::location);
    if (location == settings->interstitial.locations.end())
        return RefuseUnknownLocation();
    LogAds("Interstitial found location " + name + ", can show = " + Print(location->canShow));
    if (!location->canShow)
        return {"LOCATION_DISABLED"};

    // The second of two comes right after the first, or never.
    const auto last = m_timeSinceLastInterstitialAtLocation.find(name);
    // A place without an entry has shown nothing since this object was made, and is free.
    const bool isFree = opportunity.skipCoolDown || opportunity.isConsecutiveAd
        || last == m_timeSinceLastInterstitialAtLocation.end()
        || Time::SteadyMilliseconds() - last->second > location->cooldown;
    // The popup flag goes out with a LOCATION_COOLDOWN refusal too; the earlier refusals leave it
    // false.
    return {isFree ? "" : "LOCATION_COOLDOWN", location->enableAdBreakPopup};
}

std::string FixedAdsCoolDownSystem::GetCoolDownCause(const QXGameSettings::Ads& settings, bool isConsecutiveAd) const
{
    const std::int64_t now = Time::SteadyMilliseconds();
    const auto sinceStart = static_cast<std::int64_t>(Time::RealSinceStart() * 1000);
    const QXGameSettings::AdsInterstitial& rules = settings.interstitial;
    const bool isFirstStart = BucketUseStats::BootCount() < 2;
    // The wait must be exceeded, not just reached: with last = 10000 and a cooldown of 30000,
    // 40000 is still too early and 40001 is not.
    const auto isOver = [&](std::int64_t last, std::int64_t coolDown) { return last == 0 || now - last > coolDown; };

    // The first start has to pass both delays. With 30000 and 60000, 45 seconds are enough on a
    // later start but not on the first.
    const bool isOverStartDelay =
        sinceStart > rules.startDelay && (!isFirstStart || sinceStart > rules.startDelayFirst);
    const bool isOverRewardCoolDown = isOver(m_timeSinceLastRewardAd, settings.rewardAds.interstitialCoolDown);
    const bool isOverGlobalCoolDown = isOver(m_timeSinceLastInterstitial, rules.globalCooldown);
    LogAds("isOverInterstitialGlobalCooldown " + Print(isOverGlobalCoolDown) + ", isOverStartDelay "
           + Print(isOverStartDelay) + ", isOverRewardInterstitialCooldown " + Print(isOverRewardCoolDown));
    if (!isOverStartDelay)
        return "START_DELAY";
    if (!isOverRewardCoolDown)
        return "REWARD_AD_COOLDOWN";
    // The second of two is spared only this wait; the start delay and the reward wait have already
    // been applied to it.
    return isOverGlobalCoolDown || isConsecutiveAd ? "" : "GLOBAL_COOLDOWN";
}

void FixedAdsCoolDownSystem::TakeRewardAd(const std::string&)
{
    m_timeSinceLastRewardAd = Time::SteadyMilliseconds();
    LogAds("timeSinceLastRewardAd =  " + std::to_string(m_timeSinceLastRewardAd));
}

void FixedAdsCoolDownSystem::UpdateLastInterstitialAdTime(const std::string& location)
{
    Debugger::Assert(!location.empty(), "UpdateLastInterstialAdTime() location is null");
    m_timeSinceLastInterstitial = Time::SteadyMilliseconds();
    // The key must be spelled as in the settings, because the check looks it up by the name it was
    // asked for.
    m_timeSinceLastInterstitialAtLocation[location] = m_timeSinceLastInterstitial;
}
