/*
 * Moves its object by the offset that a control gave last, then turns and tilts it by the ground
 * it really covered. With a path the move becomes a change of m_share; without one it is a step
 * over the floor, kept within the field.
 */
#include "toolkit/extras/movement/SteeredToy.h"

#include <utility>

void SteeredToy::OnStarted()
{
    constexpr float Quickness = 0.12f; // seconds of a turn
    m_heading = {Owner()->EulerAngles().y, Quickness};
    if (!m_path)
        return;
    const glm::vec3 ahead = m_path->GetVelocity(0);
    m_heading = {glm::degrees(glm::atan(ahead.x, ahead.z)), Quickness};
    Owner()->SetWorldPosition(m_path->GetPoint(0));
}

glm::vec3 SteeredToy::Drive(const glm::vec3& way) const
{
    const glm::vec3 place = Owner()->WorldPosition() + way;
    const glm::vec3 most(m_field.x, place.y, m_field.y);
    return m_field == glm::vec2(0) ? place : glm::clamp(place, {-most.x, most.y, -most.z}, most);
}

// As far as the way leads along the path.
glm::vec3 SteeredToy::Ride(const glm::vec3& way)
{
    constexpr float Near = 0.002f;
    // The slope of the path by share, from two points close by. Where it is 10 metres long, a way
    // of 1 metre straight ahead adds 0.1 to the share, and one straight across adds nothing.
    const glm::vec3 ahead = (m_path->GetPoint(m_share + Near) - m_path->GetPoint(m_share - Near)) / (2 * Near);
    const float length = glm::dot(ahead, ahead);
    m_share = glm::clamp(m_share + (length > 0 ? glm::dot(way, ahead) / length : 0), 0.0f, 1.0f);
    // An end raises once, however long the toy is pushed against it. m_lastEnd starts at 0, so the
    // beginning counts only after the other end.
    if ((m_share == 0 || m_share == 1) && std::exchange(m_lastEnd, m_share) != m_share)
        OnArrived.Raise();
    return m_path->GetPoint(m_share);
}

void SteeredToy::OnFrame()
{
    // The turn below is divided by this time.
    if (Time::Delta() <= 0)
        return;
    const glm::vec2 steered = m_steer * m_speed * (m_isDragged ? 1 : Time::Delta());
    const glm::vec3 way(steered.x, 0, steered.y), before = Owner()->WorldPosition();
    if (steered != glm::vec2(0))
        Owner()->SetWorldPosition(m_path ? Ride(way) : Drive(way));
    const glm::vec3 gone = Owner()->WorldPosition() - before;

    float turned = 0; // degrees a second
    if (gone.x != 0 || gone.z != 0) {
        const float heading = m_heading.CurrentValue();
        turned = (m_heading.SmoothDamp(glm::degrees(glm::atan(gone.x, gone.z))) - heading) / Time::Delta();
    }
    constexpr float Most = 18;
    // With a lean of 0.1, a turn of 100 degrees a second tilts by -10. A toy that stands has
    // turned 0 and comes upright again.
    const float tilt = m_tilt.SmoothDamp(glm::clamp(-turned * m_lean, -Most, Most));
    Owner()->SetEulerAngles({0, m_heading.CurrentValue(), tilt});
}
