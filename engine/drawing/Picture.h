#pragma once

#include <glm/vec2.hpp>

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// A picture in memory: red, green, blue and opacity, a byte each, the top row first.
struct Picture {
    glm::ivec2 size{0};
    std::vector<std::uint8_t> pixels;

    Picture() = default;
    explicit Picture(glm::ivec2 sizeInPixels)
        : size(sizeInPixels)
        , pixels(static_cast<std::size_t>(size.x) * static_cast<std::size_t>(size.y) * 4)
    {
    }

    // What comes from outside must neither fill the memory nor hold up the game.
    static constexpr unsigned LongestSide = 4096;
    static constexpr std::size_t LargestFile = 8 << 20;

    // From the bytes of a PNG or JPEG file; empty if they are none, and then the problem says why.
    static Picture Decode(std::string_view bytes, std::string* problem = nullptr);
    bool IsEmpty() const { return pixels.empty(); }

    // False, and an error in the log, if the file can't be written.
    bool SavePng(const std::filesystem::path& file) const;
};

// How much of the second picture the first one of the same size has, from 0 to 1: the share of its opaque pixels that
// differ by no more than the tolerance in each of their four bytes. Where the second one shows nothing, the first may
// show anything. The second one can be looked at so many pixels to the right and down.
float Likeness(const Picture& a, const Picture& b, int tolerance = 0, glm::ivec2 shift = glm::ivec2(0));
