/*
 * Switches one component on and off, ends its life and starts its routines. The flags are kept
 * here, while World is told of the change and holds the routines and the components taken away.
 */
#include "engine/scene/Component.h"

#include "engine/scene/Guard.h"
#include "engine/scene/Placement.h"
#include "engine/scene/World.h"

#include <boost/core/demangle.hpp>

#include <set>
#include <utility>

std::string_view ComponentType::BareName(const std::type_info& type)
{
    // The returned view points into this set, whose elements never move.
    static std::set<std::string> s_names;
    std::string name = boost::core::demangle(type.name());
    // The search runs back from the first '<', so game::Box<ui::Item> becomes Box<ui::Item>.
    if (const auto space = name.rfind("::", name.find('<')); space != name.npos)
        name.erase(0, space + 2);
    return *s_names.insert(std::move(name)).first;
}

void Component::SetEnabled(bool enabled)
{
    m_enabled = enabled;
    if (IsAlive())
        World::Get().UpdateEnabled(*this);
}

void Component::DestroyNow()
{
    if (!IsAlive())
        return;
    const Keep<Component> self = this;
    SetEnabled(false);
    // The flag falls before the hook runs, so a hook that calls DestroyNow again brings no second
    // OnDestroyed.
    if (std::exchange(m_created, false))
        Guard(*this, [&] { OnDestroyed(); });
    if (!IsAlive())
        return; // a hook destroyed its object
    StopRoutines();
    EndLife();
    std::erase(m_owner->m_components, self);
    if (m_owner->m_placement == this)
        m_owner->m_placement = nullptr;
    World::Get().m_deadComponents.push_back(self);
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (!IsAlive() || !m_owner->IsActive()) {
        Log::Error("a routine can't start on \"" + m_owner->Path() + "\": the object is inactive");
        return {};
    }
    return World::Get().m_routines.Start(*this, std::move(routine));
}

void Component::StopRoutines()
{
    if (IsAlive())
        World::Get().m_routines.StopAllOf(*this);
}
