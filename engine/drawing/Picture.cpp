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
#include <memory>

Picture Picture::Decode(std::string_view bytes)
{
    glm::ivec2 size;
    int channels = 0;
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> decoded(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), static_cast<int>(bytes.size()), &size.x,
                              &size.y, &channels, 4),
        stbi_image_free);
    if (!decoded)
        return {};
    Picture picture(size);
    std::copy_n(decoded.get(), picture.pixels.size(), picture.pixels.begin());
    return picture;
}

bool Picture::SavePng(const std::filesystem::path& file) const
{
    if (!IsEmpty() && stbi_write_png(file.c_str(), size.x, size.y, 4, pixels.data(), size.x * 4))
        return true;
    Log::Error("The picture " + file.string() + " can't be written");
    return false;
}
