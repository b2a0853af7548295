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

// As the head sees it.
glm::vec2 Gaze::TowardsFinger() const
{
    constexpr float Nearer = 0.55f; // the finger seems to be halfway between the player and the figure
    const Ray ray = Camera::Main()->ScreenToRay(Input::PointerPosition());
    const glm::vec3 face = m_face->WorldPosition();
    const glm::vec3 finger = ray.At(glm::distance(ray.origin, face) * Nearer);
    const glm::vec3 way = glm::inverse(m_face->Parent()->WorldRotation()) * (finger - face);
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
    if (m_interest <= 0 && glm::length(m_faceAt) < Still)
        return;

    Approach(m_eyesAt, m_goal, 24);
    Approach(m_faceAt, m_goal, 8);
    constexpr float Free = 10, Busy = 20; // degrees that the head is turned by what the figure does
    const float away = 2 * std::acos(std::min(std::abs(m_face->Parent()->Rotation().w), 1.0f));
    const float share = 1 - glm::smoothstep(Free, Busy, glm::degrees(away));
    constexpr float OfEyes = 0.09f; // on the round face a little is much
    m_face->SetEulerAngles(glm::vec3(m_faceAt * share, 0));
    m_eyes->SetEulerAngles(glm::vec3(m_eyesAt * share * OfEyes, 0));
}
