#include "engine/animation/Gaze.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>

namespace {

// Goes a share of the way that doesn't depend on how many frames there are.
void Approach(glm::vec2& now, glm::vec2 goal, float haste)
{
    now += (goal - now) * (1 - std::exp(-haste * Time::Delta()));
}

} // namespace

// As the chest sees it.
glm::vec2 Gaze::TowardsFinger() const
{
    constexpr float Nearer = 0.55f; // the finger seems to be halfway between the player and the figure
    const Ray ray = Camera::Main()->ScreenToRay(Input::PointerPosition());
    const glm::vec3 head = m_head->WorldPosition();
    const glm::vec3 finger = ray.At(glm::distance(ray.origin, head) * Nearer);
    const glm::vec3 way = glm::inverse(m_head->Parent()->WorldRotation()) * (finger - head);
    if (way.z <= 0)
        return {0, 0}; // behind its back
    const glm::vec2 turn(-std::atan2(way.y, std::hypot(way.x, way.z)), std::atan2(way.x, way.z));
    return glm::clamp(glm::degrees(turn), -m_most, m_most);
}

void Gaze::OnLateFrame()
{
    const Touch* const finger = Input::Find(0);
    if (finger && finger->IsDown() && Camera::Main()) {
        constexpr float Lasts = 0.9f;
        m_interest = Lasts;
        m_goal = TowardsFinger();
    } else if (m_interest > 0 && (m_interest -= Time::Delta()) <= 0) {
        m_goal = {0, 0};
    }
    constexpr float Still = 0.05f;
    if (m_interest <= 0 && glm::length(m_headAt) < Still)
        return;

    Approach(m_eyesAt, m_goal, 24);
    Approach(m_headAt, m_goal, 8);
    if (m_head->Rotation() != m_turned) // an animation has moved it
        m_posed = m_head->Rotation();
    constexpr float Free = 10, Busy = 20; // degrees that the head is turned by what the figure does
    const float away = glm::degrees(2 * std::acos(std::min(std::abs(m_posed.w), 1.0f)));
    const float share = 1 - glm::smoothstep(Free, Busy, away);
    m_head->SetRotation(RotationFromEuler(glm::vec3(m_headAt * share, 0)) * m_posed);
    m_turned = m_head->Rotation();
    constexpr float OfEyes = 0.09f; // on the round face a little is much
    m_eyes->SetRotation(RotationFromEuler(glm::vec3(m_eyesAt * share * OfEyes, 0)));
}
