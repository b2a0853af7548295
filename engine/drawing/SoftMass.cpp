/*
 * Puts a mass's balls into the world for this frame; radii grow by the cube root of the
 * determinant, the mean of the three scales.
 */
#include "engine/drawing/SoftMass.h"

#include "engine/scene/SceneObject.h"

#include <cmath>

void SoftMass::CopyBalls(std::vector<SoftBall>& to) const
{
    const glm::mat4& place = Owner()->WorldMatrix();
    const float scale = std::cbrt(std::abs(glm::determinant(glm::mat3(place))));
    for (const glm::vec4& ball : m_balls) {
        const glm::vec4 inWorld(glm::vec3(place * glm::vec4(glm::vec3(ball), 1)), ball.w * scale);
        to.push_back({inWorld, inWorld});
    }
}
