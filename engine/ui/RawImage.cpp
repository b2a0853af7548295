#include "engine/ui/RawImage.h"

#include "engine/drawing/FlatPainter.h"

void RawImage::Paint(FlatPainter& painter, const Rect& rect)
{
    if (m_texture)
        painter.Image(*m_texture, (rect.Min() + rect.Max()) / 2.0f, rect.Size(), Tint());
}
