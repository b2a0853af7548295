#pragma once

#include <charconv>
#include <optional>
#include <string_view>

// The whole text as one number, written the same way in every country; nothing if there is anything else in it. Whole
// numbers can have a base: ParseNumber<int>("ff", 16).
template <class T> std::optional<T> ParseNumber(std::string_view text, auto... base)
{
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base...);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
