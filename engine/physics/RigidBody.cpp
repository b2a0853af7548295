/*
 * Builds a Bullet body from the colliders of an object and keeps the two in step. Enabling only
 * marks the shape as old; Body() calls Enter when the solid is first needed. In Physics::Step,
 * FollowObject takes the object's pose to the body, Hang makes missing joints, and MoveObject
 * brings the result back. Bullet's origin is the middle of the parts, so m_middle is added on the
 * way in and taken off on the way out.
 */
#include "engine/physics/RigidBody.h"

#include "engine/physics/Simulation.h"

#include <glm/gtc/constants.hpp>

// Defined here because deleting the Bullet members takes their full types, which the header only
// declares.
RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::OnEnabled()
{
    s_active.push_back(this);
    // Taken once and kept, so a limb that is enabled again while swung aside doesn't get that pose
    // as its rest.
    if (m_hangsOn && !m_rest)
        m_rest = glm::inverse(m_hangsOn->Owner()->WorldRotation()) * Owner()->WorldRotation();
    Leave();
}

void RigidBody::OnDisabled()
{
    std::erase(s_active, this);
    Leave();
}

void RigidBody::SetKinematic(bool kinematic)
{
    if (m_isKinematic == kinematic)
        return;
    m_isKinematic = kinematic;
    // Mass, inertia and flags are set on entering, so the body is built anew. It starts without
    // velocity, and Physics::Step makes its joints again.
    if (IsActive())
        Enter();
}

