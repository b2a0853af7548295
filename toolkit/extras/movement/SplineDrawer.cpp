/*
 * Samples the path at equal shares and hands the points to a line in the line's own space, at the
 * start and, if asked, at each fixed step.
 */
#include "toolkit/extras/movement/SplineDrawer.h"

#include "boot/Debugger.h"

#include <algorithm>

void SplineDrawer::OnStarted()
{
    if (!m_spline)
        return Debugger::Error("Spline is null", Owner());
    m_lr = AddLine();
    Fill();
}

void SplineDrawer::OnFixedStep()
{
    if (m_updateInRealtime)
        Fill();
}

void SplineDrawer::Fill() const
{
    constexpr float Most = 10000;
    if (!m_lr || !m_spline)
        return;
    std::vector<glm::vec3> points;
    const glm::mat4 toLine = glm::inverse(m_lr->Owner()->WorldMatrix());
    const float steps = std::min(m_accuracy, Most);
    // An accuracy of 4 gives five points, at 0, 0.25, 0.5, 0.75 and 1; one of 0 gives the
    // beginning alone.
    for (float step = 0; step <= steps; ++step)
        points.emplace_back(toLine * glm::vec4(m_spline->GetPoint(steps > 0 ? step / steps : 0), 1));
    m_lr->SetPoints(std::move(points));
}
