#pragma once

#include "platform/RemoteConfiguration.h"

#include <optional>
#include <string>

// Keeps the last known remote values in a file, so that a run without the service begins where the last one with it
// left off.
class FirebaseSettingsCacheManager {
public:
    static constexpr const char* CACHE_FILE_NAME = "firebase_settings_cache.json";

    // Empty if there is none.
    std::string Get(const std::string& key);
    // Replaces all that was kept.
    void SaveSettings(const RemoteConfiguration::Values& settings);

private:
    void LoadSettings();

    std::optional<RemoteConfiguration::Values> m_cachedSettings;
};