void RigidBody::Enter()
{
    Leave();
    // After Leave, which sets it, and before FollowObject, whose call of Body() would otherwise
    // enter again without end.
    m_isShapeOld = false;

    struct Part {
        btCollisionShape* shape;
        glm::quat rotation;
        glm::vec3 position;
    };
    std::vector<Part> parts;
    const glm::quat toObject = glm::inverse(Owner()->WorldRotation());
    m_middle = glm::vec3(0);
    Owner()->ForEachInChildren<Collider>(false, [&](Collider& collider) {
        // Left out are inactive colliders, triggers, and those that belong to a nearer body
        // further down.
        if (!collider.m_solid || collider.m_isTrigger || collider.Owner()->GetInParents<RigidBody>() != this)
            return;
        collider.m_partOf = this;
        collider.Follow();
        const btTransform& place = collider.m_solid->getWorldTransform();
        parts.push_back({collider.m_shape.get(), toObject * FromBullet(place.getRotation()),
                         toObject * (FromBullet(place.getOrigin()) - Owner()->WorldPosition())});
        m_middle += parts.back().position;
    });
    if (parts.empty())
        return;
    // Each collider weighs the same whatever its size: two at heights 0 and 1 give 0.5.
    m_middle /= static_cast<float>(parts.size());

    btCollisionShape* shape = parts.front().shape;
    // A lone shape needs no compound unless it is turned by more than about 1.6 degrees, as
    // m_middle already covers its offset. The sign of w doesn't matter, since q and -q are the
    // same rotation. The compound only points to its parts, which the colliders own.
    if (parts.size() > 1 || std::abs(parts.front().rotation.w) < 0.9999f) {
        m_shape = std::make_unique<btCompoundShape>();
        for (const Part& part : parts)
            m_shape->addChildShape(ToBullet(part.rotation, part.position - m_middle), part.shape);
        shape = m_shape.get();
    }
    btVector3 inertia(0, 0, 0);
    if (!m_isKinematic)
        shape->calculateLocalInertia(m_mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(m_isKinematic ? 0 : m_mass, nullptr, shape, inertia);
    info.m_linearDamping = info.m_angularDamping = m_drag;
    m_body = std::make_unique<btRigidBody>(info);
    // Thin walls hold what is thrown at them, if it is of one piece.
    btVector3 min, max;
    shape->getAabb(btTransform::getIdentity(), min, max);
    const btVector3 size = max - min;
    // A box of 0.4 by 0.2 by 0.1 m is swept once it moves more than 0.05 m in a step, with a
    // sphere of radius 0.025.
    m_body->setCcdMotionThreshold(size[size.minAxis()] / 2);
    m_body->setCcdSweptSphereRadius(size[size.minAxis()] / 4);
    // A sleeping body would not be woken by applyCentralForce.
    m_body->setActivationState(DISABLE_DEACTIVATION);
    if (m_isKinematic)
        m_body->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    // The version noted for the previous body must not keep FollowObject from placing this one.
    m_poseVersion = 0;
    FollowObject(false);
    // The limbs of one figure overlap where they meet, so they pass each other and all other bodies.
    if (m_hangsOn)
        Simulation::World().addRigidBody(m_body.get(), Simulation::Limb, Simulation::Solid);
    else
        Simulation::World().addRigidBody(m_body.get(), Simulation::Body, Simulation::Solid | Simulation::Body);
    // Only now, because addRigidBody gives the body the gravity of the world.
    if (!m_usesGravity)
        m_body->setGravity({0, 0, 0});
}

void RigidBody::Leave()
{
    // Joints refer to two bodies, so this one's and those of whatever hangs on it go before the
    // body, and the body before its shape.
    Unhang();
    for (RigidBody* other : s_active)
        if (other->m_hangsOn == this)
            other->Unhang();
    if (m_body)
        Simulation::World().removeRigidBody(m_body.get());
    m_body = nullptr;
    m_shape = nullptr;
    m_isShapeOld = true;
}

void RigidBody::Hang()
{
    const RigidBody* const other = m_hangsOn.Get();
    if (m_joint || !m_body || !other || !other->m_body || (m_isKinematic && other->m_isKinematic))
        return;
    // Bullet swings about the first axis of the joint; a limb lies along the second of its object.
    const glm::quat along = glm::angleAxis(glm::half_pi<float>(), glm::vec3(0, 0, 1));
    const glm::vec3 place =
        glm::inverse(other->Owner()->WorldRotation()) * (Owner()->WorldPosition() - other->Owner()->WorldPosition());
    // The rotation comes from m_rest but the place from the present pose, so the limits count from
    // the rest even if the limb is swung now.
    m_joint = std::make_unique<btConeTwistConstraint>(*m_body, *other->m_body, ToBullet(along, -m_middle),
                                                      ToBullet(*m_rest * along, place - other->m_middle));
    m_joint->setLimit(glm::radians(m_swing), glm::radians(m_swing), glm::radians(m_twist));
    // True stops the two joined bodies from colliding with each other.
    Simulation::World().addConstraint(m_joint.get(), true);
}

void RigidBody::Unhang()
{
    if (m_joint)
        Simulation::World().removeConstraint(m_joint.get());
    m_joint = nullptr;
}

btRigidBody* RigidBody::Body()
{
    if (m_isShapeOld && IsActive())
        Enter();
    return m_body.get();
}

void RigidBody::FollowObject(bool pushes)
{
    // An unchanged version means that nobody but the simulation moved the object, and the body
    // keeps its own motion.
    if (!Body() || m_poseVersion == Owner()->PoseVersion())
        return;
    m_poseVersion = Owner()->PoseVersion();
    const glm::quat rotation = Owner()->WorldRotation();
    const btTransform place = ToBullet(rotation, Owner()->WorldPosition() + rotation * m_middle);
    m_body->setWorldTransform(place);
    // Bullet derives a kinematic body's speed from the gap between the two transforms; setting
    // both makes it a jump without speed.
    if (!m_isKinematic || !pushes)
        m_body->setInterpolationWorldTransform(place);
}

void RigidBody::MoveObject() const
{
    if (!m_body || m_isKinematic)
        return;
    const btTransform& place = m_body->getWorldTransform();
    const glm::quat rotation = FromBullet(place.getRotation());
    Owner()->SetWorldPosition(FromBullet(place.getOrigin()) - rotation * m_middle);
    Owner()->SetWorldRotation(rotation);
}

void RigidBody::AddForce(const glm::vec3& force)
{
    // Body() builds an outdated solid first, so a force given right after enabling isn't lost.
    // Without a collider nothing happens.
    if (Body())
        m_body->applyCentralForce(ToBullet(force));
}

void RigidBody::AddImpulse(const glm::vec3& impulse)
{
    if (Body())
        m_body->applyCentralImpulse(ToBullet(impulse));
}

glm::vec3 RigidBody::Velocity() const
{
    // Of the middle, not of the object's origin, and 0 until the body has been built.
    return m_body ? FromBullet(m_body->getLinearVelocity()) : glm::vec3(0);
}
