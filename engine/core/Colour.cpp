/*
 * Parses colour text as one hexadecimal number; its length tells whether opacity is there.
 */
#include "engine/core/Colour.h"

#include "engine/core/ParseNumber.h"

std::optional<Colour> Colour::Parse(std::string_view text)
{
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
        return {};
    const auto number = ParseNumber<std::uint32_t>(text.substr(1), 16);
    if (!number || text.size() == 7)
        return number ? std::optional(Colour(*number)) : std::nullopt;
    // With "#F2555A80", 0x80 gives opacity 128 / 255, about 0.5.
    return Colour(*number >> 8, static_cast<float>(*number & 255) / 255);
}
