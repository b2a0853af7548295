#pragma once

#include "engine/core/Ref.h"
#include "engine/drawing/Bounds.h"

#include <limits>
#include <span>

class SceneObject;
class SphereCollider;

// For things that are strewn about: somewhere within a space, and not into each other.
struct CollisionHelper {
    static glm::vec3 RandomPointInSphere(const SphereCollider& sphere);
    static glm::vec3 RandomPointInBounds(const Bounds& bounds);

    // With any of the others that is nearer than the distance; one without a collider counts as in the way.
    static bool DoesIntersectWithOtherSpawnedObjects(const SceneObject& target,
                                                     std::span<const Ref<SceneObject>> objectsToCheck,
                                                     float distance = std::numeric_limits<float>::max());
};
