#pragma once

#include "engine/physics/Collider.h"

#include <optional>

class btCompoundShape;
class btConeTwistConstraint;
class btRigidBody;

// Lets its object fall, bounce and swing, with the colliders on it and below it as its solid. A body that hangs on
// another one turns about its own origin, like an arm in the shoulder; several make a ragdoll.
//
// While it is kinematic it goes where the game or an animator puts it.
class RigidBody : public Component {
public:
    RigidBody();
    ~RigidBody() override;

    bool IsKinematic() const { return m_isKinematic; }
    void SetKinematic(bool kinematic);

    // Both only while it is free.
    void AddForce(const glm::vec3& force); // for one fixed step
    void AddImpulse(const glm::vec3& impulse);
    glm::vec3 Velocity() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Collider;
    friend class Physics;

    static inline std::vector<RigidBody*> s_active;

    void Enter(); // with the colliders of this moment
    void Leave();
    btRigidBody* Body(); // which enters if it has to
    void Hang();
    void Unhang();
    void FollowObject(bool pushes); // what it meets on the way
    void MoveObject() const;

    float m_mass = 1; // kilograms
    bool m_isKinematic = false;
    bool m_usesGravity = true;
    float m_drag = 0.05f; // share of the speed lost each second
    Ref<RigidBody> m_hangsOn;
    float m_swing = 45, m_twist = 20; // how far it turns there, in degrees

    std::unique_ptr<btCompoundShape> m_shape; // of several colliders
    std::unique_ptr<btRigidBody> m_body; // none without a collider
    std::unique_ptr<btConeTwistConstraint> m_joint;
    bool m_isShapeOld = true;
    glm::vec3 m_middle{0}; // of its weight, from the object's origin
    std::optional<glm::quat> m_rest; // how it was turned on the other body when both were made
    std::uint32_t m_poseVersion = 0; // that the body gave the object

    BOOST_DESCRIBE_CLASS(RigidBody, (Component), (), (),
                         (m_mass, m_isKinematic, m_usesGravity, m_drag, m_hangsOn, m_swing, m_twist))
};
