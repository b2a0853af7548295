#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Bounds.h"
#include "engine/scene/SceneObject.h"

#include <memory>
#include <vector>

class btCollisionObject;
class btCollisionShape;
class RigidBody;

// The place on a surface that is nearest to a point.
struct SurfacePoint {
    glm::vec3 point{0}, normal{0};
    float distance = 0; // below 0 inside
};

// A simple solid around an object: rays hit it, fingers touch it, bodies bounce off it. It follows its object, sizes
// and all, and counts from the moment in which it is switched on.
//
// A trigger stops nobody. It tells whoever asks of the colliders that enter and leave it:
//
//     scanner->OnEntered += {this, &Hand::TakeItem};
class Collider : public Component {
public:
    // After the fixed step in which it happens. What is switched off doesn't leave, but may enter again later.
    Event<Collider&> OnEntered, OnLeft;

    bool IsTrigger() const { return m_isTrigger; }
    Bounds WorldBounds() const;
    bool Touches(const Collider& other) const;
    SurfacePoint Nearest(const glm::vec3& point) const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsChanged() override;

protected:
    Collider();
    ~Collider() override;

private:
    friend class Physics;
    friend class RigidBody;

    static inline std::vector<Collider*> s_active;

    virtual std::unique_ptr<btCollisionShape> MakeShape() const = 0;

    void Follow() const; // where the object has gone
    bool IsWatched() const { return m_isTrigger && OnEntered.Count() + OnLeft.Count() > 0; }
    void TellChanges();

    glm::vec3 m_centre{0};
    bool m_isTrigger = false;

    std::unique_ptr<btCollisionShape> m_shape;
    std::unique_ptr<btCollisionObject> m_solid; // while it is active
    mutable std::uint32_t m_poseVersion = 0; // that it has followed
    std::vector<Ref<Collider>> m_inside; // as last told
    Ref<RigidBody> m_partOf; // whose solid uses the shape

    BOOST_DESCRIBE_CLASS(Collider, (Component), (OnEntered, OnLeft), (), (m_centre, m_isTrigger))
};

class BoxCollider : public Collider {
public:
    const glm::vec3& Size() const { return m_size; }

private:
    std::unique_ptr<btCollisionShape> MakeShape() const override;

    glm::vec3 m_size{1};

    BOOST_DESCRIBE_CLASS(BoxCollider, (Collider), (), (), (m_size))
};

class SphereCollider : public Collider {
public:
    float Radius() const { return m_radius; }

private:
    std::unique_ptr<btCollisionShape> MakeShape() const override;

    float m_radius = 0.5f;

    BOOST_DESCRIBE_CLASS(SphereCollider, (Collider), (), (), (m_radius))
};

// Stands upright in its object.
class CapsuleCollider : public Collider {
private:
    std::unique_ptr<btCollisionShape> MakeShape() const override;

    float m_radius = 0.25f;
    float m_height = 1; // with both round ends

    BOOST_DESCRIBE_CLASS(CapsuleCollider, (Collider), (), (), (m_radius, m_height))
};
