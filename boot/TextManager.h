#pragma once

#include <boost/json/fwd.hpp>

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// Every text that the player reads, in the player's language. They stand in resources/Configs/Localisation, one file a
// language, and are asked for by area and name:
//
//     title->SetText(Riredara::Localisation->Get("HomeScreen.Title"));
//
// A language without a file is answered by the same one without its region ("pt_BR" by "pt"), or else by English. A
// label of a template names its text with a UITextLookup.
class TextManager {
public:
    static constexpr const char* FALLBACK_TEXT = "-KEY NOT FOUND-";
    static constexpr const char* DEFAULT_LANGUAGE_ID = "en";

    explicit TextManager(const std::string& deviceLanguage) { SetCurrentLanguage(deviceLanguage); }

    // The default for a missing text, unless it is empty, or else the fallback text.
    std::string Get(std::string_view key, std::string_view defaultValue = {}) const;
    // An area, or a text outside of all areas.
    bool Contains(std::string_view key) const;

    // Texts of which one is drawn or counted: names, praise, excuses.
    std::string Get(std::string_view arrayKey, int index) const;
    std::string GetRandom(std::string_view arrayKey) const;
    int Count(std::string_view arrayKey) const { return static_cast<int>(GetAll(arrayKey).size()); }
    const std::vector<std::string>& GetAll(std::string_view arrayKey) const;

    // What is on the screen already stays as it is.
    void SetCurrentLanguage(const std::string& languageId);
    const std::string& GetCurrentLanguage() const { return m_currentLanguageID; }
    int GetCurrentVersion() const { return m_currentLanguage ? m_currentLanguage->version : 0; } // of its file

    // Reads its file. False if there is none that can be read, or none newer than what is known already.
    bool LoadLanguage(const std::string& languageId);
    bool DoLanguageExist(const std::string& languageId) const { return m_languages.contains(languageId); }

    // For tools that write such a file.
    static void SaveLanguageToFile(const std::string& text, const std::string& languageId);
    static void SaveLanguageStringToFile(const std::string& text, const std::string& languageId)
    {
        SaveLanguageToFile(text, languageId);
    }

private:
    struct LocalisedLanguage {
        int version = 0;
        std::set<std::string, std::less<>> areas;
        std::map<std::string, std::string, std::less<>> strings; // by full key, "HomeScreen.Title"
        std::map<std::string, std::vector<std::string>, std::less<>> arrays;
    };
    static void Read(const boost::json::object& area, const std::string& prefix, LocalisedLanguage& language);
    std::string Missing(std::string_view key) const;

    std::map<std::string, LocalisedLanguage> m_languages;
    const LocalisedLanguage* m_currentLanguage = nullptr;
    std::string m_currentLanguageID;
};
