/*
 * Turns a drag into a push on a rigid body: each frame works out the direction from where the
 * press began to the pointer, and the fixed steps apply it as a force. The direction is all they
 * share, and zero means no push.
 */
#include "toolkit/extras/movement/InfinityControls.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "toolkit/MathHelper.h"
#include "toolkit/touch/QXInput.h"

void InfinityControls::OnCreated()
{
    m_body = Get<RigidBody>();
    if (!m_body)
        Debugger::Error(Owner()->Path() + " has no RigidBody that its controls could push");
    m_camera = Camera::Main();
}

void InfinityControls::OnFrame()
{
    // Cleared first, so that letting go ends the push.
    m_directionVec = {};
    if (!m_camera || !QXInput::GetMouseButton(0))
        return;
    const glm::vec2 pointer(m_camera->WorldToViewport(m_camera->ScreenToWorld({Input::PointerPosition(), 1})));
    if (QXInput::GetMouseButtonDown(0))
        m_initialMousePress = pointer;
    const glm::vec2 way = pointer - m_initialMousePress;
    m_directionVec = MathHelper::Direction({way.x, 0, way.y});
}

void InfinityControls::OnFixedStep()
{
    if (!m_body || m_directionVec == glm::vec3(0))
        return;
    // The enum's values are 1 and -1, so it serves as the sign.
    const glm::vec3 direction = m_directionVec * static_cast<float>(m_direction);
    m_body->AddForce(direction * m_speed * Time::FixedDelta);
    if (m_setLookAt) {
        const glm::quat ahead = RotationFromEuler({0, glm::degrees(glm::atan(direction.x, direction.z)), 0});
        // With a share of 0.5, a turn of 90 degrees has 45 left after one step and 22.5 after two.
        Owner()->SetRotation(glm::slerp(Owner()->Rotation(), ahead, m_rotationLerp));
    }
}
