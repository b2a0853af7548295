#include "engine/core/Colour.h"

#include <charconv>

std::optional<Colour> Colour::Parse(std::string_view text)
{
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
        return {};
    std::uint32_t number = 0;
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data() + 1, end, number, 16);
    if (error != std::errc() || stop != end)
        return {};
    return text.size() == 7 ? Colour(number) : Colour(number >> 8, static_cast<float>(number & 255) / 255);
}
