/*
 * Keeps the tree of scene objects and works out where each one stands. An object is listed with
 * its parent's children or among World's roots, and m_parent has to change together with that
 * list. Position, rotation and scale are stored relative to the parent; changing one marks the
 * world matrices from there down as old, and the next read computes them again. Changes of
 * activity and destruction are handed on to World.
 */
#include "engine/scene/SceneObject.h"

#include "engine/core/Log.h"
#include "engine/scene/Placement.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

SceneObject* SceneObject::CreateAsleep(std::string name, SceneObject* parent)
{
    auto* const object = new SceneObject(std::move(name));
    // The sibling lists hold plain pointers, so this reference is taken by hand to keep the object
    // in memory.
    intrusive_ptr_add_ref(object);
    object->m_asleep = true;
    object->Attach(parent);
    return object;
}

// CreateAsleep leaves out the call to UpdateActive, which gives the caller time to set the object
// up before Wake. Here both happen at once.
SceneObject* SceneObject::Create(std::string name, SceneObject* parent)
{
    SceneObject* const object = CreateAsleep(std::move(name), parent);
    object->Wake();
    return object;
}

void SceneObject::Wake()
{
    m_asleep = false;
    World::Get().UpdateActive(*this);
}

void SceneObject::SetLayer(int layer, bool withChildren)
{
    m_layer = layer;
    if (withChildren)
        for (SceneObject* child : m_children)
            child->SetLayer(layer, true);
}

std::vector<SceneObject*>& SceneObject::Siblings() const
{
    return m_parent ? m_parent->m_children : World::Get().m_roots;
}

void SceneObject::Attach(SceneObject* parent)
{
    // A dead parent counts as none, and the object becomes a root.
    m_parent = parent && parent->IsAlive() ? parent : nullptr;
    Siblings().push_back(this);
    PoseChanged();
}

void SceneObject::Detach()
{
    // Siblings goes by m_parent, so the object must leave the list before the pointer is cleared.
    std::erase(Siblings(), this);
    m_parent = nullptr;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPose)
{
    if (!IsAlive() || parent == m_parent)
        return;
    // A ring of parents would make Path, IsDoomed and WorldMatrix run without end.
    if (parent && (parent == this || parent->IsBelow(*this))) {
        Log::Error("\"" + Path() + "\" can't be put below itself");
        return;
    }
    // The world pose has to be read while the old parent is still there.
    const glm::vec3 position = WorldPosition();
    const glm::quat rotation = WorldRotation();
    const glm::vec3 scale = WorldScale();
    Detach();
    Attach(parent);
    if (keepWorldPose) {
        SetWorldPosition(position);
        SetWorldRotation(rotation);
        // Asks m_parent and not the argument, because Attach may have refused a dead parent. A
        // world scale of 2 below a parent of scale 4 is stored as 0.5.
        SetScale(m_parent ? scale / m_parent->WorldScale() : scale);
    }
    World::Get().UpdateActive(*this);
}

