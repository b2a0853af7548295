/*
 * Paints shadow, lip and face from back to front, the face sunk towards the lip by the depth that
 * was set before.
 */
#include "engine/ui/Panel.h"

#include "engine/drawing/FlatPainter.h"

namespace {

constexpr Colour White(0xFFFFFF), Pale(0xCFC8DF);
constexpr float LeftOfLip = 2; // when the face is down

} // namespace

void Panel::SetState(float depth, float paleness)
{
    m_depth = depth;
    m_paleness = paleness;
    // A lip of 12 at depth 1 gives -10, so 2 of it still show.
    Rect::Need(*Owner()).SetContentOffset({0, m_lip > 0 ? -depth * (m_lip - LeftOfLip) : 0});
}

void Panel::Paint(FlatPainter& painter, const Rect& rect)
{
    const glm::vec2 size = rect.Size(), rest = (rect.Min() + rect.Max()) / 2.0f;
    const glm::vec2 face = rest + rect.ContentOffset();
    const Colour colour = Tint().Mixed(Pale.Faded(Tint().a), m_paleness);
    // A fully pale panel has no lip, whatever m_lip says.
    const float lip = m_lip * (1 - m_paleness);

    if (m_shadowOpacity > 0) {
        const float opacity = m_shadowOpacity * (1 - m_depth / 2) * Tint().a;
        painter.Box(rest - glm::vec2(0, lip + m_shadowDrop), size, m_corner, Ink.Faded(opacity), m_shadowBlur);
    }
    if (lip > 0)
        painter.Box(rest - glm::vec2(0, lip), size, m_corner, colour.Mixed(Ink.Faded(colour.a), 0.38f));
    if (m_light == 0) {
        painter.Box(face, size, m_corner, colour);
        return;
    }
    // A light edge, and the face within.
    const auto lit = [&](float light) { return colour.Mixed(White.Faded(colour.a), light); };
    painter.Box(face, size, m_corner, {lit(0.35f + m_light), colour});
    // This is 2 narrower on either side and 3 lower at the top, with the bottom edges level, so
    // the lighter box shows as a rim above and beside it.
    painter.Box(face - glm::vec2(0, 1.5f), size - glm::vec2(4, 3), m_corner - 2, {lit(m_light), colour});
}
