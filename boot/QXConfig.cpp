/*
 * Reads the configuration on first need and hands out one shared object, or the one that Use has
 * set; the rest derives texts and tables from its records. The lock covers the pointer and the
 * reading, not later access to the values.
 */
#include "boot/QXConfig.h"

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/fields/Records.h"

#include <cctype>
#include <filesystem>
#include <mutex>
#include <optional>
#include <stdexcept>

namespace {

std::optional<QXConfig> s_file;
// Not owned: it points to the content of s_file or to a test's object.
QXConfig* s_used = nullptr;
std::recursive_mutex s_mutex; // log lines of any thread ask whether this is a debug build

} // namespace

QXConfig* QXConfig::Instance()
{
    const std::lock_guard lock(s_mutex);
    if (s_used)
        return s_used;
    if (Resources::Has(FILE_NAME)) {
        // Filled apart, so a record that can't be read leaves s_used null and the next call tries
        // again.
        QXConfig read;
        if (ReadRecord(Resources::Read(FILE_NAME).value_or(""), read))
            s_used = &s_file.emplace(std::move(read));
    }
    if (!s_used)
        Log::Error("Tovalo configuration failed to load and could not be instantiated.");
    return s_used;
}

void QXConfig::Use(QXConfig* config)
{
    const std::lock_guard lock(s_mutex);
    // After nullptr, the next successful read replaces the content of s_file, which ends
    // references into the old one.
    s_used = config;
}

QXConfig& QXConfig::Need()
{
    if (QXConfig* const config = Instance())
        return *config;
    throw std::runtime_error("there is no configuration");
}

std::string BuildConfig::BuildVersion() const
{
    return QXConfig::Core()->m_applicationVersion + "." + std::to_string(BuildNumber());
}

std::string CoreConfig::GameName() const
{
    std::string name;
    // Unsigned, as isalnum must not get a negative char. Each space counts: "A - B" becomes
    // "A__B".
    for (const unsigned char c : m_productName)
        if (std::isalnum(c) || c == '_' || c == ' ')
            name += c == ' ' ? '_' : static_cast<char>(c);
    return name;
}

std::string LoadingConfig::SceneToLoad() const
{
    // Folder and extension go: "Scenes/Game.scene" gives "Game".
    return std::filesystem::path(m_sceneToLoad).stem();
}

std::vector<std::string> LocalisationConfig::SpreadsheetLanguageCodes() const
{
    std::vector<std::string> codes;
    for (const LocalisationLanguage& language : m_supportedLanguages)
        codes.push_back(language.spreadsheetLanguageCode);
    return codes;
}

std::map<std::string, std::vector<std::string>> LocalisationConfig::ExportedLanguages() const
{
    std::map<std::string, std::vector<std::string>> exported;
    // If a code is listed twice, the last entry wins.
    for (const auto& [code, languages] : m_supportedLanguages)
        exported[code] = languages;
    return exported;
}
