/*
 * Turns presses and pointer positions into values for listeners. A press or release reaches
 * DownActions or UpActions through ProcessInput, and between the two OnFrame calls UpdateControl,
 * where each kind of control works out its own value and gives it to Output. Output drops what has
 * hardly changed and tells the listeners of the rest. All kinds share the press position, which
 * some of them move while the finger is down. The widget at the end hands its visuals to the stick
 * and keeps itself as wide as the stick's settings say.
 */
#include "toolkit/extras/movement/QXVirtualControls.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"
#include "toolkit/MathHelper.h"
#include "toolkit/touch/ControlUtils.h"

#include <glm/gtx/norm.hpp>

#include <algorithm>
#include <cstdio>

namespace {

// Its root is 0.00001, the smallest distance between two outputs that is still sent.
constexpr float Unchanged = 1e-10f; // the square of a difference that nobody feels

} // namespace

void QXControlBase::OnCreated()
{
    QXGameplay::TouchArea::Input += {this, &QXControlBase::TakeInput};
}

void QXControlBase::OnDestroyed()
{
    // Listeners must not be left in a press that nobody will end. Naming the base class passes by
    // the overrides, so a stick's visuals are not touched here.
    if (m_mouseDown)
        QXControlBase::UpActions();
}

void QXControlBase::OnFrame()
{
    UpdateControl(Pointer(), static_cast<float>(Display::Get().size.x));
}

glm::vec2 QXControlBase::Pointer() const
{
    // Presses and frames both take their position from here, so the differences between them are
    // in one unit.
    return GetControlSettings().useDPI ? ControlUtils::GetScaledMousePos() : Input::PointerPosition();
}

void QXControlBase::TakeInput(PressType press)
{
    ProcessInput(press, Pointer());
}

void QXControlBase::ProcessInput(PressType inputType, const glm::vec2& pointerPosition)
{
    if (inputType == PressType::DOWN)
        DownActions(pointerPosition);
    else
        UpActions();
}

void QXControlBase::ForEach(auto&& tell) const
{
    for (const Ref<IVirtualControllable>& each : std::vector(m_controllables)) // one may leave meanwhile
        if (each)
            tell(*each);
}

void QXControlBase::RegisterControllable(IVirtualControllable* controllable)
{
    if (!controllable)
        return;
    if (std::ranges::find(m_controllables, controllable) == m_controllables.end())
        m_controllables.emplace_back(controllable);
    // Whoever joins during a press has missed its start, so it is told now.
    if (m_mouseDown)
        controllable->ControlStart();
}

void QXControlBase::DeregisterControllable(IVirtualControllable* controllable)
{
    // It hears a stop even if no finger is down, and before it leaves the list, as no later
    // release will reach it.
    if (controllable)
        controllable->ControlStop();
    std::erase(m_controllables, controllable);
}

void QXControlBase::DownActions(const glm::vec2& pointerPosition)
{
    // The position and the flag are set before anyone is told, so a listener that asks for them in
    // ControlStart gets those of this press.
    m_pressPosition = pointerPosition;
    m_mouseDown = true;
    ForEach([](IVirtualControllable& each) { each.ControlStart(); });
}

void QXControlBase::UpActions()
{
    m_mouseDown = false;
    // Listeners get no ControlChanged for this zero, only the stop. The next press is compared
    // with zero again, so it sends nothing until its output differs from that.
    m_rawOutput = m_scaledOutput = {};
    ForEach([](IVirtualControllable& each) { each.ControlStop(); });
}

void QXControlBase::Output(const glm::vec2& output, bool isScaled)
{
    // The comparison is with the last output that was sent, not with that of the last frame, so
    // slow drift adds up: after three steps of 0.000004 the difference is 0.000012, and it is
    // sent.
    if (glm::distance2(output, m_rawOutput) < Unchanged)
        return;
    m_rawOutput = output;
    m_scaledOutput = output * GetControlSettings().outputScale;
    ForEach([&](IVirtualControllable& each) { each.ControlChanged(isScaled ? m_scaledOutput : m_rawOutput); });
}

std::string QXControlBase::ToString() const
{
    char text[256];
    std::snprintf(text, sizeof text,
                  "MouseDown: %s\nPress Position: (%.0f, %.0f, 0)\nRaw Output: (%.2f, %.2f)\n"
                  "Scaled Output: (%.2f, %.2f)\nOutput Magnitude: %.2f\n",
                  m_mouseDown ? "True" : "False", m_pressPosition.x, m_pressPosition.y, m_rawOutput.x, m_rawOutput.y,
                  m_scaledOutput.x, m_scaledOutput.y, glm::length(m_scaledOutput));
    return text;
}

