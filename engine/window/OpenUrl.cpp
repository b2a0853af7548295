/*
 * Hands pages, store entries and mails to the system through SDL. OpenMail builds a mail address
 * with subject and body and passes it to OpenUrl, which refuses other schemes with an error in the
 * log. A simulated run only logs what it would open.
 */
#include "engine/window/OpenUrl.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"

#include <SDL.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <initializer_list>
#include <string_view>
#include <strings.h>

namespace {

// With everything but plain letters and digits as numbers, as addresses need it.
std::string Escaped(std::string_view text)
{
    std::string escaped;
    for (const char letter : text) {
        // Room for the percent sign, two digits and the closing zero: a blank becomes %20. Letters
        // beyond ASCII are escaped byte by byte.
        char number[4];
        // Without the cast, a byte above 127 may be negative and would print as more than two
        // digits.
        std::snprintf(number, sizeof number, "%%%02X", static_cast<unsigned char>(letter));
        const bool isPlain = std::isalnum(static_cast<unsigned char>(letter)) || letter == '-' || letter == '.';
        escaped += isPlain ? std::string(1, letter) : number;
    }
    return escaped;
}

} // namespace

void OpenMail(const std::string& recipient, const std::string& subject, const std::string& body)
{
    OpenUrl("mailto:" + recipient + "?subject=" + Escaped(subject) + "&body=" + Escaped(body));
}

void OpenUrl(const std::string& address)
{
    const auto startsWith = [&](std::string_view scheme) {
        return strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0;
    };
    if (!std::ranges::any_of(std::initializer_list<std::string_view>{"http://", "https://", "market://", "mailto:"},
                             startsWith))
        Log::Error("an address that is no page, store or mail was not opened: " + address);
    else if (Time::IsSimulated())
        Log::Message("Opens " + address);
    else if (SDL_OpenURL(address.c_str()) != 0)
        Log::Error("opening " + address + " failed: " + SDL_GetError());
}
