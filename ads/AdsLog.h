/*
 * Writes the ad code's log lines under SharedSystems::ADS and turns flags and optional numbers
 * into text.
 */
#pragma once

#include "boot/Debugger.h"
#include "settings/FirebaseCoreSettingsManager.h"

#include <concepts>
#include <optional>
#include <string>

inline void LogAds(const std::string& text)
{
    Debugger::Log(text, SharedSystems::ADS);
}
inline std::string Print(std::same_as<bool> auto value) // a number is none
{
    return value ? "True" : "False";
}
// No value gives an empty string, not a zero.
inline std::string Print(const std::optional<double>& value)
{
    return value ? std::to_string(*value) : std::string();
}
