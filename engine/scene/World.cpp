/*
 * Runs the hooks of components through a frame, and switches and destroys trees of objects.
 * UpdateActive marks a tree and hands its components to UpdateEnabled, which enters them in the
 * listener lists and in m_toStart; RunStarted starts them, and Run calls only those that are
 * running and started. DestroyTree ends lives at once, but the memory stays in m_dead until Bury,
 * so hooks on the stack and lists of plain pointers hold out until then.
 */
#include "engine/scene/World.h"

#include "engine/scene/Guard.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <bit>
#include <cassert>

namespace {

World* s_world = nullptr;

// What a tree holds, in tree order. Hooks may change the tree while they run; the memory of what they destroy outlives
// the frame, so plain pointers do.
void Gather(SceneObject& top, std::vector<SceneObject*>& objects)
{
    objects.push_back(&top);
    for (SceneObject* child : top.Children())
        Gather(*child, objects);
}

std::vector<Component*> ComponentsOf(const std::vector<SceneObject*>& objects)
{
    std::vector<Component*> components;
    for (const SceneObject* object : objects)
        for (const auto& component : object->Components())
            components.push_back(component.get());
    return components;
}

SceneObject* FindBelow(SceneObject& top, std::string_view path, bool inactiveToo)
{
    // An inactive object ends the search here, for nothing below it can be active either.
    if (!inactiveToo && !top.IsActive())
        return nullptr;
    const auto slash = path.find('/');
    if (top.Name() == path.substr(0, slash)) {
        // For "Panel/Title" this object must be called "Panel", and the rest is looked up from it.
        // If that fails the search goes on below, where another "Panel" may have a "Title".
        SceneObject* const found = slash == path.npos ? &top : top.Find(path.substr(slash + 1));
        if (found && (inactiveToo || found->IsActive()))
            return found;
    }
    for (SceneObject* child : top.Children())
        if (SceneObject* const found = FindBelow(*child, path, inactiveToo))
            return found;
    return nullptr;
}

} // namespace

World::World()
{
    assert(!s_world);
    s_world = this;
}

World::~World()
{
    // Set before the hooks run, so that they can ask IsQuitting. The list of roots is read afresh
    // each time round, which also takes roots that a hook has just made.
    m_quitting = true;
    while (!m_roots.empty())
        DestroyTree(*m_roots.back());
    m_routines.Clear();
    m_toStart.clear();
    m_doomed.clear();
    Bury();
    s_world = nullptr;
}

World& World::Get()
{
    assert(s_world);
    return *s_world;
}

std::vector<Component*>& World::Listeners(ComponentType::Hook hook)
{
    // A hook is a single bit and its position is the index: 4 has two zeros below it and gives
    // list 2.
    return m_listeners[static_cast<std::size_t>(std::countr_zero(static_cast<unsigned>(hook)))];
}

template <class... Params, class... Args>
void World::Run(ComponentType::Hook hook, void (Component::*method)(Params...), Args... args)
{
    auto& listeners = Listeners(hook);
    // A hook may enable components, which adds to this very list. Going by index survives its
    // growth, and the fixed count leaves the new ones for the next run.
    const std::size_t count = listeners.size();
    for (std::size_t i = 0; i < count; ++i) {
        Component* const component = listeners[i];
        if (component->m_running && component->m_started)
            Guard(*component, [&] { (component->*method)(args...); });
    }
}

void World::RunStarted()
{
    // The size is read each time, so what a hook enables here still starts in this pass. The entry
    // is copied, for the list may move in memory meanwhile.
    for (std::size_t i = 0; i < m_toStart.size(); ++i) {
        const Keep<Component> component = m_toStart[i];
        if (component->m_running && !component->m_started && !component->m_owner->IsDoomed()) {
            // Set before the hook: a component disabled and enabled again before its start is
            // listed twice, and the second entry must find it started.
            component->m_started = true;
            Guard(*component, [&] { component->OnStarted(); });
        }
    }
    std::erase_if(m_toStart, [](const auto& component) { return component->m_started || !component->m_running; });
}

int World::TakeFixedSteps()
{
    m_fixedTimeLeft += Time::Delta();
    // With 0.0163 left, the hair makes 0.0168, which is one step of 0.0167. What remains is then
    // slightly below zero, and the next frame makes up for it.
    const int steps = static_cast<int>((m_fixedTimeLeft + Time::Hair) / Time::FixedDelta);
    m_fixedTimeLeft -= steps * static_cast<double>(Time::FixedDelta);
    return steps;
}

void World::RunFixedStep()
{
    Run(ComponentType::Fixed, &Component::OnFixedStep);
}
void World::RunFrames()
{
    Run(ComponentType::Frame, &Component::OnFrame);
}
void World::RunLateFrames()
{
    Run(ComponentType::Late, &Component::OnLateFrame);
}
void World::SendFocus(bool focused)
{
    Run(ComponentType::Focus, &Component::OnFocus, focused);
}

