/*
 * Answers questions about the active colliders and advances the bodies. Cast goes through Bullet's
 * world and has to bring the solids up to date first, while Around compares bounds in the collider
 * list itself. Step carries poses from objects to bodies, simulates, carries them back, and tells
 * the watched triggers last.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"

#include <glm/vector_relational.hpp>

#include <algorithm>

namespace {

struct Nearest : btCollisionWorld::ClosestRayResultCallback {
    Nearest(const btVector3& from, const btVector3& to, std::uint32_t mask)
        : ClosestRayResultCallback(from, to)
        , layers(mask)
    {
    }
    bool needsCollision(btBroadphaseProxy* proxy) const override
    {
        // RigidBody::Enter sets no user pointer on its Bullet body, so rays pass through that and
        // meet the colliders' own solids.
        const auto* const collider =
            static_cast<Collider*>(static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
        return collider && (layers & 1u << collider->Owner()->Layer());
    }
    // Of what a ray only just touches, Bullet may name a point far behind it.
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool isNormalInWorld) override
    {
        const btVector3 nearly(0.01f, 0.01f, 0.01f);
        btVector3 point, min, max;
        point.setInterpolate3(m_rayFromWorld, m_rayToWorld, result.m_hitFraction);
        result.m_collisionObject->getCollisionShape()->getAabb(result.m_collisionObject->getWorldTransform(), min, max);
        // Returning the old fraction leaves the closest hit so far as it was.
        return TestPointAgainstAabb2(min - nearly, max + nearly, point)
            ? ClosestRayResultCallback::addSingleResult(result, isNormalInWorld)
            : m_closestHitFraction;
    }
    std::uint32_t layers;
};

} // namespace

std::optional<RayHit> Physics::Cast(const Ray& ray, float distance, std::uint32_t layers)
{
    if (Collider::s_active.empty())
        return {};
    for (const Collider* collider : Collider::s_active)
        collider->Follow();
    // No further than the last solid: Bullet answers with a share of the way, which is coarse if that is long.
    btVector3 min, max;
    Simulation::World().getBroadphase()->getBroadphaseAabb(min, max);
    const btVector3 from = ToBullet(ray.origin);
    // No point of the box is farther away than one corner plus the diagonal. With corners at 2 and
    // 5 m and a diagonal of 5 m, the ray ends at 10 m, which also makes an infinite distance
    // finite.
    distance = std::min(distance, std::max(from.distance(min), from.distance(max)) + min.distance(max));
    Nearest nearest(from, ToBullet(ray.At(distance)), layers);
    Simulation::World().rayTest(nearest.m_rayFromWorld, nearest.m_rayToWorld, nearest);
    if (!nearest.hasHit())
        return {};
    return RayHit{static_cast<Collider*>(nearest.m_collisionObject->getUserPointer()),
                  FromBullet(nearest.m_hitPointWorld), FromBullet(nearest.m_hitNormalWorld),
                  distance * nearest.m_closestHitFraction};
}

std::vector<Collider*> Physics::Around(const Bounds& box, std::uint32_t layers)
{
    std::vector<Collider*> found;
    std::ranges::copy_if(Collider::s_active, std::back_inserter(found), [&](const Collider* collider) {
        if (collider->IsTrigger() || !(layers & 1u << collider->Owner()->Layer()))
            return false;
        // Only boxes are compared, so a caller that needs contact must still ask Nearest. Boxes
        // that merely share a face don't count.
        const Bounds bounds = collider->WorldBounds();
        return glm::all(glm::lessThan(bounds.min, box.max)) && glm::all(glm::lessThan(box.min, bounds.max));
    });
    return found;
}

void Physics::Step()
{
    const std::vector<RigidBody*>& bodies = RigidBody::s_active; // those above come first
    // Also false when there are no bodies at all, since all_of holds for an empty list.
    const bool isAnyFree = !std::ranges::all_of(bodies, &RigidBody::IsKinematic);
    std::vector<Keep<Collider>> watched; // whoever is told may switch off anything
    std::ranges::copy_if(Collider::s_active, std::back_inserter(watched), &Collider::IsWatched);
    if (isAnyFree || !watched.empty())
        for (const Collider* collider : Collider::s_active)
            collider->Follow();

    static bool s_wasAnyFree = false;
    if (isAnyFree) {
        // After a pause in the simulation nothing is pushed: a kinematic body moved 1 m meanwhile
        // would otherwise seem to do it in a single step.
        for (RigidBody* body : bodies)
            body->FollowObject(s_wasAnyFree);
        // A loop of its own, because a joint needs both bodies and FollowObject may just have
        // rebuilt either.
        for (RigidBody* body : bodies)
            body->Hang();
        // With 0 substeps Bullet takes one step of exactly this length instead of dividing up the
        // time.
        Simulation::World().stepSimulation(Time::FixedDelta, 0);
        for (const RigidBody* body : bodies)
            body->MoveObject();
        // Noted once all have moved, so that FollowObject doesn't take the simulation's own moves
        // of free bodies for the game's.
        for (RigidBody* body : bodies)
            body->m_poseVersion = body->Owner()->PoseVersion();
    }
    s_wasAnyFree = isAnyFree;

    // Comes after the loops over the active bodies, whose list changes when a listener switches
    // one off. An earlier listener may have switched off this trigger, hence the check.
    for (const Keep<Collider>& collider : watched)
        if (collider->IsActive())
            Guard("a trigger", [&] { collider->TellChanges(); });
}
