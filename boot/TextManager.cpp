/*
 * Loads language files when they are asked for and flattens their nested JSON into maps by dotted
 * key, so that reading a text is a single search. SetCurrentLanguage chooses the language, has
 * LoadLanguage read it and points m_currentLanguage at its entry in m_languages. The getters read
 * through that pointer and turn to Missing when nothing is found. The pointer may be null, so each
 * of them checks it first.
 */
#include "boot/TextManager.h"

#include "boot/QXConfig.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/fields/Json.h"
#include "engine/storage/Files.h"

#include <boost/describe/enum_to_string.hpp>
#include <boost/json/serialize.hpp>

#include <utility>

namespace {

std::string PathOf(const std::string& languageId)
{
    return "Configs/Localisation/Localisation_" + languageId;
}

std::optional<std::string> ReadLanguageFile(const std::string& languageId)
{
    std::string path = PathOf(languageId);
    // In a forced environment the file with that environment's name at its end goes first; if
    // there is none, the plain one serves.
    if (const CoreConfig* const config = QXConfig::Core(); config && config->IsEnvironmentForced()) {
        const std::string ofEnvironment = path + "_" + boost::describe::enum_to_string(config->Environment(), "");
        if (Resources::Has(ofEnvironment))
            path = ofEnvironment;
    }
    return Resources::Has(path) ? Resources::Read(path) : std::nullopt;
}

} // namespace

bool TextManager::LoadLanguage(const std::string& languageId)
{
    const std::optional<std::string> file = ReadLanguageFile(languageId);
    if (!file)
        return false;
    std::string id;
    LocalisedLanguage language;
    try {
        const boost::json::value root = ParseJson(*file);
        language.version = static_cast<int>(root.as_object().at("version").as_int64());
        // The language is filed under the locale that the file itself names, not under the id that
        // was asked for. A file without one is turned down.
        if (const auto* const locale = root.get_object().if_contains("locale"); locale && locale->is_string())
            id = locale->get_string();
        else
            return false;
        Read(root.get_object().at("text").as_object(), "", language);
    } catch (const std::exception& error) {
        Log::Error(std::string("The text file is not in JSON format, ") + error.what());
        // The locale is read before the texts, so an error after it keeps the language with what
        // was read: without "text" that is a version and no texts.
        if (id.empty())
            return false;
    }
    const auto known = m_languages.find(id);
    // With version 3 known, a file of version 3 or lower changes nothing and one of version 4
    // takes its place.
    if (known != m_languages.end() && known->second.version >= language.version)
        return false;
    // Assigning to an existing entry keeps its address, and a map does not move its entries, so
    // m_currentLanguage stays valid. References handed out by GetAll do not survive such a
    // replacement.
    m_languages[id] = std::move(language);
    return true;
}

void TextManager::SaveLanguageToFile(const std::string& text, const std::string& languageId)
{
    Files::Replace(PathOf(languageId), text);
}

// Goes down through the nested objects and lengthens the prefix: {"HomeScreen": {"Title": "Play"}}
// gives the area "HomeScreen" and the string "HomeScreen.Title".
void TextManager::Read(const boost::json::object& area, const std::string& prefix, LocalisedLanguage& language)
{
    for (const auto& [name, value] : area) {
        const std::string key = prefix + std::string(name);
        // Only names at the top level count for Contains, and lists among them are left out.
        if (prefix.empty() && !value.is_array())
            language.areas.insert(key);
        // Strings, objects and lists are taken; a number, a boolean or null on its own gives no
        // text. Inside a list such entries are kept as their JSON text.
        if (const auto* const text = value.if_string())
            language.strings.emplace(key, *text);
        else if (const auto* const inner = value.if_object())
            Read(*inner, key + ".", language);
        else if (const auto* const list = value.if_array())
            for (const boost::json::value& entry : *list)
                language.arrays[key].emplace_back(entry.is_string() ? std::string(entry.get_string())
                                                                    : boost::json::serialize(entry));
    }
}

void TextManager::SetCurrentLanguage(const std::string& languageId)
{
    // LoadLanguage also returns false for a language that is known and up to date, hence the
    // second question.
    const auto has = [this](const std::string& id) { return LoadLanguage(id) || m_languages.contains(id); };
    // Without an underscore find gives npos and substr the whole id, so the second attempt then
    // asks for the same language again.
    const std::string withoutRegion = languageId.substr(0, languageId.find('_'));
    if (has(languageId))
        m_currentLanguageID = languageId;
    else if (has(withoutRegion))
        m_currentLanguageID = withoutRegion;
    else
        has(m_currentLanguageID = DEFAULT_LANGUAGE_ID);
    if (const auto found = m_languages.find(m_currentLanguageID); found != m_languages.end())
        m_currentLanguage = &found->second;
}

std::string TextManager::Get(std::string_view key, std::string_view defaultValue) const
{
    if (m_currentLanguage)
        if (const auto found = m_currentLanguage->strings.find(key); found != m_currentLanguage->strings.end())
            return found->second;
    // An empty default counts as none, so a caller cannot ask for an empty text in this way.
    return defaultValue.empty() ? Missing(key) : std::string(defaultValue);
}

// What the player reads then; plays by script end with it.
std::string TextManager::Missing(std::string_view key) const
{
    // Without a language every lookup would miss, so only a gap in a loaded one is logged.
    if (m_currentLanguage)
        Log::Error("There is no text \"" + std::string(key) + "\" in the language \"" + m_currentLanguageID + "\"");
    return FALLBACK_TEXT;
}

bool TextManager::Contains(std::string_view key) const
{
    return m_currentLanguage && m_currentLanguage->areas.contains(key);
}

const std::vector<std::string>& TextManager::GetAll(std::string_view arrayKey) const
{
    // GetAll returns a reference, so the empty answer needs an object that outlives the call.
    static const std::vector<std::string> None;
    if (!m_currentLanguage)
        return None;
    const auto found = m_currentLanguage->arrays.find(arrayKey);
    return found == m_currentLanguage->arrays.end() ? None : found->second;
}

std::string TextManager::Get(std::string_view arrayKey, int index) const
{
    const std::vector<std::string>& all = GetAll(arrayKey);
    // Of three entries 0 to 2 are valid; a negative index, one past the end or an unknown key
    // gives the fallback text.
    return index >= 0 && index < Count(arrayKey) ? all[static_cast<std::size_t>(index)] : Missing(arrayKey);
}

std::string TextManager::GetRandom(std::string_view arrayKey) const
{
    const int count = Count(arrayKey);
    // An empty or unknown list is caught first, so no index is drawn from nothing.
    return count > 0 ? Get(arrayKey, Random::Index(count)) : Missing(arrayKey);
}
