/*
 * Puts the object where the main camera sees the target, measured on the canvas or else on the
 * parent, with the offset added.
 */
#include "toolkit/widgets/UIFollowWorldSpaceObject.h"

#include "toolkit/extras/CanvasPositioningExtensions.h"

void UIFollowWorldSpaceObject::SetPosition()
{
    const Camera* const camera = Camera::Main();
    const Rect* const frame = Rect::Of(m_canvas ? m_canvas->Owner() : Owner()->Parent());
    // Until all three are there the object stays where it is.
    if (!m_followTarget || !camera || !frame)
        return;
    const glm::vec2 place =
        CanvasPositioningExtensions::WorldToCanvasPosition(*frame, m_followTarget->WorldPosition(), *camera);
    Owner()->SetPosition(glm::vec3(place + m_offset, 0));
}
