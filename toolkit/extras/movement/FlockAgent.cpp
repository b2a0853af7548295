/*
 * Steers one member of a flock each frame: a share of the lead's velocity, a pull towards the lead
 * and a push from the neighbours are added up, capped, and handed to the component that moves the
 * object. Agent and lead refer to each other, so joining and leaving both go through SetFlockLead.
 */
#include "toolkit/extras/movement/FlockAgent.h"

#include "engine/core/Random.h"
#include "engine/scene/Time.h"
#include "toolkit/MathHelper.h"

#include <cmath>

void FlockAgent::OnStarted()
{
    m_personalSpaceWeighting = Random::Between(m_minPersonalSpaceWeighting, m_maxPersonalSpaceWeighting);
    if (!m_flockableAgent)
        m_flockableAgent = Get<IFlockableAgent>();
    // A lead that is already set goes through the call too, as the field alone doesn't enter the
    // agent in the lead's list.
    SetFlockLead(m_flockLead ? m_flockLead.Get() : Owner()->GetInParents<FlockLead>());
}

void FlockAgent::SetFlockLead(FlockLead* flockLead)
{
    if (m_flockLead)
        m_flockLead->RemoveAgent(this);
    m_flockLead = flockLead;
    if (flockLead)
        flockLead->RegisterFlockAgent(this);
}

void FlockAgent::OnFrame()
{
    if (!m_flockableAgent)
        return;
    // Velocity() uses the lead and its transform unchecked, so it may run only once this has held.
    const bool follows = m_canMove && m_flockLead && m_flockLead->HasLead();
    m_flockableAgent->SetVelocity(follows ? MathHelper::LimitMagnitude(Velocity(), m_flockLead->MaxVelocity())
                                          : glm::vec3(0));
}

glm::vec3 FlockAgent::Velocity() const
{
    const FlockLead& flock = *m_flockLead;
    glm::vec3 pull(0);
    float push = flock.RepulsionWeighting() * m_personalSpaceWeighting;
    if (m_followMode == FollowMode::NORMAL) {
        glm::vec3 way = flock.GetLeadTransform()->WorldPosition() - Owner()->WorldPosition();
        way.y = 0;
        pull = MathHelper::Direction(way)
            * MathHelper::KeyInterpolate(glm::length(way), flock.MinAttractionRange(), flock.MaxAttractionRange(), 0,
                                         1);
    } else {
        // The pull stays zero here, and a push weight of 2 shrinks to 0.1.
        push *= 0.05f;
    }
    return flock.VelocityMatchWeighting() * flock.GetLeadVelocity() + flock.AttractionWeighting() * pull
        + push * flock.CumulativeRepulsiveForce(*this);
}

void WalkingAgent::OnLateFrame()
{
    // The exponential makes the easing independent of the frame rate: with an inertia of 0.25,
    // about 37% of the difference is left after 0.25 seconds. The lower bound prevents a division
    // by zero.
    m_velocity = glm::mix(m_wanted, m_velocity, std::exp(-Time::Delta() / std::max(m_inertia, 0.001f)));
    SceneObject& walker = *Owner();
    walker.SetWorldPosition(walker.WorldPosition() + m_velocity * Time::Delta());
    constexpr float Standing = 0.05f; // metres a second: it looks where it looked
    if (glm::length(m_velocity) > Standing)
        walker.SetWorldRotation(RotationFromEuler({0, glm::degrees(glm::atan(m_velocity.x, m_velocity.z)), 0}));
}
