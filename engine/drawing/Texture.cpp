#include "engine/drawing/Texture.h"

#include <algorithm>
#include <bit>

Texture::Texture(glm::ivec2 size, GLenum format, bool mipmaps)
    : m_size(size)
{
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
    Picture turned(picture.size); // bottom row first, and colours times opacity
    const std::size_t row = static_cast<std::size_t>(picture.size.x) * 4;
    for (std::size_t i = 0; i < turned.pixels.size(); i += 4) {
        const std::uint8_t* const from = &picture.pixels[turned.pixels.size() - row - i + 2 * (i % row)];
        for (std::size_t part = 0; part < 3; ++part)
            turned.pixels[i + part] = static_cast<std::uint8_t>((from[part] * from[3] + 127) / 255);
        turned.pixels[i + 3] = from[3];
    }
    Write({0, 0}, picture.size, GL_RGBA, turned.pixels.data());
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
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, size.x, size.y, layout, type, bytes);
}

void Texture::MakeMipmaps()
{
    glBindTexture(GL_TEXTURE_2D, m_name);
    glGenerateMipmap(GL_TEXTURE_2D);
}
