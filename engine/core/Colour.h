#pragma once

#include <glm/vec4.hpp>

#include <cstdint>
#include <optional>
#include <string_view>

// A colour as people see and write it (not linear light); content says "#F2555A" or "#F2555A80" with opacity.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Colour() = default;
    constexpr Colour(float red, float green, float blue, float alpha = 1)
        : r(red)
        , g(green)
        , b(blue)
        , a(alpha)
    {
    }
    // 0xRRGGBB
    constexpr explicit Colour(std::uint32_t hex, float alpha = 1)
        : r(static_cast<float>(hex >> 16 & 255) / 255)
        , g(static_cast<float>(hex >> 8 & 255) / 255)
        , b(static_cast<float>(hex & 255) / 255)
        , a(alpha)
    {
    }

    // "#RRGGBB" or "#RRGGBBAA"; nothing if the text is anything else.
    static std::optional<Colour> Parse(std::string_view text);

    constexpr Colour Mixed(const Colour& other, float share) const
    {
        return {r + (other.r - r) * share, g + (other.g - g) * share, b + (other.b - b) * share,
                a + (other.a - a) * share};
    }
    // As seen through coloured glass.
    constexpr Colour Tinted(const Colour& glass) const { return {r * glass.r, g * glass.g, b * glass.b, a * glass.a}; }
    constexpr Colour Faded(float opacity) const { return {r, g, b, a * opacity}; }
    glm::vec4 Vector() const { return {r, g, b, a}; }

    friend constexpr bool operator==(const Colour&, const Colour&) = default;
};

// Of text, lips and shadows, unless content says otherwise.
inline constexpr Colour Ink(0x3A2F55);
