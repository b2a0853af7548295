#pragma once

#include "ads/pacing/AdsCoolDownSystem.h"
#include "settings/AdSettings.h"

#include <cstdint>
#include <map>

// Lets some time pass after the start, after each ad, and after the last one at the same place.
class FixedAdsCoolDownSystem : public AdsCoolDownSystem {
public:
    FixedAdsCoolDownSystem();
    ~FixedAdsCoolDownSystem() override;

    InterstitialVerdict CheckIntLocationAndCoolDown(const InterstitialOpportunity& opportunity) override;

private:
    std::string GetCoolDownCause(const QXGameSettings::Ads& settings, bool isConsecutiveAd) const;
    void TakeRewardAd(const std::string& location);
    void UpdateLastInterstitialAdTime(const std::string& location);

    // Steady milliseconds, so that no player turns them by the clock; 0 for never.
    std::int64_t m_timeSinceLastRewardAd = 0;
    std::int64_t m_timeSinceLastInterstitial = 0;
    std::map<std::string, std::int64_t> m_timeSinceLastInterstitialAtLocation;
};
