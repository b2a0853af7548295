/*
 * Draws the shown share of a picture or a plain box, from one side by clipping the picture or by
 * making the box smaller.
 */
#include "engine/ui/Image.h"

#include "engine/drawing/FlatPainter.h"

#include <glm/common.hpp>

void Image::Paint(FlatPainter& painter, const Rect& rect)
{
    if (m_fill <= 0)
        return;
    const Artwork* const artwork = m_picture.Get();
    const glm::vec2 min = rect.Min(), max = rect.Max();
    glm::vec2 seenMin = min, seenMax = max;
    switch (m_fillFrom) {
    // From the left, a rectangle from 0 to 200 with a fill of 0.25 is seen from 0 to 50.
    case FillFrom::Left: seenMax.x = glm::mix(min.x, max.x, m_fill); break;
    case FillFrom::Right: seenMin.x = glm::mix(max.x, min.x, m_fill); break;
    case FillFrom::Bottom: seenMax.y = glm::mix(min.y, max.y, m_fill); break;
    case FillFrom::Top: seenMin.y = glm::mix(max.y, min.y, m_fill); break;
    case FillFrom::Middle: break;
    }
    const FlatPainter::Scope scope(painter);
    if (m_fillFrom == FillFrom::Middle)
        painter.ClipPie((min + max) / 2.0f, 0, m_fill);
    else if (artwork && m_fill < 1)
        painter.Clip(seenMin, seenMax);
    // The picture is given its full size whatever the fill, so it is cut and not squeezed.
    if (artwork)
        artwork->Draw(painter, (min + max) / 2.0f, max - min, Tint());
    else // grows with both ends round
        painter.Box((seenMin + seenMax) / 2.0f, seenMax - seenMin, m_corner, Tint());
}
