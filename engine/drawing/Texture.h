#pragma once

#include "engine/drawing/GlName.h"
#include "engine/drawing/Picture.h"

// A picture on the graphics card. Edges are clamped. Shader coordinates run from (0, 0) at the bottom left, for
// pictures from files as for what was drawn; colours are already multiplied with their opacity, so that edges blend
// cleanly.
class Texture {
public:
    // The format is one with a size, such as GL_RGBA8 or GL_R8. One that is to be drawn small needs mipmaps, and
    // MakeMipmaps after each change.
    Texture(glm::ivec2 size, GLenum format, bool mipmaps = false);
    explicit Texture(const Picture& picture, bool mipmaps = false);

    glm::ivec2 Size() const { return m_size; }
    GLuint Name() const { return m_name; }
    void Bind(int unit) const;

    // Rows without gaps, the bottom one first; layout is what the bytes are, such as GL_RED or GL_RGBA.
    void Write(glm::ivec2 at, glm::ivec2 size, GLenum layout, const void* bytes, GLenum type = GL_UNSIGNED_BYTE);
    // The part of a picture of the same size between two corners, from the bottom left.
    void Write(const Picture& picture, glm::ivec2 low, glm::ivec2 high);
    void MakeMipmaps();

private:
    GlTexture m_name;
    glm::ivec2 m_size;
};
