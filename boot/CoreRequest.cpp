/*
 * Builds texts a request is sent with: the names of its headers, and its address, to which a GET
 * adds the escaped query.
 */
#include "boot/CoreRequest.h"

#include <array>

namespace {

// The publisher's servers know this way of escaping, and no other.
std::string Escape(std::string_view text)
{
    constexpr std::string_view Escaped = "@&;:<>=?'/\\!#%+$,{}|^[]\"`";
    std::string escaped;
    for (const char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        // A space becomes a plus and a plus becomes %2b, so they stay apart: "a b/c" gives
        // "a+b%2fc".
        if (letter == ' ')
            escaped += '+';
        else if (byte < 32 || byte > 126 || Escaped.find(letter) != Escaped.npos)
            escaped += {'%', "0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
        else
            escaped += letter;
    }
    return escaped;
}

} // namespace

std::string CoreRequestHeader::NameOf(RequestHeader type)
{
    // In the order of RequestHeader; CUSTOM_HEADER lies past the end and gets an empty name.
    constexpr std::array Names = {"User-Agent",      "Accept", "Content-Type", "Authorization",
                                  "Accept-Language", "Cookie", "Referer"};
    const auto index = static_cast<std::size_t>(type);
    return index < Names.size() ? Names[index] : "";
}

std::string CoreRequest::Address() const
{
    std::string address = GetAuthURLPrefix();
    if (method != RequestMethod::GET || !authPayload)
        return address;
    char separator = '?';
    for (const auto& [key, value] : *authPayload) {
        // A key without a value is sent with the word null.
        address += separator + Escape(key) + '=' + Escape(value.value_or("null"));
        separator = '&';
    }
    return address;
}
