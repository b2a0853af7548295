#pragma once

#include "engine/drawing/Texture.h"

#include <optional>

// Something to draw into that is not the screen: a picture that others use as a texture, or the room before the
// interface lies over it.
class RenderTarget {
public:
    struct Options {
        bool depth = false; // and a stencil
        int samples = 1; // for smooth edges; what can't be had is left out
        bool mipmaps = false;
        GLenum format = GL_RGBA8;
    };

    RenderTarget(glm::ivec2 size, Options options);
    explicit RenderTarget(glm::ivec2 size)
        : RenderTarget(size, Options{})
    {
    }

    glm::ivec2 Size() const { return m_texture.Size(); }

    // What is drawn from now on goes here, until another target or the screen begins.
    void Begin() const;
    // With samples or mipmaps the texture shows what was drawn only after this.
    void End();
    const Texture& Result() const { return m_texture; }

    // Shows it between two corners of another target (0 is the screen).
    void CopyTo(GLuint framebuffer, glm::ivec2 from, glm::ivec2 to) const;

    static void BeginScreen(glm::ivec2 size);
    // What the target that is drawn to at the moment holds.
    static Picture Read(glm::ivec2 size);

private:
    Texture m_texture;
    GlFramebuffer m_frame;
    std::optional<GlFramebuffer> m_samples;
    std::optional<GlRenderbuffer> m_colour, m_depth;
    bool m_mipmaps;
};
