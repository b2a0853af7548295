#include "engine/physics/Physics.h"

#include "engine/core/Guard.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Time.h"

#include <algorithm>

namespace {

constexpr float FarAway = 1000; // metres; no room is larger

struct Nearest : btCollisionWorld::ClosestRayResultCallback {
    Nearest(const btVector3& from, const btVector3& to, std::uint32_t mask)
        : ClosestRayResultCallback(from, to)
        , layers(mask)
    {
    }
    bool needsCollision(btBroadphaseProxy* proxy) const override
    {
        const auto* const collider =
            static_cast<Collider*>(static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
        return collider && (layers & 1u << collider->Owner()->Layer());
    }
    std::uint32_t layers;
};

} // namespace

std::optional<RayHit> Physics::Cast(const Ray& ray, float distance, std::uint32_t layers)
{
    for (const Collider* collider : Collider::s_active)
        collider->Follow();
    distance = std::min(distance, FarAway);
    Nearest nearest(ToBullet(ray.origin), ToBullet(ray.At(distance)), layers);
    Simulation::World().rayTest(nearest.m_rayFromWorld, nearest.m_rayToWorld, nearest);
    if (!nearest.hasHit())
        return {};
    return RayHit{static_cast<Collider*>(nearest.m_collisionObject->getUserPointer()),
                  FromBullet(nearest.m_hitPointWorld), distance * nearest.m_closestHitFraction};
}

void Physics::Step()
{
    for (const Collider* collider : Collider::s_active)
        collider->Follow();

    const std::vector<RigidBody*>& bodies = RigidBody::s_active; // those above come first
    for (RigidBody* body : bodies)
        body->FollowObject();
    for (RigidBody* body : bodies)
        body->Hang();
    if (!std::ranges::all_of(bodies, &RigidBody::IsKinematic)) {
        Simulation::World().stepSimulation(Time::FixedDelta, 0);
        for (const RigidBody* body : bodies)
            body->MoveObject();
        for (RigidBody* body : bodies)
            body->m_poseVersion = body->Owner()->PoseVersion();
    }

    // Whoever is told may switch off anything.
    const std::vector<Keep<Collider>> colliders(Collider::s_active.begin(), Collider::s_active.end());
    for (const Keep<Collider>& collider : colliders)
        if (collider->IsActive())
            Guard("a trigger", [&] { collider->TellChanges(); });
}
