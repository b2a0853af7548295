#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentType.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <span>
#include <string>
#include <string_view>
#include <vector>

class Placement;

// A named place in the scene, with a parent, ordered children (in the interface the order is the draw order) and
// components. Everything that exists in the game stands on one of these.
//
// "Active" is a flag of its own: an object is active in the hierarchy when it and all above it are. Switching runs the
// hooks of everything below at once, in tree order.
//
// The world is left-handed, y up; yaw 0 looks along +Z. Euler angles are degrees, applied z, x, y.
class SceneObject final : public Object {
public:
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);

    // For building a whole tree before anything in it wakes: the object and all below it sleep until Wake, which runs
    // the hooks of the active ones in tree order.
    static SceneObject* CreateAsleep(std::string name, SceneObject* parent);
    void Wake();

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    int Layer() const { return m_layer; }
    void SetLayer(int layer, bool withChildren = false);
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }

    // Tree
    SceneObject* Parent() const { return m_parent; }
    std::span<SceneObject* const> Children() const { return m_children; }
    void SetParent(SceneObject* parent, bool keepWorldPose = false);
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // clamped; -1 is the last, drawn on top
    bool IsBelow(const SceneObject& ancestor) const;

    // Active
    bool IsActiveSelf() const { return m_activeSelf; }
    bool IsActive() const { return m_active; } // in the hierarchy
    void SetActive(bool active);

    // Destroy takes effect at the end of the frame, children included; until then the object lives on. DestroyNow runs
    // the hooks at once and reads as gone at once; its memory still outlives the frame, for its own methods may be on
    // the stack. Destroying twice is harmless.
    void Destroy();
    void DestroyNow();
    void DestroyAfter(double seconds);

    // Stays, with its children, when the next scene is loaded; moves to the top of the tree.
    void SurviveSceneLoads();

    // Components
    template <class T> T* Add() { return static_cast<T*>(Add(ComponentType::Of<T>())); }
    Component* Add(const ComponentType& type);
    std::span<const Keep<Component>> Components() const { return m_components; }
    template <class T> T* Get() const;
    template <class T> T* GetInParents() const; // this object first, inactive ones too
    template <class T> T* GetInChildren(bool inactiveToo = false) const; // this object first, in tree order
    template <class T> void ForEachInChildren(bool inactiveToo, auto&& use) const;

    // A child by name, or one further down by path: "Panel/Title". "." is the object itself, ".." its parent.
    SceneObject* Find(std::string_view path) const;
    // The place of this object, from the top of the tree: for logs.
    std::string Path() const;

    // Pose
    const glm::vec3& Position() const
    {
        if (m_placement && m_worldIsOld)
            WorldMatrix();
        return m_position;
    }
    const glm::quat& Rotation() const { return m_rotation; }
    const glm::vec3& Scale() const { return m_scale; }
    glm::vec3 EulerAngles() const; // each 0 to 360
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    void SetEulerAngles(const glm::vec3& degrees);
    void SetScale(const glm::vec3& scale);
    void SetScale(float scale) { SetScale(glm::vec3(scale)); }

    const glm::mat4& WorldMatrix() const;
    glm::vec3 WorldPosition() const { return glm::vec3(WorldMatrix()[3]); }
    glm::quat WorldRotation() const;
    glm::vec3 Forward() const { return WorldRotation() * glm::vec3(0, 0, 1); }
    // Along the object's own axes, as far as nothing turned hangs on something stretched.
    glm::vec3 WorldScale() const;
    void SetWorldPosition(const glm::vec3& position);
    void SetWorldRotation(const glm::quat& rotation);
    // Changes whenever the world pose does, so that others may keep what they worked out from it.
    std::uint32_t PoseVersion() const;
    // What gives the object its position; null for most, which have one of their own.
    Placement* PlacedBy() const { return m_placement; }

private:
    friend class Component;
    friend class Placement;
    friend class World;

    explicit SceneObject(std::string name)
        : m_name(std::move(name))
    {
    }
    ~SceneObject() override = default;

    std::vector<SceneObject*>& Siblings() const;
    void Attach(SceneObject* parent);
    void Detach();
    void PoseChanged();
    bool IsDoomed() const; // with all above it

    std::string m_name;
    std::string m_tag;
    SceneObject* m_parent = nullptr;
    std::vector<SceneObject*> m_children; // a living object owns itself
    std::vector<Keep<Component>> m_components;

    Placement* m_placement = nullptr; // one of the components
    mutable glm::vec3 m_position{0};
    glm::quat m_rotation{1, 0, 0, 0};
    glm::vec3 m_scale{1};
    mutable glm::mat4 m_world{1};
    mutable std::uint32_t m_poseVersion = 1;
    mutable bool m_worldIsOld = false;

    int m_layer = 0;
    bool m_activeSelf = true;
    bool m_active = false;
    bool m_survives = false;
    bool m_doomed = false; // goes at the end of the frame
    bool m_dying = false; // while the hooks run that tell so
    bool m_asleep = false;
};

glm::quat RotationFromEuler(const glm::vec3& degrees);
glm::vec3 EulerFromRotation(const glm::quat& rotation);

template <class T> T* SceneObject::Get() const
{
    for (const auto& component : m_components)
        if (auto* const found = dynamic_cast<T*>(component.get()))
            return found;
    return nullptr;
}

template <class T> T* SceneObject::GetInParents() const
{
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (T* const found = object->Get<T>())
            return found;
    return nullptr;
}

template <class T> T* SceneObject::GetInChildren(bool inactiveToo) const
{
    if (!inactiveToo && !m_active)
        return nullptr;
    if (T* const found = Get<T>())
        return found;
    for (const SceneObject* child : m_children)
        if (T* const found = child->GetInChildren<T>(inactiveToo))
            return found;
    return nullptr;
}

template <class T> void SceneObject::ForEachInChildren(bool inactiveToo, auto&& use) const
{
    if (!inactiveToo && !m_active)
        return;
    for (const auto& component : m_components)
        if (auto* const found = dynamic_cast<T*>(component.get()))
            use(*found);
    for (const SceneObject* child : m_children)
        child->ForEachInChildren<T>(inactiveToo, use);
}

template <class T> T* Component::Get() const
{
    return m_owner->Get<T>();
}
