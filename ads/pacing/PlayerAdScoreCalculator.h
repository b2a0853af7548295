#pragma once

#include "settings/AdSettings.h"

// How much an ad may ask of the player now: less, the more of the last minutes went by in ads, and more, the more the
// ad earns. From 0 to 1, if the settings are sane.
struct PlayerAdScoreCalculator {
    static double CalculatePlayerAdScore(const QXGameSettings::AdsPlayerAdScore& settings, double impressionRevenue);
};
