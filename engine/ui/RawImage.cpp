/*
 * Draws one image stretched over its rectangle: what a camera sees, else a texture, which may
 * first have to be made from a picture.
 */
#include "engine/ui/RawImage.h"

#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RenderTarget.h"

void RawImage::SetTexture(std::shared_ptr<const Texture> texture)
{
    m_texture = std::move(texture);
    m_picture = nullptr;
}

void RawImage::SetPicture(std::shared_ptr<const Picture> picture)
{
    m_picture = std::move(picture);
    m_texture = nullptr;
}

void RawImage::Paint(FlatPainter& painter, const Rect& rect)
{
    // SetTexture also lets go of m_picture, so each picture is converted once and not at every
    // Paint.
    if (m_picture)
        SetTexture(std::make_shared<Texture>(*m_picture, true));
    const Texture* const shown = m_camera && m_camera->Picture() ? &m_camera->Picture()->Result() : m_texture.get();
    if (shown)
        painter.Image(*shown, (rect.Min() + rect.Max()) / 2.0f, rect.Size(), Tint());
}
