#include "engine/drawing/Drape.h"

#include <algorithm>

void Drape::OnLateFrame()
{
    constexpr glm::vec3 Down(0, -1, 0);
    constexpr float Falls = 0.8f, Lies = 0.3f; // how far down the thighs point while it hangs freely, or lies on them
    const glm::mat4 fromWorld = glm::inverse(m_hem->Parent()->WorldMatrix());
    const auto place = [&](const Ref<SceneObject>& knee) {
        return glm::vec3(fromWorld * glm::vec4(knee->WorldPosition(), 1)) - m_hem->Position();
    };
    const glm::vec3 one = place(m_knees.at(0)), other = place(m_knees.at(1));
    const glm::vec3 both = one + other + 0.01f * Down; // which may point apart
    const glm::quat turn(Down, glm::normalize(both));
    const float share = std::min(1.0f, 2 * m_reach.y / glm::length(both)); // of the thighs that it covers
    glm::vec3 legs = glm::abs(glm::inverse(turn) * (one - other)) * share / 2.0f;
    legs.z *= 1.6f; // they are at its sides, where it is narrower than in the middle
    const glm::vec3 size(std::max(1.0f, (legs.x + m_leg) / m_reach.x), 1,
                         std::max(glm::smoothstep(Lies, Falls, -glm::normalize(both).y), (legs.z + m_leg) / m_reach.z));
    if (turn != m_hem->Rotation())
        m_hem->SetRotation(turn);
    if (size != m_hem->Scale())
        m_hem->SetScale(size);
}
