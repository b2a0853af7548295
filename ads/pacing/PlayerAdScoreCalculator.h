#pragma once

#include "settings/AdSettings.h"

// How much an ad may ask of the player now: less, the more of the last minutes went by in ads, and more, the more the
// ad earns. From 0 to 1, if the settings are sane; a place shows one if the score reaches its threshold.
//
// 0 means that the last minutes were nothing but ads, that there were none yet, or that the settings have no
// "coefficients" by which to judge. Where no ad has ever earned anything, a worthless one has no score at all (it is
// logged as "nan"), and no place shows it. How each score came about stands in the log of ADS.
struct PlayerAdScoreCalculator {
    static double CalculatePlayerAdScore(const QXGameSettings::AdsPlayerAdScore& settings, double impressionRevenue);
};
