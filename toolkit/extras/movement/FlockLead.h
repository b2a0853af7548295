#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <limits>
#include <vector>

class FlockAgent;

// Whom a flock follows. MovingLead is one that tells how its object moves, whatever moves that.
class IFlockLead : public Component {
public:
    virtual glm::vec3 GetVelocity() const = 0;
    virtual SceneObject* GetTransform() const = 0;

private:
    BOOST_DESCRIBE_CLASS(IFlockLead, (Component), (), (), ())
};

// A flock, and how closely it keeps together. Distances are those on the ground.
class FlockLead : public Component {
public:
    using CanAgentDoSomething = std::function<bool(const FlockAgent&)>;

    float MinAttractionRange() const { return m_minAttractionRange; }
    float MaxAttractionRange() const { return m_maxAttractionRange; }
    float RepulsionWeighting() const { return m_repulsionWeighting; }
    float VelocityMatchWeighting() const { return m_velocityMatchWeighting; }
    float AttractionWeighting() const { return m_attractionWeighting; }
    float MaxVelocity() const { return m_maxVelocity; }

    void RegisterFlockable(IFlockLead* flockable) { m_flockLead = flockable; }
    int RegisterFlockAgent(FlockAgent* agent); // how many there are now
    void RemoveAgent(FlockAgent* agentToRemove) { std::erase(m_flockAgentPawns, agentToRemove); }
    void ClearAgentList() { m_flockAgentPawns.clear(); }
    int SizeOfFlock() const { return static_cast<int>(m_flockAgentPawns.size()); }

    bool HasLead() const { return m_flockLead && m_flockLead->GetTransform(); }
    glm::vec3 GetLeadVelocity() const { return m_flockLead->GetVelocity(); }
    SceneObject* GetLeadTransform() const { return m_flockLead->GetTransform(); }

    float RepulsiveForce(float distance) const { return m_repulsiveRange / distance; }
    glm::vec3 CumulativeRepulsiveForce(const FlockAgent& fromAgent) const;
    // Null if there is no other. The radius is a squared distance: 9 reaches 3 metres.
    FlockAgent* GetClosestAgent(const FlockAgent& fromTarget) const;
    FlockAgent* GetClosestAgentThatCanDoSomething(const FlockAgent& fromAgent, const CanAgentDoSomething& canDo,
                                                  float radius = std::numeric_limits<float>::infinity()) const;
    glm::vec3 GetCentrePosition() const; // of the flock and this object

private:
    float m_repulsiveRange = 1.5f; // where they push each other by 1
    float m_minAttractionRange = 2; // nobody who is nearer hurries to the lead
    float m_maxAttractionRange = 8; // from here on as fast as he can
    float m_repulsionWeighting = 2;
    float m_velocityMatchWeighting = 0.5f;
    float m_attractionWeighting = 46.8f;
    float m_maxVelocity = 10; // metres a second
    Ref<IFlockLead> m_flockLead;

    std::vector<Ref<FlockAgent>> m_flockAgentPawns;

    BOOST_DESCRIBE_CLASS(FlockLead, (Component), (), (),
                         (m_repulsiveRange, m_minAttractionRange, m_maxAttractionRange, m_repulsionWeighting,
                          m_velocityMatchWeighting, m_attractionWeighting, m_maxVelocity, m_flockLead))
};

class MovingLead : public IFlockLead {
public:
    glm::vec3 GetVelocity() const override { return m_velocity; }
    SceneObject* GetTransform() const override { return Owner(); }

    void OnStarted() override { m_last = Owner()->WorldPosition(); }
    void OnLateFrame() override;

private:
    glm::vec3 m_last{0}, m_velocity{0};

    BOOST_DESCRIBE_CLASS(MovingLead, (IFlockLead), (), (), ())
};