void QXDragControl::UpdateControl(const glm::vec2& pointerPosition, float screenWidth)
{
    if (!IsHeld())
        return;
    const glm::vec2 way = (pointerPosition - m_pressPosition) / screenWidth;
    // The next frame measures from here. On a screen 1000 wide, 20 further to the right gives
    // 0.02, and then 0 if the finger rests.
    m_pressPosition = pointerPosition;
    Output(way, true);
}

void QXOffsetControl::UpdateControl(const glm::vec2& pointerPosition, float screenWidth)
{
    const glm::vec2 offset = (pointerPosition - m_pressPosition) / screenWidth;
    // Half the screen's width counts as the whole way, hence the 2: with a dead zone of 0.05 the
    // finger has to go more than 0.025 of the width.
    if (IsHeld() && 2 * glm::length(offset) > m_settings.deadZoneMin)
        Output(offset, true);
}

void QXVirtualJoystick::DownActions(const glm::vec2& pointerPosition)
{
    // The size becomes the divisor in UpdateControl. Without a press IsHeld stays false, so that
    // division isn't reached; the negated test refuses NaN too.
    if (!(m_settings.joystickSize > 0)) {
        Log::Error("a stick can't have a size of " + std::to_string(m_settings.joystickSize));
        return;
    }
    QXControlBase::DownActions(pointerPosition);
    m_screenOffset = {};
    PlaceVisuals();
}

void QXVirtualJoystick::UpActions()
{
    QXControlBase::UpActions();
    if (m_settings.hideVisualOnUp)
        m_visuals.Hide();
}

void QXVirtualJoystick::UpdateControl(const glm::vec2& pointerPosition, float screenWidth)
{
    if (!IsHeld())
        return;
    m_screenOffset = pointerPosition - m_pressPosition;
    // A size of 0.2 on a screen 1000 wide gives a radius of 100, so a finger 50 away puts out 0.5.
    const float radius = m_settings.joystickSize * screenWidth * 0.5f;
    glm::vec2 output = m_screenOffset / radius;
    const float length = glm::length(output);
    if (length <= m_settings.deadZoneMin) {
        output = {};
    } else if (length >= m_settings.deadZoneMax) {
        // From deadZoneMax on only the direction counts. The knob itself is held back only past
        // the rim: with a radius of 100 and a finger 130 away, its offset is cut to 100, and a
        // stick that follows moves its centre by the other 30.
        output = glm::vec2(MathHelper::Direction({output, 0}));
        if (const float beyond = glm::length(m_screenOffset) - radius; beyond > 0) {
            m_screenOffset = output * radius;
            if (m_settings.followInput)
                m_pressPosition += output * beyond;
        }
    }
    PlaceVisuals();
    if (m_settings.joystickShape == JoystickSettings::JoystickShape::Squared) {
        // On the rim a diagonal has 0.7071 in both parts, which becomes 1, 1. Straight to the
        // right, 1 is first cut to 0.7071 and so stays 1, while 0.5 grows to 0.7071. The knob was
        // placed before this, so its picture keeps to the circle.
        constexpr float Corner = 0.70710677f; // on the rim
        output = glm::clamp(output, -Corner, Corner) / Corner;
    }
    Output(output, false);
}

void QXVirtualJoystick::RegisterUIVisuals(SceneObject* backVisual, SceneObject* handleVisual, Canvas* canvas)
{
    m_visuals = {backVisual, handleVisual, canvas};
    if (IsHeld())
        PlaceVisuals();
}

void QXVirtualJoystick::PlaceVisuals() const
{
    m_visuals.Place(m_pressPosition,
                    m_settings.followInput ? Input::PointerPosition() : m_pressPosition + m_screenOffset);
}

void JoystickWidget::OnEnabled()
{
    m_canvas = Owner()->GetInParents<Canvas>();
    m_virtualJoystick = World::Get().FindFirst<QXVirtualJoystick>();
    if (m_virtualJoystick)
        m_virtualJoystick->RegisterUIVisuals(m_background.Get(), m_handle.Get(), m_canvas.Get());
}

void JoystickWidget::OnFrame()
{
    // This is done each frame because the settings and the canvas can change: a size of 0.2 on a
    // canvas 1920 wide makes a square of 384.
    if (m_virtualJoystick && m_canvas)
        Rect::Of(Owner())->SetSize(
            glm::vec2(m_virtualJoystick->Settings().joystickSize * Rect::Of(m_canvas->Owner())->Size().x));
}

void JoystickWidget::OnDisabled()
{
    // The stick may outlive this widget, so it has to let go of the visuals.
    if (m_virtualJoystick)
        m_virtualJoystick->RegisterUIVisuals(nullptr, nullptr, nullptr);
}
