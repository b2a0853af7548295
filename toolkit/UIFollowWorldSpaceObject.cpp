/*
 * Keeps a UI object over a target in the room: its world position becomes screen pixels, then a
 * place within the parent's rectangle, moved by an offset.
 */
#include "toolkit/UIFollowWorldSpaceObject.h"

#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"

void UIFollowWorldSpaceObject::SetPosition()
{
    const Camera* const camera = Camera::Main();
    const Rect* const frame = Rect::Of(Owner()->Parent());
    if (!m_followTarget || !camera || !frame)
        return;
    const glm::vec2 onScreen = camera->WorldToScreen(m_followTarget->WorldPosition());
    Owner()->SetPosition(glm::vec3(Canvas::ToLocal(*frame, onScreen) + m_offset, 0));
}
