/*
 * Turns the way from the middle of the stick to the finger into a value no longer than 1 and
 * reports it, in each frame or each fixed step. Presses and releases come from the touch area
 * while the component is enabled, and TakeStickInput drops them while input is switched off. The
 * middle and the knob are kept in pixels, but the dead zone and the size of the stick are shares
 * of the screen's width.
 */
#include "toolkit/extras/movement/VirtualJoystick.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "toolkit/MathHelper.h"

#include <utility>

void VirtualJoystick::RegisterControllable(IJoyControllable* controllable, bool useFixedUpdate)
{
    FingerControl::RegisterControllable(controllable);
    m_useFixedUpdate = useFixedUpdate;
}

void VirtualJoystick::RegisterUIVisuals(SceneObject* backVisual, SceneObject* handleVisual, Canvas* canvas)
{
    m_uiVisuals = backVisual;
    m_uiHandle = handleVisual;
    m_canvas = canvas;
    // The press may have come first, when there were no visuals to place.
    if (m_mouseDown)
        PlaceVisuals();
}

void VirtualJoystick::ResetStickPosition()
{
    if (m_controllable)
        m_controllable->ControlChanged({0, 0});
    m_initialMousePress = Input::PointerPosition();
    m_screenOffset = {};
}

void VirtualJoystick::ToggleInputEnabled(bool inputEnabled)
{
    // The finger's own release would be dropped once input is off, so the hold has to end here.
    if (!inputEnabled && IsHeld())
        Release();
    m_inputEnabled = inputEnabled;
}

void VirtualJoystick::UpdateFollowDistance(float followDistance)
{
    if (followDistance > 0)
        m_joystickSize = followDistance;
    else
        Log::Error("a stick can't go " + std::to_string(followDistance) + " far");
}

void VirtualJoystick::OnEnabled()
{
    QXGameplay::TouchArea::Input += {this, &VirtualJoystick::TakeStickInput};
}

void VirtualJoystick::OnStarted()
{
    // The exchange puts the usual size in first, so a configured one of 0 or less is refused and
    // leaves 0.2 behind.
    UpdateFollowDistance(std::exchange(m_joystickSize, UsualSize)); // unless it makes no sense
    if (!m_controllable)
        m_controllable = Get<IJoyControllable>();
    // The press of a finger that is down already may have been dropped, as input is off until the
    // start.
    if (m_controllable && QXGameplay::TouchArea::IsInputDown())
        Press();
    m_inputEnabled = true;
}

void VirtualJoystick::OnDisabled()
{
    QXGameplay::TouchArea::Input -= {this, &VirtualJoystick::TakeStickInput};
    if (IsHeld())
        m_controllable->ControlStop();
    m_mouseDown = m_moving = false;
}

void VirtualJoystick::TakeStickInput(PressType press)
{
    if (m_inputEnabled)
        TakeInput(press);
}

void VirtualJoystick::Press()
{
    FingerControl::Press();
    m_screenOffset = {};
    PlaceVisuals();
}

void VirtualJoystick::Release()
{
    FingerControl::Release();
    JoystickVisuals{m_uiVisuals, m_uiHandle, m_canvas}.Hide();
}

void VirtualJoystick::OnFixedStep()
{
    if (m_useFixedUpdate)
        Step();
}

void VirtualJoystick::OnFrame()
{
    if (!m_useFixedUpdate)
        Step();
}

void VirtualJoystick::Step()
{
    if (!IsHeld())
        return;
    const auto width = static_cast<float>(Display::Get().size.x);
    m_screenOffset = Input::PointerPosition() - m_initialMousePress;
    const glm::vec2 offset = m_screenOffset / width;
    const float length = glm::length(offset);
    // With m_deadZoneOnlyOnFirstDrag the zone counts until the finger has left it: m_moving then
    // stays set, and small offsets are reported too. Otherwise each return into the zone reports
    // zero.
    if (length > m_deadZone) {
        m_moving = true;
    } else if (!m_deadZoneOnlyOnFirstDrag) {
        m_moving = false;
        m_controllable->ControlChanged({0, 0});
        PlaceVisuals();
        return;
    } else if (!m_moving) {
        return;
    }
    const glm::vec2 value(MathHelper::LimitMagnitude({offset, 0}, m_joystickSize));
    // On a width of 1000 with a size of 0.2, a finger 300 pixels away holds the knob at 200 and
    // reports 1. With m_followInput the middle moves up by the other 100.
    if (length > m_joystickSize) {
        m_screenOffset = value * width;
        if (m_followInput)
            m_initialMousePress = Input::PointerPosition() - m_screenOffset;
    }
    PlaceVisuals();
    Report(value / m_joystickSize);
}

void VirtualJoystick::PlaceVisuals() const
{
    JoystickVisuals{m_uiVisuals, m_uiHandle, m_canvas}.Place(
        m_initialMousePress, m_followInput ? Input::PointerPosition() : m_initialMousePress + m_screenOffset);
}
