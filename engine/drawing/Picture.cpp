#include "engine/drawing/Picture.h"

#include "engine/core/Log.h"

#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

#include <glm/common.hpp>

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <memory>

Picture Picture::Decode(std::string_view bytes, std::string* problem)
{
    const auto* const start = reinterpret_cast<const stbi_uc*>(bytes.data());
    const int length = static_cast<int>(std::min<std::size_t>(bytes.size(), std::numeric_limits<int>::max()));
    glm::ivec2 size(0);
    int channels = 0;
    std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> decoded(nullptr, stbi_image_free);
    const bool isPicture = stbi_info_from_memory(start, length, &size.x, &size.y, &channels);
    const bool isTooLarge = std::max(size.x, size.y) > LongestSide;
    if (isPicture && !isTooLarge)
        decoded.reset(stbi_load_from_memory(start, length, &size.x, &size.y, &channels, 4));
    if (!decoded) {
        if (problem)
            *problem = isTooLarge ? "too large" : stbi_failure_reason();
        return {};
    }
    Picture picture(size);
    std::copy_n(decoded.get(), picture.pixels.size(), picture.pixels.begin());
    return picture;
}

bool Picture::SavePng(const std::filesystem::path& file) const
{
    if (!IsEmpty() && stbi_write_png(file.c_str(), size.x, size.y, 4, pixels.data(), size.x * 4))
        return true;
    Log::Error("the picture " + file.string() + " can't be written");
    return false;
}

float Likeness(const Picture& a, const Picture& b, int tolerance, glm::ivec2 shift)
{
    if (a.size != b.size || a.IsEmpty())
        return 0;
    const glm::ivec2 last = a.size - 1;
    std::size_t alike = 0;
    for (int y = 0; y <= last.y; ++y)
        for (int x = 0; x <= last.x; ++x) {
            const glm::ivec2 other = glm::clamp(glm::ivec2(x, y) + shift, glm::ivec2(0), last);
            const std::uint8_t* const here = &a.pixels[static_cast<std::size_t>((y * a.size.x + x) * 4)];
            const std::uint8_t* const there = &b.pixels[static_cast<std::size_t>((other.y * a.size.x + other.x) * 4)];
            int apart = 0;
            for (int part = 0; part < 4; ++part)
                apart = std::max(apart, std::abs(here[part] - there[part]));
            alike += apart <= tolerance;
        }
    return static_cast<float>(alike) / static_cast<float>(a.pixels.size() / 4);
}
