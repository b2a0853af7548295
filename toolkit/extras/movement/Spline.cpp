/*
 * Keeps a path of cubic Bézier curves in which neighbours share an end point, so every third point
 * lies on the path and those between shape the bends. Reading goes through Find, which turns a
 * share of the whole path into one curve and a share of that; GetPoint and GetVelocity can first
 * pass through Distribute, which weighs curves by length. Those lengths are measured in OnCreated,
 * after the points have been put in order. Editing goes through SetControlPoint and EnforceMode,
 * which keep handles and the seam of a loop together.
 */
#include "toolkit/extras/movement/Spline.h"

#include "engine/core/Log.h"
#include "toolkit/MathHelper.h"

#include <glm/gtx/norm.hpp>

#include <algorithm>

namespace {

// Shares of the way that as many steps take.
float AccuracyToStepSize(float accuracy)
{
    // This gives between 5 and 1000 steps: an accuracy of 100 means steps of 0.01, while 2 is
    // raised to 5 steps. Zero has to be caught before the division.
    return accuracy <= 0 ? 0.2f : glm::clamp(1 / accuracy, 0.001f, 0.2f);
}

} // namespace

void Spline::OnCreated()
{
    InitSpline();
    if (ControlPointCount() < 4 || ControlPointCount() % 3 != 1) {
        Log::Error(Owner()->Path() + ": a path has 4 points, or 7, 10 and so on, not "
                   + std::to_string(ControlPointCount()));
        Reset();
    }
    m_modes.resize(static_cast<std::size_t>(CurveCount() + 1));
    // Closing the loop can move the last point, so it has to come before the lengths are measured.
    if (m_loop)
        SetLoop(true);
    for (int i = 0; i < CurveCount(); ++i) {
        const auto count = static_cast<float>(CurveCount()), from = static_cast<float>(i);
        // Measuring doesn't use the distribution, so it can run while this list is still being
        // filled.
        m_segmentDistribution.push_back(GetLengthApproximately(from / count, (from + 1) / count, 100));
    }
    const float length = GetLengthApproximately(0, 1, 100);
    // The whole was measured in coarser steps than its parts, so the shares may not add up to
    // exactly 1; Distribute allows for that at its last curve.
    for (float& share : m_segmentDistribution)
        share = length > 0 ? share / length : 0;
}

void Spline::InitSpline()
{
    if (m_points.empty())
        Reset();
}

