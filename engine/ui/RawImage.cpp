#include "engine/ui/RawImage.h"

#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/Texture.h"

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
    if (m_picture)
        SetTexture(std::make_shared<Texture>(*m_picture, true));
    if (m_texture)
        painter.Image(*m_texture, (rect.Min() + rect.Max()) / 2.0f, rect.Size(), Tint());
}
