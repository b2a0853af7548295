/*
 * Moves its owner under m_under in each late frame, at the owner's own height, and shrinks it as
 * m_under rises.
 */
#include "engine/drawing/GroundShadow.h"

#include <algorithm>

void GroundShadow::OnLateFrame()
{
    constexpr float GoneAt = 0.8f; // metres in the air
    const glm::vec3 under = m_under->Position();
    const glm::vec3 place(under.x, Owner()->Position().y, under.z);
    if (place != Owner()->Position())
        Owner()->SetPosition(place);
    // 0.4 m up gives half the size.
    const float size = std::clamp(1 - (under.y - m_standing) / GoneAt, 0.01f, 1.0f);
    if (size != Owner()->Scale().x)
        Owner()->SetScale(size);
}