int SceneObject::SiblingIndex() const
{
    const auto& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (!IsAlive())
        return;
    auto& siblings = Siblings();
    // The object is taken out first, so the index counts the others. In A, B, C, moving A to 1
    // gives B, A, C. A negative index, or one that is too large, means the end.
    std::erase(siblings, this);
    const int last = static_cast<int>(siblings.size());
    siblings.insert(siblings.begin() + (index < 0 ? last : std::min(index, last)), this);
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const
{
    for (const SceneObject* object = m_parent; object; object = object->m_parent)
        if (object == &ancestor)
            return true;
    return false;
}

void SceneObject::SetActive(bool active)
{
    if (!IsAlive())
        return;
    m_activeSelf = active;
    World::Get().UpdateActive(*this);
}

void SceneObject::Destroy()
{
    // The flag lets an object into the list once, however often it is called. The object stays
    // alive through this call.
    if (IsAlive() && !std::exchange(m_doomed, true))
        World::Get().m_doomed.emplace_back(this);
}

bool SceneObject::IsDoomed() const
{
    return m_doomed || (m_parent && m_parent->IsDoomed());
}

void SceneObject::DestroyNow()
{
    if (IsAlive() && !m_dying)
        World::Get().DestroyTree(*this);
}

void SceneObject::DestroyAfter(double seconds)
{
    // Runs on the same clock as Seconds, not RealSeconds. IsDoomed does not tell of it yet, since
    // m_doomed isn't set here.
    if (IsAlive())
        World::Get().m_doomedLater.emplace_back(Time::SinceStart() + seconds, this);
}

void SceneObject::SurviveSceneLoads()
{
    SetParent(nullptr, true);
    m_survives = true;
}

Component* SceneObject::Add(const ComponentType& type)
{
    if (!type.create)
        throw std::logic_error("an abstract component can't be added to an object");
    // Held here because the hooks may destroy the component before it is returned. Owner and type
    // are set before UpdateEnabled, so hooks can use them.
    const Keep<Component> component = type.create();
    component->m_owner = this;
    component->m_type = &type;
    m_components.push_back(component);
    if (auto* const placement = dynamic_cast<Placement*>(component.get())) {
        m_placement = placement;
        PoseChanged();
    }
    World::Get().UpdateEnabled(*component);
    if (!IsAlive())
        World::Get().m_dead.emplace_back(this); // lets go of it after the frame
    return component.get();
}

// Walks the path one name at a time: "../Door/Handle" goes up, then to the first child named Door,
// then to its Handle. An empty path gives the object itself; a missing name, or ".." on a root,
// gives null.
SceneObject* SceneObject::Find(std::string_view path) const
{
    const SceneObject* object = this;
    while (object && !path.empty()) {
        const auto slash = path.find('/');
        const std::string_view name = path.substr(0, slash);
        path = slash == path.npos ? std::string_view() : path.substr(slash + 1);
        if (name == ".")
            continue;
        if (name == "..") {
            object = object->m_parent;
            continue;
        }
        const auto found =
            std::ranges::find_if(object->m_children, [&](const SceneObject* child) { return child->m_name == name; });
        object = found == object->m_children.end() ? nullptr : *found;
    }
    return const_cast<SceneObject*>(object);
}

std::string SceneObject::Path() const
{
    return m_parent ? m_parent->Path() + "/" + m_name : m_name;
}

glm::vec3 SceneObject::EulerAngles() const
{
    return EulerFromRotation(m_rotation);
}

void SceneObject::SetPosition(const glm::vec3& position)
{
    // The placement has to learn the new position, because the next read of the matrix lets Place
    // overwrite m_position.
    if (m_placement)
        m_placement->Move(position);
    m_position = position;
    PoseChanged();
}

void SceneObject::SetRotation(const glm::quat& rotation)
{
    m_rotation = rotation;
    PoseChanged();
}

void SceneObject::SetEulerAngles(const glm::vec3& degrees)
{
    SetRotation(RotationFromEuler(degrees));
}

void SceneObject::SetScale(const glm::vec3& scale)
{
    m_scale = scale;
    PoseChanged();
}

void SceneObject::PoseChanged()
{
    // Holds because WorldMatrix brings the parent up to date first: no object is fresh below an
    // old one. Many moves between two reads thus cost one walk down the tree.
    if (m_worldIsOld)
        return; // so is everything below
    m_worldIsOld = true;
    for (SceneObject* child : m_children)
        child->PoseChanged();
}

const glm::mat4& SceneObject::WorldMatrix() const
{
    if (m_worldIsOld) {
        const glm::mat4* const above = m_parent ? &m_parent->WorldMatrix() : nullptr;
        if (m_placement)
            m_placement->Place(m_position);
        const glm::mat3 turn = glm::mat3_cast(m_rotation);
        // Scale works first, then rotation, then position. Without any rotation, a child at x = 1
        // below a parent at x = 5 with scale 2 stands at x = 7.
        const glm::mat4 local(glm::vec4(turn[0] * m_scale.x, 0), glm::vec4(turn[1] * m_scale.y, 0),
                              glm::vec4(turn[2] * m_scale.z, 0), glm::vec4(m_position, 1));
        m_world = above ? *above * local : local;
        // Cleared after Place, so a PoseChanged from within Place returns at once and doesn't
        // leave the matrix marked as old.
        m_worldIsOld = false;
        ++m_poseVersion;
    }
    return m_world;
}

std::uint32_t SceneObject::PoseVersion() const
{
    // Brings the matrix up to date first, or a pending change would not be counted. Several
    // changes between two reads raise the number by one, so compare it for being different, not
    // for how many moves there were.
    WorldMatrix();
    return m_poseVersion;
}

// A turn as it looks from outside a parent of this scale, which may be a mirror: the left arm swings the other way.
static glm::quat Mirrored(const glm::quat& turn, const glm::vec3& scale)
{
    // A part changes sign when the scales of the two other axes differ in sign. With scale (-1, 1,
    // 1), x stays while y and z flip, so 30 degrees about y become -30. Doing it twice gives the
    // first turn back, which is why SetWorldRotation can use it for the way in.
    const auto seen = [](float part, float a, float b) { return (a < 0) == (b < 0) ? part : -part; };
    return {turn.w, seen(turn.x, scale.y, scale.z), seen(turn.y, scale.z, scale.x), seen(turn.z, scale.x, scale.y)};
}

glm::quat SceneObject::WorldRotation() const
{
    glm::quat rotation = m_rotation;
    for (const SceneObject* parent = m_parent; parent; parent = parent->m_parent)
        rotation = parent->m_rotation * Mirrored(rotation, parent->m_scale);
    return rotation;
}

glm::vec3 SceneObject::WorldScale() const
{
    // Multiplied axis by axis, without regard to rotation: (2, 1, 1) above (3, 1, 1) gives (6, 1,
    // 1) however the child is turned.
    return m_parent ? m_parent->WorldScale() * m_scale : m_scale;
}

void SceneObject::SetWorldPosition(const glm::vec3& position)
{
    SetPosition(m_parent ? glm::vec3(glm::inverse(m_parent->WorldMatrix()) * glm::vec4(position, 1)) : position);
}

void SceneObject::SetWorldRotation(const glm::quat& rotation)
{
    // Undoes WorldRotation: the parent's turn is taken off first, then the mirroring of all scales
    // above, whose signs multiply in WorldScale.
    SetRotation(m_parent ? Mirrored(glm::inverse(m_parent->WorldRotation()) * rotation, m_parent->WorldScale())
                         : rotation);
}

glm::quat RotationFromEuler(const glm::vec3& degrees)
{
    const glm::vec3 half = glm::radians(degrees) * 0.5f;
    const auto about = [](float angle, const glm::vec3& axis) {
        return glm::quat(std::cos(angle), axis * std::sin(angle));
    };
    // The rightmost turn works first: roll about z, then pitch about x, then yaw about y.
    // EulerFromRotation relies on this order. A yaw of 90 gives w and y of about 0.707 each.
    return about(half.y, {0, 1, 0}) * about(half.x, {1, 0, 0}) * about(half.z, {0, 0, 1});
}

glm::vec3 EulerFromRotation(const glm::quat& rotation)
{
    const glm::mat3 axes = glm::mat3_cast(rotation);
    const glm::vec3 &right = axes[0], &up = axes[1], &forward = axes[2];
    // Rounding can push the value a little past 1, where asin would give NaN. Pitch comes out
    // between -90 and 90, so (100, 0, 0) returns as about (80, 180, 180), which is the same turn.
    glm::vec3 angles(std::asin(std::clamp(-forward.y, -1.0f, 1.0f)), 0, 0);
    if (std::abs(forward.y) < 0.9999f) {
        angles.y = std::atan2(forward.x, forward.z);
        angles.z = std::atan2(right.y, up.y);
    } else {
        // Both arguments of the atan2 calls above shrink to nearly nothing here. Roll stays 0 and
        // yaw takes it over: (90, 30, 10) comes back as (90, 20, 0).
        angles.y = std::atan2(-right.z, right.x); // looking straight up or down, yaw and roll are one
    }
    angles = glm::degrees(angles);
    // Negative angles go up by a full circle, so -30 is given as 330.
    return {angles.x < 0 ? angles.x + 360 : angles.x, angles.y < 0 ? angles.y + 360 : angles.y,
            angles.z < 0 ? angles.z + 360 : angles.z};
}
