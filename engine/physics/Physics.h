#pragma once

#include "engine/core/Ray.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

#include <cstdint>
#include <limits>
#include <optional>

// What a ray meets first.
struct RayHit {
    Collider* collider = nullptr;
    glm::vec3 point{0}, normal{0};
    float distance = 0;
};

// The solids of the room: colliders, and bodies that fall and swing. While no body is free and nobody listens to a
// trigger, a frame costs nothing.
class Physics {
public:
    static constexpr const char* IgnoredLayer = "Ignore Raycast";
    // Walls and furniture: all that flies ends there, but fingers reach what is behind it.
    static constexpr const char* SceneryLayer = "Scenery";

    // Through colliders in the poses of this very moment, triggers included. A ray doesn't hit what it begins in.
    static std::optional<RayHit> Cast(const Ray& ray, float distance = std::numeric_limits<float>::infinity(),
                                      std::uint32_t layers = ~Layers::Mask(IgnoredLayer));

    // All colliders that may be in a box, triggers left out.
    static std::vector<Collider*> Around(const Bounds& box, std::uint32_t layers = ~Layers::Mask(IgnoredLayer));

    // The engine's turn, after the fixed steps of the components.
    static void Step();
};
