#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Curve.h"
#include "toolkit/extras/movement/DirectionVector.h"
#include "toolkit/extras/movement/Spline.h"

#include <boost/describe/enum.hpp>

// One movement of a thing that goes its way all by itself: a wait, a turn, a change of size or place, or a ride along a
// path. A Pattern on the same object plays several, one after the other; alone it plays when it is told, or at once.
//
//     { "type": "PatternMovement", "m_type": "SPLINE", "m_spline": "../Road", "m_duration": 6, "m_loops": -1,
//       "m_pingpong": true, "m_playAtStart": true }
class PatternMovement : public Component {
public:
    enum class TYPE { DELAY, ROTATION, SCALE, POSITION, SPLINE };
    using Finished = Callback<float>; // hears by how many seconds the last run ended too late

    void Play(Finished callback, float timeOffset = 0, float speedMultiplier = 1);
    void PlayBackwards(Finished callback, float timeOffset = 0, float speedMultiplier = 1);
    void Stop(bool reset = true); // back at the start
    void Pause() { m_active = false; }

    SceneObject* MovementTransform() const { return m_MovementTransform ? m_MovementTransform.Get() : Owner(); }
    void SetMovementTarget(SceneObject* transform) { m_MovementTransform = transform; }
    TYPE GetPatternType() const { return m_type; }
    bool PlayAtStart() const { return m_playAtStart; }
    float Duration() const { return m_duration; }
    int Loops() const { return m_loops; }
    void SetLoops(int loops) { m_loops = loops; }

    // Degrees, sizes or places in the space of the parent.
    const glm::vec3& GetStart() const { return m_initial; }
    const glm::vec3& GetEnd() const { return m_end; }
    void SetPositionInitial(const glm::vec3& position) { m_initial = position; }
    void SetPositionEnd(const glm::vec3& position) { m_end = position; }
    void ApplyOffset(const glm::vec3& offset);
    void GrabRotationInitial() { m_initial = MovementTransform()->EulerAngles(); }
    void GrabRotationEnd() { m_end = MovementTransform()->EulerAngles(); }
    void GrabScaleInitial() { m_initial = MovementTransform()->Scale(); }
    void GrabScaleEnd() { m_end = MovementTransform()->Scale(); }

    glm::vec3 GetSplinePoint(float t) const { return m_spline->GetPoint(t); }
    glm::vec3 GetSplineDirection(float t) const;
    int GetSplineCount() const { return m_spline->CurveCount(); }
    DirectionVector RotationDirectionVector() const { return m_rotationDirectionVector; }
    void SetRotationDirectionVector(DirectionVector up) { m_rotationDirectionVector = up; }
    bool Orientate() const { return m_orientateToSplineDirection; }
    void SetOrientate(bool orientate) { m_orientateToSplineDirection = orientate; }
    // For editors.
    void SetEditorValues(const Colour& direction) { m_directionColour = direction; }
    const Colour& GetSplineDirectionColour() const { return m_directionColour; }

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    bool CanPlay() const;
    void Apply(float ratio) const;

    TYPE m_type = TYPE::DELAY;
    glm::vec3 m_initial{0}, m_end{1};
    bool m_pingpong = false; // each run goes the other way
    bool m_reversed = false;
    float m_duration = 1; // seconds a run
    int m_loops = 0; // more runs after the first; below 0 there is no last one
    Curve m_curve{{{0, 0}, {1, 1}}}; // how far it is in the course of a run
    float m_initialTime = 0; // the run begins there, and goes round
    float m_timeOffset = 0;
    bool m_playAtStart = false;
    Ref<Spline> m_spline;
    DirectionVector m_rotationDirectionVector = DirectionVector::UP;
    bool m_orientateToSplineDirection = false; // it looks where the path leads
    Colour m_directionColour{0, 1, 0};
    Ref<SceneObject> m_MovementTransform; // what moves, if not this object

    float m_timer = 0;
    bool m_active = false;
    bool m_internalReversed = false;
    int m_currentLoops = 0;
    Finished m_callback;
    float m_speedMultiplier = 0;

    BOOST_DESCRIBE_NESTED_ENUM(TYPE, DELAY, ROTATION, SCALE, POSITION, SPLINE)
    BOOST_DESCRIBE_CLASS(PatternMovement, (Component), (Pause), (),
                         (m_type, m_initial, m_end, m_pingpong, m_reversed, m_duration, m_loops, m_curve, m_initialTime,
                          m_timeOffset, m_playAtStart, m_spline, m_rotationDirectionVector,
                          m_orientateToSplineDirection, m_directionColour, m_MovementTransform))
};
