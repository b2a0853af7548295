/*
 * Builds names in capitals, with an underscore before a capital only if a small letter has come
 * since the last underscore.
 */
#include "toolkit/extras/StringUtils.h"

#include <cctype>

std::string StringUtils::ConvertToConstCase(std::string_view input)
{
    std::string name;
    bool isInWord = false; // abbreviations such as HTTP are not parted
    for (const char character : input) {
        const auto letter = static_cast<unsigned char>(character);
        // "HTTPServer" has no small letter before the S and becomes HTTPSERVER; "myHTTP" becomes
        // MY_HTTP.
        if (std::isupper(letter) && isInWord) {
            name += '_';
            isInWord = false;
        }
        isInWord |= std::islower(letter) != 0;
        if (!std::isspace(letter))
            name += static_cast<char>(std::toupper(letter));
    }
    return name;
}