void Spline::Reset()
{
    m_points = {{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};
    // One curve has two ends, and there is a mode for each point that lies on the path.
    m_modes.assign(2, BezierControlPointMode::Free);
}

Spline::Place Spline::Find(float t) const
{
    // It is static because the span that is returned points to it and has to outlive this call.
    static constexpr glm::vec3 Nowhere[4]{};
    if (CurveCount() < 1)
        return {Nowhere, 0};
    const float place = glm::clamp(t, 0.0f, 1.0f) * static_cast<float>(CurveCount());
    // With two curves, 0.75 becomes 1.5, the middle of curve 1. The end, 1, becomes 2, which would
    // be a curve too many, so it is held at curve 1 with a share of 1.
    const int curve = std::min(static_cast<int>(place), CurveCount() - 1);
    return {std::span<const glm::vec3, 4>(m_points.data() + 3 * curve, 4), place - static_cast<float>(curve)};
}

// The share without regard to lengths that this one means.
float Spline::Distribute(float t) const
{
    float before = 0;
    const std::size_t count = std::min(m_segmentDistribution.size(), static_cast<std::size_t>(CurveCount()));
    for (std::size_t i = 0; i < count; ++i) {
        const float share = m_segmentDistribution[i];
        // With two curves of shares 0.25 and 0.75, 0.5 lies a third of the way into the second: (1
        // + 0.25 / 0.75) / 2 is about 0.667. Curves without length are passed over, as they would
        // divide by zero, and the last one takes what rounding leaves.
        if (share > 0 && (before + share >= t || i + 1 == count))
            return (static_cast<float>(i) + (t - before) / share) / static_cast<float>(CurveCount());
        before += share;
    }
    return t;
}

glm::vec3 Spline::GetPointInternal(float t, bool distributedEvaluation) const
{
    // From 1 on, Find goes straight to the end point, whatever rounding there is in the shares.
    const auto [p, s] = Find(distributedEvaluation && t < 1 ? Distribute(t) : t);
    const float u = 1 - s;
    return u * u * u * p[0] + 3 * u * u * s * p[1] + 3 * u * s * s * p[2] + s * s * s * p[3];
}

glm::vec3 Spline::GetVelocityGlobal(float t) const
{
    const auto [p, s] = Find(t);
    const float u = 1 - s;
    // This is the derivative by the share of the single curve, in the space in which the points
    // are kept.
    return 3 * u * u * (p[1] - p[0]) + 6 * u * s * (p[2] - p[1]) + 3 * s * s * (p[3] - p[2]);
}

glm::vec3 Spline::GetPoint(float t) const
{
    const glm::vec3 point = GetPointInternal(t, m_distributedEvaluation);
    return m_isInWorldSpace ? point : glm::vec3(Owner()->WorldMatrix() * glm::vec4(point, 1));
}

glm::vec3 Spline::GetVelocity(float t) const
{
    const glm::vec3 velocity = GetVelocityGlobal(m_distributedEvaluation && t < 1 ? Distribute(t) : t);
    // A velocity has no place, so the 3 by 3 part leaves out the object's position but keeps its
    // turn and scale.
    return m_isInWorldSpace ? velocity : glm::mat3(Owner()->WorldMatrix()) * velocity;
}

float Spline::GetLengthApproximately(float startNormalizedT, float endNormalizedT, float accuracy) const
{
    const float from = std::max(std::min(startNormalizedT, endNormalizedT), 0.0f);
    const float to = std::min(std::max(startNormalizedT, endNormalizedT), 1.0f);
    const float step = (to - from) * AccuracyToStepSize(accuracy);
    float length = 0;
    glm::vec3 last = GetPointInternal(from, false);
    // The length is a sum of straight pieces, so a bend comes out slightly short. Multiplying by i
    // keeps rounding errors from piling up, and the piece after the loop closes the gap to the
    // exact end. If both ends are equal the loop doesn't run and the length is 0.
    for (int i = 1; static_cast<float>(i) * step < to - from; ++i) {
        const glm::vec3 next = GetPointInternal(from + static_cast<float>(i) * step, false);
        length += glm::distance(last, next);
        last = next;
    }
    return length + glm::distance(last, GetPointInternal(to, false));
}

glm::vec3 Spline::FindClosestPoint(const glm::vec3& worldPos, float& normalizedT, float accuracy) const
{
    // Below 0 means that no point has been looked at yet, so the first one is always taken. The
    // result is one of the sampled points, not an exact foot on the curve; of equally near ones
    // the earlier stays.
    normalizedT = -1;
    glm::vec3 closest(0);
    const float step = AccuracyToStepSize(accuracy);
    for (int i = 0; static_cast<float>(i) * step < 1; ++i) {
        const glm::vec3 point = GetPoint(static_cast<float>(i) * step);
        if (normalizedT < 0 || glm::distance2(point, worldPos) < glm::distance2(closest, worldPos)) {
            normalizedT = static_cast<float>(i) * step;
            closest = point;
        }
    }
    return closest;
}

void Spline::SetControlPoint(int index, const glm::vec3& point)
{
    const glm::vec3 way = point - GetControlPoint(index);
    const int last = ControlPointCount() - 1;
    const auto move = [&](int neighbour) {
        if (neighbour >= 0 && neighbour <= last)
            m_points[static_cast<std::size_t>(neighbour)] += way;
    };
    // A point on the path takes the handles on both sides along, so the bend there keeps its form:
    // of 7 points, 3 takes 2 and 4. In a loop 0 and 6 are one place and take 5 and 1. At the ends
    // of an open path, move ignores the neighbour that doesn't exist.
    if (index % 3 == 0) {
        const bool isSeam = m_loop && (index == 0 || index == last);
        move(isSeam ? last - 1 : index - 1);
        move(isSeam ? 1 : index + 1);
        if (isSeam)
            m_points.front() = m_points.back() = point;
    }
    m_points[static_cast<std::size_t>(index)] = point;
    EnforceMode(index);
}

void Spline::EnforceMode(int index)
{
    // Each handle belongs to the nearest point on the path: 2, 3 and 4 all give 3. The ends of an
    // open path have only one handle, so there is nothing to match.
    const int anchor = (index + 1) / 3 * 3, last = ControlPointCount() - 1;
    const BezierControlPointMode mode = ModeOf(index);
    if (mode == BezierControlPointMode::Free || (!m_loop && (anchor == 0 || anchor == last)))
        return;
    const int before = anchor == 0 ? last - 1 : anchor - 1, after = anchor == last ? 1 : anchor + 1;
    const auto at = [this](int i) -> glm::vec3& { return m_points[static_cast<std::size_t>(i)]; };
    // The handle that was just changed has to stay, so the opposite one gives way: for 4 that is
    // 2. For the point itself, the one before it stays.
    const glm::vec3& fixed = at(index <= anchor ? before : after);
    glm::vec3& enforced = at(index <= anchor ? after : before);
    glm::vec3 tangent = at(anchor) - fixed;
    // Aligned handles share a line but keep their own lengths. With the fixed one 2 to the left
    // and the other 1 away, the other goes 1 to the right; without this it would go 2, as a mirror
    // image.
    if (mode == BezierControlPointMode::Aligned)
        tangent = MathHelper::Direction(tangent) * glm::distance(at(anchor), enforced);
    enforced = at(anchor) + tangent;
}

Spline::BezierControlPointMode Spline::GetControlPointMode(int index) const
{
    return const_cast<Spline*>(this)->ModeOf(index);
}

void Spline::SetControlPointMode(int index, BezierControlPointMode mode)
{
    BezierControlPointMode& changed = ModeOf(index);
    changed = mode;
    // In a loop the first and last modes belong to the same place, so they have to stay equal.
    if (m_loop && &changed == &m_modes.front())
        m_modes.back() = mode;
    else if (m_loop && &changed == &m_modes.back())
        m_modes.front() = mode;
    EnforceMode(index);
}

void Spline::SetLoop(bool loop)
{
    m_loop = loop;
    if (loop) {
        m_modes.back() = m_modes.front();
        // Setting the first point to where it already is moves no handles, but it pulls the last
        // point onto it and lets EnforceMode match the handles across the seam.
        SetControlPoint(0, GetControlPoint(0));
    }
}

void Spline::AddPointAtIndex(int curve)
{
    if (curve <= 0 || curve > CurveCount())
        return;
    const glm::vec3 middle = (GetControlPoint(3 * curve) + GetControlPoint(3 * curve - 3)) * 0.5f;
    const glm::vec3 aside(1, 0, 0);
    // Curves count from 1 here. In a path of 4 points, curve 1 gets the three new ones before
    // index 2, so the old handles stay with their ends and the new middle, at index 3, joins two
    // curves.
    m_points.insert(m_points.begin() + 3 * curve - 1, {middle - aside, middle, middle + aside});
    m_modes.push_back(m_modes.back());
    EnforceMode(ControlPointCount() - 4);
    if (m_loop) {
        m_points.back() = m_points.front();
        m_modes.back() = m_modes.front();
        EnforceMode(0);
    }
}
