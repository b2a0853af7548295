/*
 * Keeps the list of a flock's members and answers questions about them: how hard the others push
 * one of them, who is closest, where the middle is. Members enter and leave the list by
 * themselves, and empty references in it are skipped. The lead's velocity is measured from how far
 * its object went in a frame.
 */
#include "toolkit/extras/movement/FlockLead.h"

#include "engine/scene/Time.h"
#include "toolkit/extras/movement/FlockAgent.h"

#include <glm/gtx/norm.hpp>

namespace {

constexpr float Touching = 0.00001f; // nobody can tell who is where

glm::vec3 OnGround(const FlockAgent& agent)
{
    const glm::vec3 place = agent.Owner()->WorldPosition();
    return {place.x, 0, place.z};
}

} // namespace

int FlockLead::RegisterFlockAgent(FlockAgent* agent)
{
    // Nothing here looks for duplicates: an agent entered twice would push twice. SetFlockLead
    // avoids that by removing it first.
    m_flockAgentPawns.emplace_back(agent);
    return SizeOfFlock();
}

glm::vec3 FlockLead::CumulativeRepulsiveForce(const FlockAgent& fromAgent) const
{
    const glm::vec3 from = OnGround(fromAgent);
    glm::vec3 force(0);
    for (const Ref<FlockAgent>& ref : m_flockAgentPawns) {
        const FlockAgent* const agent = ref.Get();
        if (!agent || agent == &fromAgent)
            continue;
        const glm::vec3 way = OnGround(*agent) - from;
        const float distance = glm::length(way);
        // With a range of 1.5, a neighbour 3 metres away pushes by 0.5, and from 15 metres on,
        // where it would be 0.1 or less, it is ignored. The lower bound keeps the division from
        // meeting zero.
        if (distance > Touching && distance < 10 * m_repulsiveRange)
            force -= way / distance * RepulsiveForce(distance);
    }
    return force;
}

FlockAgent* FlockLead::GetClosestAgent(const FlockAgent& fromTarget) const
{
    return GetClosestAgentThatCanDoSomething(fromTarget, [](const FlockAgent&) { return true; });
}

FlockAgent* FlockLead::GetClosestAgentThatCanDoSomething(const FlockAgent& fromAgent, const CanAgentDoSomething& canDo,
                                                         float radius) const
{
    FlockAgent* closest = nullptr;
    for (const Ref<FlockAgent>& ref : m_flockAgentPawns) {
        FlockAgent* const agent = ref.Get();
        if (!agent || agent == &fromAgent || !canDo(*agent))
            continue;
        // The radius shrinks to the best squared distance so far; of two equally near, the one
        // registered first wins.
        if (const float squared = glm::distance2(OnGround(*agent), OnGround(fromAgent)); squared < radius) {
            closest = agent;
            radius = squared;
        }
    }
    return closest;
}

glm::vec3 FlockLead::GetCentrePosition() const
{
    glm::vec3 sum = Owner()->WorldPosition();
    // This object is in the sum already, so an empty flock yields its own position.
    float count = 1;
    for (const Ref<FlockAgent>& agent : m_flockAgentPawns)
        if (agent) {
            sum += agent->Owner()->WorldPosition();
            ++count;
        }
    return sum / count;
}

void MovingLead::OnLateFrame()
{
    const glm::vec3 place = Owner()->WorldPosition();
    // A frame that takes no time keeps the old velocity instead of dividing by zero.
    if (Time::Delta() > 0)
        m_velocity = (place - m_last) / Time::Delta();
    m_last = place;
}
