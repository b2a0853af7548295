/*
 * Puts pictures and raw rows of bytes into a texture of fixed size on the graphics card. The
 * constructors reserve the storage with all its levels, and Write fills parts of level 0; the
 * smaller levels follow only when MakeMipmaps runs. The methods here bind the texture to a unit
 * and leave it bound, so they replace what was bound there before.
 */
#include "engine/drawing/Texture.h"

#include <algorithm>
#include <bit>

Texture::Texture(glm::ivec2 size, GLenum format, bool mipmaps)
    : m_size(size)
{
    // Halving down to 1 takes as many levels as the longer side has binary digits: 300 by 200 gets
    // 9, from 300 over 150 and 75 down to 1.
    const int levels = mipmaps ? std::bit_width(static_cast<unsigned>(std::max(size.x, size.y))) : 1;
    const bool isDepth = format == GL_DEPTH_COMPONENT24;
    glBindTexture(GL_TEXTURE_2D, m_name);
    glTexStorage2D(GL_TEXTURE_2D, levels, format, size.x, size.y);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (isDepth) // read with a sampler2DShadow: how far a point is lit
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
}

Texture::Texture(const Picture& picture, bool mipmaps)
    : Texture(picture.size, GL_RGBA8, mipmaps)
{
    Write(picture, {0, 0}, picture.size);
    if (mipmaps)
        MakeMipmaps();
}

void Texture::Bind(int unit) const
{
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, m_name);
}

void Texture::Write(glm::ivec2 at, glm::ivec2 size, GLenum layout, const void* bytes, GLenum type)
{
    glBindTexture(GL_TEXTURE_2D, m_name);
    // By default a row starts at a multiple of 4 bytes, so 5 pixels of GL_RED would be read as 8
    // bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, size.x, size.y, layout, type, bytes);
}

void Texture::Write(const Picture& picture, glm::ivec2 low, glm::ivec2 high)
{
    Picture turned(high - low); // bottom row first, and colours times opacity
    std::uint8_t* to = turned.pixels.data();
    for (int y = low.y; y < high.y; ++y)
        for (int x = low.x; x < high.x; ++x, to += 4) {
            // A picture has its top row first: of 4 rows, y 0 reads row 3.
            const auto pixel = static_cast<std::size_t>((picture.size.y - 1 - y) * picture.size.x + x);
            const std::uint8_t* const from = &picture.pixels[pixel * 4];
            // Adding 127 rounds to the nearest: 100 at opacity 130 becomes 51, not 50.
            for (std::size_t part = 0; part < 3; ++part)
                to[part] = static_cast<std::uint8_t>((from[part] * from[3] + 127) / 255);
            to[3] = from[3];
        }
    Write(low, turned.size, GL_RGBA, turned.pixels.data());
}

void Texture::MakeMipmaps()
{
    glBindTexture(GL_TEXTURE_2D, m_name);
    glGenerateMipmap(GL_TEXTURE_2D);
}
