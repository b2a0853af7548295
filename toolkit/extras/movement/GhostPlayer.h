#pragma once

#include "engine/core/Event.h"
#include "toolkit/extras/movement/GhostManager.h"

// Carries out what a ghost does. GhostFigure is one that simply goes there.
class IGhostPlayer : public Component {
public:
    using Metadata = std::vector<GhostManager::Metadata>;

    virtual void SetRecordData(const glm::vec3& position, const glm::quat& rotation, const Metadata& metadata) = 0;
    virtual void TriggerEvent(int recordedEvent, const Metadata& metadata) = 0;
    virtual void Finish() = 0;
    virtual bool IsMoving() const = 0; // if not, the ghost waits
    virtual float RubberBandingValue() const = 0; // its speed: above 1 it catches up, below 1 it lets others do so

private:
    BOOST_DESCRIBE_CLASS(IGhostPlayer, (Component), (), (), ())
};

// Plays a recorded run. It begins where its object stands, and is on the recorded way after some seconds.
class GhostPlayer : public Component {
public:
    static inline Event<> GhostReset; // all begin anew
    static void SendGhostResetEvent() { GhostReset.Raise(); }

    void RegisterAIController(IGhostPlayer* ai) { m_aiController = ai; }
    void StartPlayback(GhostManager::GhostData ghostData);
    void SetSpeedModifier(float a) { m_topSpeedModifier = a; }
    void Rewind(float timeToRewind); // what has happened doesn't happen again
    float LerpTime() const { return m_lerpTime; }
    void SetLerpTime(float seconds) { m_lerpTime = seconds; }

    void OnCreated() override { GhostReset += {this, &GhostPlayer::Reset}; }
    void OnStarted() override { Reset(); }
    void OnFixedStep() override;
    void OnLateFrame() override;

private:
    void Reset();
    void Advance(float seconds);

    Ref<IGhostPlayer> m_aiController;
    float m_topSpeedModifier = 1;
    float m_lerpTime = 3;
    bool m_fixedUpdate = true; // in even steps, like what physics move

    GhostManager::GhostData m_ghostData; // without frames if there is none
    glm::vec3 m_initialPos{0};
    float m_time = 0;
    int m_lastFrame = 0; // whose events have happened
    bool m_doRubberBanding = false;

    BOOST_DESCRIBE_CLASS(GhostPlayer, (Component), (), (),
                         (m_aiController, m_topSpeedModifier, m_lerpTime, m_fixedUpdate))
};
