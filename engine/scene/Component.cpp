#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/World.h"

void Component::SetEnabled(bool enabled)
{
    m_enabled = enabled;
    if (IsAlive())
        World::Get().UpdateEnabled(*this);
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
