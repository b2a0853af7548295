/*
 * Picks random points within a box or a sphere, and tells whether an object touches others near
 * it.
 */
#include "toolkit/extras/CollisionHelper.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"

#include <glm/geometric.hpp>

#include <algorithm>

glm::vec3 CollisionHelper::RandomPointInBounds(const Bounds& bounds)
{
    return {Random::Between(bounds.min.x, bounds.max.x), Random::Between(bounds.min.y, bounds.max.y),
            Random::Between(bounds.min.z, bounds.max.z)};
}

glm::vec3 CollisionHelper::RandomPointInSphere(const SphereCollider& sphere)
{
    glm::vec3 point;
    // Draws from the cube around the unit sphere until a point falls inside, which spreads the
    // points evenly; (1, 1, 0) has a squared length of 2 and is drawn again.
    do
        point = RandomPointInBounds({glm::vec3(-1), glm::vec3(1)});
    while (glm::dot(point, point) > 1);
    return sphere.Owner()->WorldPosition() + point * sphere.Radius() * sphere.Owner()->Scale().x;
}

bool CollisionHelper::DoesIntersectWithOtherSpawnedObjects(const SceneObject& target,
                                                           std::span<const Ref<SceneObject>> objectsToCheck,
                                                           float distance)
{
    const auto* const own = target.Get<Collider>();
    return !own || std::ranges::any_of(objectsToCheck, [&](const Ref<SceneObject>& other) {
        // Empty entries, the target itself and whatever is at the distance or beyond are passed
        // over before the colliders are compared.
        if (!other || other == &target || glm::distance(other->WorldPosition(), target.WorldPosition()) >= distance)
            return false;
        const auto* const collider = other->Get<Collider>();
        return collider && collider->Touches(*own);
    });
}
