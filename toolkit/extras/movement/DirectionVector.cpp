/*
 * Builds a world rotation whose z is the way, with x and y squared to it by two cross products.
 */
#include "toolkit/extras/movement/DirectionVector.h"

#include <glm/geometric.hpp>

void TurnAlong(SceneObject& turned, const glm::vec3& way, const SceneObject& reference, DirectionVector up)
{
    // In the order of DirectionVector, whose value is the index: a change there needs one here.
    constexpr glm::vec3 Axes[] = {{0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}, {-1, 0, 0}, {1, 0, 0}};
    constexpr float Least = 1e-5f;
    const glm::vec3 above = reference.WorldRotation() * Axes[static_cast<int>(up)];
    const glm::vec3 right = glm::cross(above, way);
    // The cross product grows with the way's length, so the limit does too. A way of length zero
    // also ends here, before normalize would divide by zero.
    if (glm::length(right) <= Least * glm::length(way))
        return;
    const glm::vec3 x = glm::normalize(right), z = glm::normalize(way);
    turned.SetWorldRotation(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}
