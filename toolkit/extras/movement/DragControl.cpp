/*
 * Turns a finger on the touch area into offsets for one controllable. TakeInput starts and ends
 * the hold; in each frame Offset measures from the stored starting point. DragControl moves that
 * point up after each report, OffsetControl leaves it.
 */
#include "toolkit/extras/movement/DragControl.h"

#include "engine/input/Input.h"
#include "engine/window/Display.h"

#include <glm/geometric.hpp>

void FingerControl::OnCreated()
{
    QXGameplay::TouchArea::Input += {this, &FingerControl::TakeInput};
}

void FingerControl::TakeInput(PressType press)
{
    // Letting go counts even without a controllable, so that no hold is left over for the next
    // one.
    if (press == PressType::UP)
        Release();
    else if (m_controllable)
        Press();
}

void FingerControl::Press()
{
    m_mouseDown = true;
    m_controllable->ControlStart();
    m_initialMousePress = Input::PointerPosition();
}

void FingerControl::Release()
{
    m_mouseDown = m_moving = false;
    if (m_controllable)
        m_controllable->ControlStop();
}

void FingerControl::ResetOffset()
{
    if (m_mouseDown)
        m_initialMousePress = Input::PointerPosition();
}

std::optional<glm::vec2> FingerControl::Offset()
{
    if (!IsHeld())
        return {};
    const glm::vec2 offset =
        (Input::PointerPosition() - m_initialMousePress) / static_cast<float>(Display::Get().size.x);
    // Stays set until Release, so the dead zone counts once a press: at 0.05 and 1000 pixels of
    // width, more than 50 pixels.
    m_moving |= glm::length(offset) > m_deadZone;
    return m_moving ? std::optional(offset) : std::nullopt;
}

void DragControl::OnFrame()
{
    if (const auto offset = Offset()) {
        Report(*offset);
        ResetOffset();
    }
}

void OffsetControl::OnStarted()
{
    // A press from before this object subscribed never reached TakeInput, so it is made up for
    // here.
    if (m_controllable && QXGameplay::TouchArea::IsInputDown())
        Press();
}

void OffsetControl::OnFrame()
{
    if (const auto offset = Offset())
        Report(*offset);
}