void World::RunEndOfFrame()
{
    m_routines.StepEndOfFrame();
    std::erase_if(m_doomedLater, [](const auto& entry) {
        const bool isDue = Time::SinceStart() + Time::Hair >= entry.first;
        if (isDue && entry.second)
            entry.second->Destroy();
        return isDue || !entry.second;
    });

    const auto doomed = std::exchange(m_doomed, {}); // what the hooks destroy goes with the next frame
    // An object may have gone already with a parent that stood before it in the list.
    for (const auto& object : doomed)
        if (object->IsAlive())
            DestroyTree(*object);
    Bury();
}

void World::SendQuit()
{
    Run(ComponentType::Quit, &Component::OnQuit);
    m_quitting = true;
}

SceneObject* World::Find(std::string_view path, bool inactiveToo) const
{
    for (SceneObject* root : m_roots)
        if (SceneObject* const found = FindBelow(*root, path, inactiveToo))
            return found;
    return nullptr;
}

void World::DestroyScene()
{
    // Goes through a copy, since destroying a root changes m_roots. A hook of one root may also
    // have destroyed another, hence the question whether it is alive.
    for (SceneObject* root : std::vector(m_roots))
        if (root->IsAlive() && !root->m_survives)
            root->DestroyNow();
}

void World::UpdateActive(SceneObject& top)
{
    const bool active = top.m_activeSelf && !top.m_asleep && !top.m_dying && (!top.m_parent || top.m_parent->m_active);
    if (active == top.m_active)
        return;

    std::vector<SceneObject*> changed;
    // The whole tree is marked before any hook runs, so that a hook finds the flags of all objects
    // in their new state. Children switched off themselves are passed over with everything below
    // them.
    const auto mark = [&](auto& self, SceneObject& object) -> void {
        object.m_active = active;
        changed.push_back(&object);
        for (SceneObject* child : object.m_children)
            if (child->m_activeSelf && !child->m_asleep && !child->m_dying && child->m_active != active)
                self(self, *child);
    };
    mark(mark, top);
    for (Component* component : ComponentsOf(changed))
        UpdateEnabled(*component);
    if (!active)
        m_routines.StopInactive();
}

void World::UpdateEnabled(Component& component)
{
    // Asked anew after OnCreated, because that hook may disable or destroy its own component.
    const auto shouldRun = [&] { return component.IsAlive() && component.m_enabled && component.m_owner->m_active; };
    if (component.IsAlive() && component.m_owner->m_active && !component.m_created) {
        component.m_created = true;
        Guard(component, [&] { component.OnCreated(); });
    }
    if (shouldRun() == component.m_running)
        return;
    component.m_running = !component.m_running;
    if (!component.m_running) {
        Guard(component, [&] { component.OnDisabled(); });
        return;
    }
    const unsigned hooks = component.m_type->hooks & ComponentType::FromWorld;
    // Takes the lowest bit and clears it until none is left: 0b1010 gives lists 1 and 3. m_listed
    // remembers them, so that enabling again doesn't list the component twice.
    for (unsigned missing = hooks & ~component.m_listed; missing; missing &= missing - 1)
        m_listeners[static_cast<std::size_t>(std::countr_zero(missing))].push_back(&component);
    component.m_listed = static_cast<std::uint8_t>(hooks);
    if (!component.m_started)
        m_toStart.emplace_back(&component);
    Guard(component, [&] { component.OnEnabled(); });
}

void World::DestroyTree(SceneObject& top)
{
    top.m_dying = true;
    UpdateActive(top); // the disabled hooks
    std::vector<SceneObject*> objects;
    for (bool isAnyoneTold = true; isAnyoneTold;) { // hooks may put more below
        isAnyoneTold = false;
        objects.clear();
        Gather(top, objects);
        // Clearing m_created tells each component once, and one that was never created isn't told
        // at all. The loop ends with a pass that tells nobody.
        for (Component* component : ComponentsOf(objects))
            if (std::exchange(component->m_created, false)) {
                isAnyoneTold = true;
                Guard(*component, [&] { component->OnDestroyed(); });
            }
    }
    if (!top.IsAlive())
        return; // a hook destroyed what is above it
    top.Detach();
    for (SceneObject* object : objects) {
        for (const auto& component : object->m_components)
            component->EndLife();
        object->EndLife();
        m_dead.emplace_back(object);
        // Gives up the reference by which a living object owns itself. m_dead must have taken its
        // own before, or the memory could go here.
        intrusive_ptr_release(object);
    }
    m_routines.StopInactive();
}

void World::Bury()
{
    if (m_dead.empty() && m_deadComponents.empty())
        return;
    // The listeners are plain pointers, so the dead must leave these lists before their memory is
    // released below.
    for (auto& listeners : m_listeners)
        std::erase_if(listeners, [](const Component* component) { return !component->IsAlive(); });
    for (const auto& object : m_dead) {
        object->m_components.clear();
        object->m_placement = nullptr;
        object->m_children.clear();
        object->m_parent = nullptr;
    }
    m_dead.clear();
    m_deadComponents.clear();
}
