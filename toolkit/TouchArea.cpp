/*
 * Turns pointer callbacks into DOWN, UP and CLICKED for the listeners of one shared event; the
 * pressed flag is shared by all areas as well.
 */
#include "toolkit/TouchArea.h"

#include "engine/ui/PointerEvent.h"
#include "engine/window/Display.h"

#include <glm/geometric.hpp>

#include <utility>

void TouchArea::OnPointerDown(PointerEvent& press)
{
    if (!m_supportMultiTouch && s_pressed)
        return;
    m_lastTouchID = press.finger;
    s_pressed = true;
    SendInputEvent(PressType::DOWN);
}

void TouchArea::OnPointerUp(PointerEvent& press)
{
    if (m_supportMultiTouch || press.finger == m_lastTouchID)
        Release();
}

void TouchArea::OnDrag(PointerEvent& press)
{
    const float dragged = glm::distance(press.position, press.pressPosition);
    // Measured straight from where the press began. On a screen 1000 wide, 0.1 means 100; dragging
    // back doesn't restore the click.
    if (dragged >= m_clickThreshold * static_cast<float>(Display::Get().size.x))
        press.isEligibleForClick = false;
}

void TouchArea::OnDisabled()
{
    if (s_pressed)
        Release();
}

void TouchArea::Release()
{
    // Cleared before the event, so listeners to UP already find IsInputDown false.
    s_pressed = false;
    SendInputEvent(PressType::UP);
}
