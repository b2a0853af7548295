/*
 * Adds 64-bit integers and booleans to the stored settings, kept there as strings and ints. The
 * setters do not flush.
 */
#pragma once

#include "engine/core/ParseNumber.h"
#include "engine/storage/StoredSettings.h"

#include <cstdint>
#include <string>

// Long numbers, as text, and switches among the stored settings.
struct StoredSettingsExtension {
    static std::int64_t GetLong(std::string_view key, std::int64_t defaultValue)
    {
        const std::string text = StoredSettings::Get().GetString(key);
        // Empty text gives the default, but text that is no number gives 0.
        return text.empty() ? defaultValue : ParseNumber<std::int64_t>(text).value_or(0);
    }
    static void SetLong(std::string_view key, std::int64_t value)
    {
        StoredSettings::Get().SetString(key, std::to_string(value));
    }
    static bool GetBool(std::string_view key, bool defaultValue)
    {
        // Only 1 counts as true; a stored 2 reads as false.
        return StoredSettings::Get().GetInt(key, defaultValue) == 1;
    }
    static void SetBool(std::string_view key, bool value) { StoredSettings::Get().SetInt(key, value); }
};
