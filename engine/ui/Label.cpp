/*
 * Lays the text out for its rectangle when asked, and paints that layout from the point its
 * alignment gives.
 */
#include "engine/ui/Label.h"

#include "engine/drawing/FlatPainter.h"

const TextLayout& Label::Layout() const
{
    const glm::vec2 size = Rect::Need(*Owner()).Size();
    TextStyle style = m_style;
    style.colour = Colour(Tint().r, Tint().g, Tint().b); // its opacity must not cost a new layout
    m_layout.SetToFit(m_text, style, {m_breaksLines || m_shrinks ? size.x : 0, m_shrinks ? size.y : 0});
    return m_layout;
}

glm::vec2 Label::Origin() const
{
    const Rect& rect = Rect::Need(*Owner());
    return rect.Min() + m_style.align * rect.Size();
}

void Label::Paint(FlatPainter& painter, const Rect&)
{
    // White, as the layout already holds the colour; only the opacity is added here.
    painter.Text(Layout(), Origin(), Colour(1, 1, 1, Tint().a));
}
