#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/SceneObject.h"

#include <boost/describe/enum.hpp>

#include <span>
#include <vector>

// A path of smooth curves for whatever moves along one. Its points are anchors, which it passes through, with two
// handles between each two of them: 4 points are a curve, 7 are two, and so on.
//
//     { "type": "Spline", "m_points": [[0, 0, 0], [0, 0, 1], [1, 0, 2], [2, 0, 2]] }
//
// A share of 0 is its beginning, 1 its end. Points are those of its object's space, unless it says otherwise.
class Spline : public Component {
public:
    // What the handles of an anchor have to do with each other: nothing, a straight line, or that and the same length.
    enum class BezierControlPointMode { Free, Aligned, Mirrored };

    int ControlPointCount() const { return static_cast<int>(m_points.size()); }
    int CurveCount() const { return (ControlPointCount() - 1) / 3; }
    bool IsInWorldSpace() const { return m_isInWorldSpace; }
    std::vector<glm::vec3>& Points() { return m_points; }

    glm::vec3 GetControlPoint(int index) const { return m_points.at(static_cast<std::size_t>(index)); }
    // An anchor takes its handles along; a handle moves the opposite one, as the mode of their anchor says.
    void SetControlPoint(int index, const glm::vec3& point);
    BezierControlPointMode GetControlPointMode(int index) const;
    void SetControlPointMode(int index, BezierControlPointMode mode);
    bool Loop() const { return m_loop; }
    void SetLoop(bool loop); // the last anchor is the first
    void AddPointAtIndex(int curve); // splits the one before it

    glm::vec3 GetPoint(float t) const; // in the world
    glm::vec3 GetPointInternal(float t, bool distributedEvaluation) const; // in its own space
    glm::vec3 GetVelocity(float t) const; // where it leads there, in the world
    glm::vec3 GetVelocityGlobal(float t) const; // in its own space
    float GetLengthApproximately(float startNormalizedT, float endNormalizedT, float accuracy = 50) const;
    // The nearest of so many points; the share is that of the answer, or -1 if there is none.
    glm::vec3 FindClosestPoint(const glm::vec3& worldPos, float& normalizedT, float accuracy = 100) const;

    void InitSpline(); // one without points gets some
    void Reset();

    // For editors that show where it leads.
    bool ShowDirection() const { return m_showDirection; }
    const Colour& GetDirectionColour() const { return m_directionColour; }
    int GetDirectionStepSize() const { return m_stepsPerCurve; }
    float GetDirectionScale() const { return m_directionScale; }
    bool RenderWhenNotSelected() const { return m_renderWhenNotSelected; }

    void OnCreated() override;

private:
    struct Place {
        std::span<const glm::vec3, 4> curve;
        float share;
    };
    Place Find(float t) const;
    float Distribute(float t) const;
    void EnforceMode(int index);
    BezierControlPointMode& ModeOf(int index) { return m_modes.at(static_cast<std::size_t>(index + 1) / 3); }

    std::vector<glm::vec3> m_points;
    std::vector<BezierControlPointMode> m_modes; // one for each anchor
    bool m_loop = false;
    bool m_distributedEvaluation = false; // equal steps cover each curve as its length deserves
    bool m_isInWorldSpace = false;
    bool m_showDirection = false;
    Colour m_directionColour{0, 1, 0};
    int m_stepsPerCurve = 10;
    float m_directionScale = 0.5f;
    bool m_renderWhenNotSelected = false;

    std::vector<float> m_segmentDistribution; // the share of each curve in the whole length

    BOOST_DESCRIBE_NESTED_ENUM(BezierControlPointMode, Free, Aligned, Mirrored)
    BOOST_DESCRIBE_CLASS(Spline, (Component), (), (),
                         (m_points, m_modes, m_loop, m_distributedEvaluation, m_isInWorldSpace, m_showDirection,
                          m_directionColour, m_stepsPerCurve, m_directionScale, m_renderWhenNotSelected))
};
