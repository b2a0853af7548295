/*
 * Turns the drags of a pointer into a pitch and a yaw that stay within limits. Follow, called once
 * a frame, measures how far the pointer went since the last call and hands the degrees to Turn,
 * which clamps them. OfferAim goes the opposite way, from a point in the room to the drag that
 * would aim at it.
 */
#include "toolkit/touch/FingerAim.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/script/Moves.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Display.h"
#include "toolkit/extras/OnScreenIndicators.h"
#include "toolkit/touch/QXInput.h"

#include <glm/common.hpp>

#include <cmath>
#include <utility>

FingerAim::FingerAim(const glm::vec3& eulerAngles, const glm::vec2& min, const glm::vec2& max,
                     const glm::vec2& degreesPerScreen)
    : m_angles(eulerAngles)
    , m_min(min)
    , m_max(max)
    , m_degreesPerScreen(degreesPerScreen)
{
    for (int axis = 0; axis < 2; ++axis) { // 350 is near -10
        const float middle = (min[axis] + max[axis]) / 2;
        // Takes the turn of the angle that lies nearest to the middle of the limits. Between 110
        // and 250 the middle is 180, so a yaw of -170 becomes 190 and is within them; clamped as
        // it was, it would end at 110.
        m_angles[axis] = middle + std::remainder(m_angles[axis] - middle, 360.0f);
    }
    // Turning by nothing still clamps.
    Turn({0, 0});
}

FingerAim::Finger FingerAim::Follow()
{
    const glm::vec2 finger = Input::PointerPosition() / glm::vec2(Display::Get().size);
    // The last position is renewed even while nothing is held, or a new drag would begin with a
    // jump from where the one before ended.
    const glm::vec2 way = finger - std::exchange(m_last, finger);
    if (QXInput::GetMouseButtonDown(0)) {
        m_isHeld = !Pointers::IsOverInterface();
        return m_isHeld ? Finger::Down : Finger::Away;
    }
    if (!m_isHeld)
        return Finger::Away;
    m_isHeld = QXInput::GetMouseButton(0);
    if (!m_isHeld)
        return Finger::Up;
    const glm::vec2 degrees = way * m_degreesPerScreen;
    // A sideways drag changes the yaw and an upward one lowers the pitch, hence the swapped axes
    // and the minus.
    Turn({-degrees.y, degrees.x});
    return Finger::Held;
}

void FingerAim::Turn(const glm::vec2& degrees)
{
    const glm::vec2 turned = glm::clamp(glm::vec2(m_angles) + degrees, m_min, m_max);
    m_angles = {turned, m_angles.z};
}

glm::quat FingerAim::Rotation() const
{
    return RotationFromEuler(m_angles);
}

void FingerAim::ShowWayBack(SceneObject* target)
{
    // The earlier targets go first, so that only the new one is pointed at.
    HideWayBack();
    if (auto* const indicators = OnScreenIndicators::Instance())
        indicators->AddTarget(target);
}

void FingerAim::HideWayBack()
{
    if (auto* const indicators = OnScreenIndicators::Instance())
        indicators->ClearAllTargets();
}

void FingerAim::OfferAim(Moves& moves, const glm::vec3& target, float seconds, const glm::vec2& degreesPerScreen)
{
    constexpr float LongestWay = 0.45f; // the finger begins in the middle of the screen
    const SceneObject& eye = *Camera::Main()->Owner();
    const glm::vec3 there = glm::inverse(eye.WorldRotation()) * (target - eye.WorldPosition());
    const glm::vec2 degrees =
        glm::degrees(glm::vec2(std::atan2(there.x, there.z), std::atan2(there.y, std::hypot(there.x, there.z))));
    const glm::vec2 size(Display::Get().size);
    const glm::vec2 middle = size / 2.0f;
    // At the default 66.7 degrees a screen, a point 20 degrees to the right takes 0.3 of the
    // width, so the drag ends at 0.8 of it. One at 45 degrees would take 0.675 and is cut to 0.45.
    const glm::vec2 end = middle + glm::clamp(degrees / degreesPerScreen, -LongestWay, LongestWay) * size;
    moves.Drag({middle, end, end, end}, seconds);
}
