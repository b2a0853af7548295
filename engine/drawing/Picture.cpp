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

#include <algorithm>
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
