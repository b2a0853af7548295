/*
 * Draws into a texture, through multisampled buffers where samples are asked for and can be had.
 * The constructor builds the framebuffers, Begin binds the one that takes the drawing, and End
 * resolves the samples and renews the mipmaps, so with samples Result and CopyTo come after End.
 * Binding a target replaces the one before; nothing here puts that back.
 */
#include "engine/drawing/RenderTarget.h"

#include <algorithm>

namespace {

GlRenderbuffer Storage(GLenum attachment, GLenum format, glm::ivec2 size, int samples)
{
    GlRenderbuffer buffer;
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    // One sample becomes 0, to match the plain texture: a framebuffer whose attachments differ in
    // samples is incomplete.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
    return buffer;
}

} // namespace

RenderTarget::RenderTarget(glm::ivec2 size, Options options)
    : m_texture(size, options.format, options.mipmaps)
    , m_mipmaps(options.mipmaps)
{
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    const int samples = std::min(options.samples, most);
    glBindFramebuffer(GL_FRAMEBUFFER, m_frame);
    const bool isDepth = options.format == GL_DEPTH_COMPONENT24;
    glFramebufferTexture2D(GL_FRAMEBUFFER, isDepth ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                           m_texture.Name(), 0);
    if (samples > 1) {
        m_samples.emplace();
        glBindFramebuffer(GL_FRAMEBUFFER, *m_samples);
        m_colour = Storage(GL_COLOR_ATTACHMENT0, options.format, size, samples);
    }
    // Joins the framebuffer bound last: the one with samples if it was made, or else the texture's
    // own.
    if (options.depth)
        m_depth = Storage(GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8, size, samples);
}

void RenderTarget::Begin() const
{
    glBindFramebuffer(GL_FRAMEBUFFER, m_samples ? *m_samples : m_frame);
    glViewport(0, 0, Size().x, Size().y);
}

void RenderTarget::End()
{
    if (m_samples) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, *m_samples);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_frame);
        // OpenGL ES resolves samples only between equal rectangles; scaling is left to CopyTo,
        // which reads the resolved texture.
        glBlitFramebuffer(0, 0, Size().x, Size().y, 0, 0, Size().x, Size().y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    if (m_mipmaps)
        m_texture.MakeMipmaps();
}

void RenderTarget::CopyTo(GLuint framebuffer, glm::ivec2 from, glm::ivec2 to) const
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    glBlitFramebuffer(0, 0, Size().x, Size().y, from.x, from.y, to.x, to.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}

void RenderTarget::BeginScreen(glm::ivec2 size)
{
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
}

Picture RenderTarget::Read(glm::ivec2 size)
{
    Picture upsideDown(size), picture(size);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
    const auto row = static_cast<std::ptrdiff_t>(size.x) * 4;
    // OpenGL gives the bottom row first: of three rows, row 2 becomes row 0.
    for (std::ptrdiff_t y = 0; y < size.y; ++y)
        std::copy_n(upsideDown.pixels.begin() + (size.y - 1 - y) * row, row, picture.pixels.begin() + y * row);
    return picture;
}
