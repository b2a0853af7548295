/*
 * Moves, turns or scales an object over time, or leads it along a path. Play sets up the state of
 * a run and switches it on; OnFrame then adds time to m_timer, and Apply turns the share of the
 * run into a pose. The end of a run either begins another loop or hands the surplus seconds to the
 * callback. Stop ends a run without calling back.
 */
#include "toolkit/extras/movement/PatternMovement.h"

#include "engine/core/Log.h"
#include "engine/scene/Time.h"
#include "toolkit/extras/movement/Pattern.h"
#include "toolkit/MathHelper.h"

#include <glm/vector_relational.hpp>

#include <algorithm>
#include <utility>

namespace {

// What has no size can't be divided by it.
glm::vec3 ScaleAbove(const SceneObject& object)
{
    const glm::vec3 scale = object.Parent() ? object.Parent()->WorldScale() : glm::vec3(1);
    // The mix picks by component: (2, 0, 1) becomes (2, 1, 1).
    return glm::mix(scale, glm::vec3(1), glm::equal(scale, glm::vec3(0)));
}

} // namespace

void PatternMovement::OnCreated()
{
    // With loops below 0 a movement would never call back and the Pattern would wait for ever, so
    // just a single run is left.
    if (Get<Pattern>()) { // which says when
        m_playAtStart = m_pingpong = false;
        m_loops = 0;
        m_timeOffset = 0;
    }
}

void PatternMovement::OnStarted()
{
    if (m_playAtStart)
        Play({}, m_timeOffset);
}

void PatternMovement::Play(Finished callback, float timeOffset, float speedMultiplier)
{
    if (!CanPlay())
        return;
    m_active = true;
    m_callback = std::move(callback);
    m_internalReversed = m_reversed;
    m_currentLoops = m_loops;
    m_speedMultiplier = speedMultiplier;
    m_timer = m_initialTime + timeOffset;
}

void PatternMovement::PlayBackwards(Finished callback, float timeOffset, float speedMultiplier)
{
    Play(std::move(callback), timeOffset, speedMultiplier);
    // This has to follow Play, which sets the direction to m_reversed.
    m_internalReversed = !m_reversed;
}

bool PatternMovement::CanPlay() const
{
    if (m_type != TYPE::SPLINE || m_spline)
        return true;
    Log::Error(Owner()->Path() + " can't move along a path without one");
    return false;
}

void PatternMovement::Stop(bool reset)
{
    m_active = false;
    m_timer = m_initialTime;
    m_internalReversed = m_reversed;
    m_currentLoops = m_loops;
    SceneObject& moved = *MovementTransform();
    // CanPlay also makes sure that there is a path before the last case below reads from it.
    if (!reset || !CanPlay())
        return;
    switch (m_type) {
    case TYPE::DELAY: break;
    case TYPE::ROTATION: moved.SetEulerAngles(m_initial); break;
    case TYPE::SCALE: moved.SetScale(m_initial); break;
    case TYPE::POSITION: moved.SetPosition(m_initial); break;
    case TYPE::SPLINE:
        moved.SetWorldPosition(m_spline->GetPoint(0));
        moved.SetRotation({1, 0, 0, 0});
        break;
    }
}

void PatternMovement::ApplyOffset(const glm::vec3& offset)
{
    m_initial += offset;
    m_end += offset;
}

glm::vec3 PatternMovement::GetSplineDirection(float t) const
{
    return MathHelper::Direction(m_spline->GetVelocity(t));
}

void PatternMovement::OnFrame()
{
    if (!m_active)
        return;
    const float end = m_duration + m_initialTime;
    if (m_timer < end) {
        m_timer += Time::Delta() * m_speedMultiplier;
        // With a duration of 4 and an initial time of 1 the timer goes from 1 to 5. Past 4 the run
        // goes on from its beginning: 4.5 gives a ratio of 0.125, and 5 gives 0.25, which is where
        // it began.
        const bool isRound = m_timer > m_duration && m_initialTime > 0;
        Apply(std::min((m_timer - (isRound ? m_duration : 0)) / m_duration, 1.0f));
    }
    if (m_timer < end)
        return;
    const float late = m_timer - end;
    if (m_currentLoops != 0) {
        // A count below 0 only moves away from 0, so there is always another run, while 2 gives
        // three runs in all. One run at most is taken off in a frame, and time beyond it carries
        // over to the next.
        --m_currentLoops;
        m_timer = m_initialTime + late;
        m_internalReversed ^= m_pingpong;
    } else {
        // The run is switched off and the callback taken out before the call, because the callback
        // may play this same movement again, as a Pattern with just one does. Clearing them
        // afterwards would wipe out the new run.
        m_active = false;
        std::exchange(m_callback, {})(late);
    }
}

void PatternMovement::Apply(float ratio) const
{
    SceneObject& moved = *MovementTransform();
    const float share = glm::clamp(m_curve.At(ratio), 0.0f, 1.0f);
    const glm::vec3 value = glm::mix(m_initial, m_end, m_internalReversed ? 1 - share : share);
    switch (m_type) {
    case TYPE::DELAY: break;
    case TYPE::ROTATION: moved.SetEulerAngles(value); break;
    case TYPE::SCALE: moved.SetScale(value); break;
    case TYPE::POSITION: moved.SetPosition(value / ScaleAbove(moved)); break;
    case TYPE::SPLINE:
        if (m_spline) {
            // Backwards, a path mirrors the time before it reads the curve, while the other kinds
            // mirror what the curve gave.
            const float place = m_curve.At(m_internalReversed ? 1 - ratio : ratio);
            moved.SetWorldPosition(m_spline->GetPoint(place));
            if (m_orientateToSplineDirection)
                TurnAlong(moved, m_spline->GetVelocity(place), moved, m_rotationDirectionVector);
        }
        break;
    }
}
