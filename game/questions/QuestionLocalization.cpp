/*
 * Matches the device's language code against the languages that have question sheets. The public
 * checks all go through Find, except IsGameOnEnglish, which looks at the language of the interface
 * instead.
 */
#include "game/questions/QuestionLocalization.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "savedata/DeviceSettings.h"

#include <boost/algorithm/string/predicate.hpp>

#include <algorithm>

namespace {

const char* Word(bool truth)
{
    return truth ? "True" : "False";
}

} // namespace

const QuestionLanguage* QuestionLocalization::GetSupportedLanguage() const
{
    return Find(Riredara::Core->device->GetLanguageCode());
}

bool QuestionLocalization::IsDeviceLanguageSupported() const
{
    const std::string code = Riredara::Core->device->GetLanguageCode();
    const bool isSupported = IsLanguageSupported(code);
    Debugger::Log(std::string("IsDeviceLanguageSupported ") + Word(isSupported) + " DeviceGetLanguageCode " + code);
    return isSupported;
}

bool QuestionLocalization::IsGameOnEnglish()
{
    const std::string& language = Riredara::Localisation->GetCurrentLanguage();
    const bool isEnglish = boost::icontains(language, "en");
    Debugger::Log(std::string("IsGameOnEnglish ") + Word(isEnglish) + " currentLanguage " + language);
    return isEnglish;
}

const QuestionLanguage* QuestionLocalization::Find(std::string_view code) const
{
    const auto found = std::ranges::find_if(SupportedQuestionLanguages, [&](const QuestionLanguage& language) {
        // The device's code must begin with the listed one, in upper or lower case: "de_AT" finds
        // "de", but "de" would not find a listed "de_AT". The first match in the list wins.
        return boost::istarts_with(code, language.languageCode); // Turkish in Germany is "tr_DE"
    });
    // Points into SupportedQuestionLanguages, so it holds only as long as that list isn't changed.
    return found == SupportedQuestionLanguages.end() ? nullptr : &*found;
}
