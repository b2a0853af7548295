/*
 * Spawns copies of a template under its own object, at equal shares of a path, and turns them
 * along it if asked.
 */
#include "toolkit/extras/movement/SplinePlacer.h"

#include "boot/Debugger.h"

void SplinePlacer::OnStarted()
{
    constexpr float Most = 10000;
    if (!m_spline)
        return Debugger::Error("Spline is null", Owner());
    const Template* const copied = m_objectToSpawn.Get();
    if (!copied)
        return Debugger::Error("Object to spawn on spline is null", Owner());
    if (m_density > Most)
        return Debugger::Error("nobody needs so many on a spline: " + std::to_string(m_density), Owner());
    // The end gets no copy: a density of 3 fills 0, 1/3 and 2/3, so on a loop none lands on the
    // first.
    for (float i = 0; i < m_density; ++i) {
        SceneObject* const copy = copied->Instantiate(Owner());
        copy->SetWorldPosition(m_spline->GetPoint(i / m_density));
        if (m_faceDirection)
            TurnAlong(*copy, m_spline->GetVelocity(i / m_density), *Owner(), m_rotationDirection);
    }
}
