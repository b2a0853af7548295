/*
 * Paints the panel, then a triangle from its lower or upper edge towards the speaker's mouth.
 */
#include "engine/ui/Bubble.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/ui/Canvas.h"

#include <glm/common.hpp>

#include <algorithm>
#include <array>

void Bubble::Paint(FlatPainter& painter, const Rect& rect)
{
    Panel::Paint(painter, rect);
    const Camera* const camera = Camera::Main();
    // Only a speaker without a rectangle needs the camera to find its place on the screen.
    if (!m_speaker || (!camera && !Rect::Of(m_speaker.Get())))
        return;
    const glm::vec3 mouth = m_speaker->WorldMatrix() * glm::vec4(m_mouth, 1);
    const glm::vec3 onScreen = Rect::Of(m_speaker.Get()) ? mouth : camera->WorldToScreen(mouth);
    const glm::vec2 target = Canvas::ToLocal(rect, onScreen);

    constexpr float FromCorner = 60, HalfWidth = 22, Longest = 56;
    const glm::vec2 min = rect.Min() + FromCorner, max = rect.Max() - FromCorner;
    // A panel 100 wide around 0 has min.x 10 and max.x -10; clamp needs them in order, so the root
    // lands on 10.
    const float root = glm::clamp(target.x, min.x, std::max(min.x, max.x));
    const bool isBelow = target.y < (min.y + max.y) / 2;
    const float edge = isBelow ? rect.Min().y + 4 : rect.Max().y - 4;
    // With the edge at -96, a target at -300 gives a tip at -152.
    const float tip = isBelow ? std::max(target.y, edge - Longest) : std::min(target.y, edge + Longest);
    painter.Polygon(std::array{glm::vec2(root - HalfWidth, edge), glm::vec2(root + HalfWidth, edge),
                               glm::vec2(glm::mix(root, target.x, 0.6f), tip)},
                    5, Tint());
}
