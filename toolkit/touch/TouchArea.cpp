/*
 * Takes the click from a press once it is dragged too far from its start, by default 108 pixels on
 * a screen 1080 wide; moving back doesn't return it.
 */
#include "toolkit/touch/TouchArea.h"

#include "engine/window/Display.h"

#include <glm/geometric.hpp>

void TouchArea::OnDrag(PointerEvent& press)
{
    const float dragged = glm::distance(press.position, press.pressPosition);
    if (dragged >= m_clickThreshold * static_cast<float>(Display::Get().size.x))
        press.isEligibleForClick = false;
}
