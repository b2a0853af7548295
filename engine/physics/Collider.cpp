/*
 * Keeps a collision object in Bullet's world while the component is enabled, and tells where its
 * surface is and what it touches. OnEnabled makes and adds the object, OnDisabled removes it, and
 * without m_solid the queries give an empty answer. They call Follow first, which brings the
 * object to its owner's pose. TellChanges compares the present contacts with m_inside, those of
 * its last call, and raises OnLeft and OnEntered. The box, sphere and capsule only supply the
 * shape.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/RigidBody.h"
#include "engine/physics/Simulation.h"

#include <algorithm>
#include <limits>

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::OnEnabled()
{
    if (!m_shape)
        m_shape = MakeShape();
    m_solid = std::make_unique<btCollisionObject>();
    m_solid->setCollisionShape(m_shape.get());
    m_solid->setUserPointer(this);
    m_solid->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    RigidBody* const body = Owner()->GetInParents<RigidBody>();
    const bool isObstacle = !m_isTrigger && !body;
    // Forgets the version from an earlier time enabled, so that Follow places the new object even
    // if the owner hasn't moved since.
    m_poseVersion = 0;
    Simulation::World().addCollisionObject(m_solid.get(), isObstacle ? Simulation::Solid : Simulation::Nobody,
                                           isObstacle ? Simulation::Body | Simulation::Limb : Simulation::Nobody);
    s_active.push_back(this);
    Follow();
    if (body)
        body->Leave();
}

void Collider::OnDisabled()
{
    // Bullet's world keeps a bare pointer, so the object must be taken out before it is destroyed.
    Simulation::World().removeCollisionObject(m_solid.get());
    m_solid = nullptr;
    m_inside.clear();
    std::erase(s_active, this);
    if (m_partOf) // wherever the object hangs now
        m_partOf->Leave();
}

void Collider::OnFieldsChanged()
{
    if (!m_solid)
        return;
    OnDisabled();
    m_shape = nullptr;
    OnEnabled();
}

void Collider::Follow() const
{
    const std::uint32_t version = Owner()->PoseVersion();
    if (version == m_poseVersion)
        return;
    m_poseVersion = version;
    const glm::mat4& place = Owner()->WorldMatrix();
    // The lengths of the matrix columns are the scale along each axis. It is kept above 0 because
    // Bullet divides by the old scale when a box is scaled again.
    const glm::vec3 scale(glm::length(place[0]), glm::length(place[1]), glm::length(place[2]));
    m_shape->setLocalScaling(ToBullet(glm::max(scale, glm::vec3(1e-4f))));
    m_solid->setWorldTransform(ToBullet(Owner()->WorldRotation(), glm::vec3(place * glm::vec4(m_centre, 1))));
    Simulation::World().updateSingleAabb(m_solid.get());
}

Bounds Collider::WorldBounds() const
{
    if (!m_solid)
        return {};
    Follow();
    btVector3 min, max;
    m_shape->getAabb(m_solid->getWorldTransform(), min, max);
    return {FromBullet(min), FromBullet(max)};
}

namespace {

// Collects all colliders that a solid touches.
struct Contacts : btCollisionWorld::ContactResultCallback {
    // Replaces Bullet's test of groups and masks, so triggers and parts of bodies are found as
    // well. Objects without a user pointer are left out; one that has it must be a Collider, as
    // addSingleResult casts it.
    bool needsCollision(btBroadphaseProxy* proxy) const override
    {
        return static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer();
    }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int,
                             const btCollisionObjectWrapper* b, int, int) override
    {
        const btCollisionObject* const other =
            a->getCollisionObject() == self ? b->getCollisionObject() : a->getCollisionObject();
        auto* const collider = static_cast<Collider*>(other->getUserPointer());
        // Bullet can report points that are still apart, and several for one pair; only touching
        // ones count, and each collider once.
        if (point.getDistance() <= 0 && std::ranges::find(found, collider) == found.end())
            found.push_back(collider);
        return 0;
    }
    const btCollisionObject* self = nullptr;
    std::vector<Collider*> found;
};

} // namespace

bool Collider::Touches(const Collider& other) const
{
    if (!m_solid || !other.m_solid)
        return false;
    Follow();
    other.Follow();
    Contacts contacts;
    contacts.self = m_solid.get();
    Simulation::World().contactPairTest(m_solid.get(), other.m_solid.get(), contacts);
    return !contacts.found.empty();
}

SurfacePoint Collider::Nearest(const glm::vec3& point) const
{
    if (!m_solid)
        return {.distance = std::numeric_limits<float>::infinity()};
    Follow();
    const btTransform& place = m_solid->getWorldTransform();
    const glm::vec3 at = FromBullet(place.invXform(ToBullet(point)));
    glm::vec3 core(0); // the nearest place on what the surface goes around
    float radius = 0;
    if (const auto* const box = dynamic_cast<const btBoxShape*>(m_shape.get())) {
        const glm::vec3 half = FromBullet(box->getHalfExtentsWithMargin());
        core = glm::clamp(at, -half, half);
        // The nearest face wins: with half (1, 2, 3) and at (0.5, 0, 0) the depths are 0.5, 2 and
        // 3, so the point is (1, 0, 0), the normal +x and the distance -0.5.
        if (core == at) { // inside
            const glm::vec3 depth = half - glm::abs(at);
            const int axis = depth.x < depth.y && depth.x < depth.z ? 0 : depth.y < depth.z ? 1 : 2;
            glm::vec3 normal(0);
            normal[axis] = at[axis] < 0 ? -1.0f : 1.0f;
            return {FromBullet(place * ToBullet(at + normal * depth[axis])),
                    FromBullet(place.getBasis() * ToBullet(normal)), -depth[axis]};
        }
    } else if (const auto* const capsule = dynamic_cast<const btCapsuleShape*>(m_shape.get())) {
        core.y = std::clamp(at.y, -capsule->getHalfHeight(), capsule->getHalfHeight());
        radius = capsule->getRadius();
    } else {
        radius = static_cast<const btSphereShape&>(*m_shape).getRadius();
    }
    const float away = glm::distance(at, core);
    const glm::vec3 normal = away > 1e-6f ? (at - core) / away : glm::vec3(0, 1, 0);
    return {FromBullet(place * ToBullet(core + normal * radius)), FromBullet(place.getBasis() * ToBullet(normal)),
            away - radius};
}

// Needs m_solid, and doesn't call Follow itself. If A and B were touched before and now B and C
// are, OnLeft comes for A, then OnEntered for C.
void Collider::TellChanges()
{
    Contacts contacts;
    contacts.self = m_solid.get();
    Simulation::World().contactTest(m_solid.get(), contacts);
    std::ranges::sort(contacts.found, {}, &Collider::InstanceId); // in the same order in every run
    const std::vector<Ref<Collider>> before = std::exchange(m_inside, {contacts.found.begin(), contacts.found.end()});
    for (const Ref<Collider>& left : before)
        if (left && left->m_solid && std::ranges::find(contacts.found, left.Get()) == contacts.found.end())
            OnLeft.Raise(*left);
    // A handler may disable this collider, which clears m_inside, so the loop runs over a copy.
    for (const Ref<Collider>& entered : std::vector(m_inside))
        if (entered && entered->m_solid && std::ranges::find(before, entered) == before.end())
            OnEntered.Raise(*entered);
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape() const
{
    auto box = std::make_unique<btBoxShape>(ToBullet(m_size * 0.5f));
    box->setMargin(0);
    return box;
}

std::unique_ptr<btCollisionShape> SphereCollider::MakeShape() const
{
    return std::make_unique<btSphereShape>(m_radius);
}

std::unique_ptr<btCollisionShape> CapsuleCollider::MakeShape() const
{
    // m_height is that of the whole capsule, while Bullet wants the part between the caps: height
    // 2 and radius 0.5 give 1. Below twice the radius it is 0, which leaves a sphere.
    return std::make_unique<btCapsuleShape>(m_radius, std::max(0.0f, m_height - 2 * m_radius));
}
