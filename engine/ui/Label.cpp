#include "engine/ui/Label.h"

#include "engine/drawing/FlatPainter.h"

#include <algorithm>

const TextLayout& Label::Layout() const
{
    const glm::vec2 room = Rect::Need(*Owner()).Size();
    const bool isFitted = m_text == m_layout.Text() && room == m_room && m_style.size == m_fullSize;
    TextStyle style = m_style;
    style.colour = Colour(Tint().r, Tint().g, Tint().b); // its opacity must not cost a new layout
    if (isFitted)
        style.size = m_layout.Style().size;
    const float width = m_breaksLines ? room.x : 0;
    m_layout.Set(m_text, style, width);
    while (!isFitted && style.size > m_smallest && m_smallest > 0
           && (m_layout.Size().x > room.x || m_layout.Size().y > room.y)) {
        style.size = std::max(style.size * 0.95f, m_smallest);
        m_layout.Set(m_text, style, width);
    }
    m_room = room;
    m_fullSize = m_style.size;
    return m_layout;
}

glm::vec2 Label::Origin() const
{
    const Rect& rect = Rect::Need(*Owner());
    return rect.Min() + m_style.align * rect.Size();
}

void Label::Paint(FlatPainter& painter, const Rect&)
{
    painter.Text(Layout(), Origin(), Colour(1, 1, 1, Tint().a));
}
