#pragma once

#include "toolkit/extras/movement/FlockLead.h"

#include <boost/describe/enum.hpp>

// Moves an object of a flock. WalkingAgent is one that walks over the ground.
class IFlockableAgent : public Component {
public:
    virtual void SetVelocity(const glm::vec3& velocity) = 0; // every frame
    virtual glm::vec3 GetCurrentVelocity() const = 0;

private:
    BOOST_DESCRIBE_CLASS(IFlockableAgent, (Component), (), (), ())
};

// One of a flock: it follows the lead and keeps its distance from the others. It belongs to the flock that it names, or
// else to that of an object above it.
class FlockAgent : public Component {
public:
    enum class FollowMode { NORMAL, DONT_MOVE_TOWARDS_LEADER };

    void RegisterFlockableAgent(IFlockableAgent* agent) { m_flockableAgent = agent; }
    void SetCanMove(bool canMove) { m_canMove = canMove; }
    void SetFollowMode(FollowMode followMode) { m_followMode = followMode; }
    void SetFlockLead(FlockLead* flockLead);
    void RemoveFlockLead() { SetFlockLead(nullptr); }

    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override { RemoveFlockLead(); }

private:
    glm::vec3 Velocity() const;

    float m_minPersonalSpaceWeighting = 0.8f, m_maxPersonalSpaceWeighting = 1.25f;
    bool m_canMove = true;
    FollowMode m_followMode = FollowMode::NORMAL;
    Ref<FlockLead> m_flockLead;
    Ref<IFlockableAgent> m_flockableAgent;

    float m_personalSpaceWeighting = 1; // how much room this one wants

    BOOST_DESCRIBE_NESTED_ENUM(FollowMode, NORMAL, DONT_MOVE_TOWARDS_LEADER)
    BOOST_DESCRIBE_CLASS(FlockAgent, (Component), (), (),
                         (m_minPersonalSpaceWeighting, m_maxPersonalSpaceWeighting, m_canMove, m_followMode,
                          m_flockLead, m_flockableAgent))
};

class WalkingAgent : public IFlockableAgent {
public:
    void SetVelocity(const glm::vec3& velocity) override { m_wanted = velocity; }
    glm::vec3 GetCurrentVelocity() const override { return m_velocity; }

    void OnLateFrame() override;

private:
    float m_inertia = 0.25f; // seconds in which most of a change is done

    glm::vec3 m_wanted{0}, m_velocity{0};

    BOOST_DESCRIBE_CLASS(WalkingAgent, (IFlockableAgent), (), (), (m_inertia))
};
