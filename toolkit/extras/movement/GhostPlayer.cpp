/*
 * Plays a recorded run by advancing a clock, blending the two frames around it and telling the
 * controller the resulting pose. The clock moves in either the fixed step or the late frame, as
 * m_fixedUpdate chooses. Events of frames passed since the last step are raised before the pose is
 * handed over.
 */
#include "toolkit/extras/movement/GhostPlayer.h"

#include "engine/scene/Time.h"

#include <algorithm>
#include <utility>

// Keeps the loaded run, so a run still under way starts over from wherever the object stands now.
void GhostPlayer::Reset()
{
    m_time = 0;
    m_lastFrame = 0;
    m_initialPos = Owner()->WorldPosition();
    m_doRubberBanding = GhostManager::RubberBandingOnPlay();
}

void GhostPlayer::StartPlayback(GhostManager::GhostData ghostData)
{
    if (!m_aiController)
        Debugger::Error(Owner()->Path() + " names no m_aiController, so nobody moves it");
    m_ghostData = std::move(ghostData);
    Reset();
}

void GhostPlayer::Rewind(float timeToRewind)
{
    m_time = std::max(0.0f, m_time - timeToRewind);
}

void GhostPlayer::OnFixedStep()
{
    if (m_fixedUpdate)
        Advance(Time::FixedDelta);
}

void GhostPlayer::OnLateFrame()
{
    if (!m_fixedUpdate)
        Advance(Time::Delta());
}

void GhostPlayer::Advance(float seconds)
{
    if (m_ghostData.m_frames.empty() || !m_aiController || !m_aiController->IsMoving())
        return;
    const float speed = (m_doRubberBanding ? m_aiController->RubberBandingValue() : 1) * m_topSpeedModifier;
    m_time = std::max(0.0f, m_time + speed * seconds);
    const float place = m_time * m_ghostData.m_frameRate;
    const int last = static_cast<int>(m_ghostData.m_frames.size()) - 1;
    // The blend reads the following frame too, so place must stay below the last index: 31 frames
    // at 30 a second end after 1 second. The run is dropped before Finish, which may thus start
    // another.
    if (!(place < static_cast<float>(last))) {
        m_ghostData = {};
        return m_aiController->Finish();
    }

    // At 0.05 seconds and 30 frames a second, place is 1.5: frame 1, with a share of 0.5.
    const int frame = static_cast<int>(place);
    const auto now = m_ghostData.m_frames.begin() + frame;
    const float share = place - static_cast<float>(frame);
    glm::vec3 position = glm::mix(now[0].Position(), now[1].Position(), share);
    // A lerp time of 0 never gets in here, so nothing is divided by zero.
    if (m_time < m_lerpTime)
        position = glm::mix(m_initialPos, position, m_time / m_lerpTime);
    const glm::quat rotation = glm::slerp(now[0].Rotation(), now[1].Rotation(), share);

    std::vector<GhostManager::Frame> passed; // since the last step; whoever hears of them may begin another run
    // Going from frame 4 to 7 copies 5, 6 and 7. After a rewind nothing is copied until
    // m_lastFrame is overtaken.
    if (m_lastFrame < frame)
        passed.assign(now - (frame - std::exchange(m_lastFrame, frame)) + 1, now + 1);
    for (const GhostManager::Frame& each : passed)
        for (int event = 0; event < 32; ++event)
            if (static_cast<unsigned>(each.events) >> event & 1)
                m_aiController->TriggerEvent(event, each.metadata);
    m_aiController->SetRecordData(position, rotation,
                                  passed.empty() ? IGhostPlayer::Metadata() : passed.back().metadata);
}
