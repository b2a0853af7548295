#pragma once

#include "settings/FirebaseCoreSettingsManager.h"

#include <algorithm>

// What the publisher has tuned about ads; null as long as there are no settings.
inline std::shared_ptr<const QXGameSettings::Ads> CurrentAdsSettings()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    return {settings, settings ? &settings->ads : nullptr};
}

// How long the player may have to wait for an ad, in seconds: as the settings say in milliseconds, but whatever they
// say, not for ever.
inline double WaitSeconds(std::int64_t milliseconds)
{
    constexpr std::int64_t Longest = 60000;
    return static_cast<double>(std::clamp<std::int64_t>(milliseconds, 0, Longest)) / 1000;
}
