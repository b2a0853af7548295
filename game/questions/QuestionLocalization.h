#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <string_view>
#include <vector>

struct QuestionLanguage {
    std::string name, nativeName;
    std::string languageCode; // "de", also for players with "de_AT"
    std::string scriptableTag; // what the names of its question sheets end with
    BOOST_DESCRIBE_CLASS(QuestionLanguage, (), (name, nativeName, languageCode, scriptableTag), (), ())
};

// The languages that have questions of their own: resources/SupportedQuestionLanguages.json.
struct QuestionLocalization {
    std::vector<QuestionLanguage> SupportedQuestionLanguages;

    // Null if the player's device speaks none of them.
    const QuestionLanguage* GetSupportedLanguage() const;
    bool IsDeviceLanguageSupported() const;
    bool IsLanguageSupported(std::string_view code) const { return Find(code); }

    static bool IsGameOnEnglish(); // the interface

    BOOST_DESCRIBE_CLASS(QuestionLocalization, (), (SupportedQuestionLanguages), (), ())

private:
    const QuestionLanguage* Find(std::string_view code) const;
};
