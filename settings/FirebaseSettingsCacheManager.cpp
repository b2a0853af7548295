/*
 * Keeps the last known remote values in memory, backed by a JSON file in the data folder. The
 * first Get reads the file, unless SaveSettings has filled the memory before; from then on the
 * file is only written.
 */
#include "settings/FirebaseSettingsCacheManager.h"

#include "boot/Debugger.h"
#include "engine/fields/Records.h"
#include "engine/storage/Files.h"

namespace {

std::filesystem::path CacheFile()
{
    return Files::DataFolder() / FirebaseSettingsCacheManager::CACHE_FILE_NAME;
}

} // namespace

std::string FirebaseSettingsCacheManager::Get(const std::string& key)
{
    if (!m_cachedSettings)
        LoadSettings();
    const auto found = m_cachedSettings->find(key);
    return found == m_cachedSettings->end() ? "" : found->second;
}

void FirebaseSettingsCacheManager::LoadSettings()
{
    m_cachedSettings.emplace(); // a file that is missing or damaged is not looked for again
    const auto text = Files::Read(CacheFile());
    if (!text) {
        Debugger::Log("Firebase cache settings file not found", SharedSystems::FIREBASE);
        return;
    }
    try {
        // Read into a local table first, so that an error halfway leaves the empty one in place
        // rather than half of the values.
        RemoteConfiguration::Values settings;
        ReadRecordOrThrow(*text, settings);
        m_cachedSettings = std::move(settings);
    } catch (const ReadError& error) {
        Debugger::Warning("Failed to load cached Firebase settings. Exception: " + error.text, SharedSystems::FIREBASE);
    }
}

void FirebaseSettingsCacheManager::SaveSettings(const RemoteConfiguration::Values& settings)
{
    // Memory comes first, so this run has the new values even if the file can't be written.
    m_cachedSettings = settings;
    const std::string text = WriteRecord(settings);
    if (Files::Replace(CacheFile(), text))
        Debugger::Log("Saved/Updated firebase cached settings : " + text, SharedSystems::FIREBASE);
    else
        Debugger::Warning("Failed to save Firebase settings to cache. Exception: the file can't be written",
                          SharedSystems::FIREBASE);
}
