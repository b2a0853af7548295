#include "minigames/marking/DrawnMark.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <array>
#include <optional>

namespace {

constexpr float ScreenWidth = 540;
constexpr float Step = 4; // between two points of a stroke; what trembles in between is the hand, not the mark
constexpr std::size_t StrokesThatCount = 8; // the last ones of somebody who scribbles on and on
constexpr float StepOfTinyMark = 0.1f; // as a share of its size

// How much more ink than its arms a mark may have. A cross in one stroke has a way from one arm to the other.
constexpr float TickInk = 1.2f, CrossInk = 1.75f;
constexpr float ShortestArmOfTick = 0.1f; // as a share of the ink; less is a slip of the pen
constexpr float WidestGapOfTick = 0.12f; // between its two strokes, as a share of the ink
constexpr float LeastAngleOfCross = 25; // between its arms, in degrees

float Angle(glm::vec2 a, glm::vec2 b)
{
    const float lengths = glm::dot(a, a) * glm::dot(b, b);
    return lengths < 1e-30f ? 0 : glm::degrees(std::acos(std::clamp(glm::dot(a, b) / std::sqrt(lengths), -1.0f, 1.0f)));
}

float Length(const DrawnMark::Stroke& stroke)
{
    float length = 0;
    for (std::size_t i = 1; i < stroke.size(); ++i)
        length += glm::distance(stroke[i - 1], stroke[i]);
    return length;
}

// The same way in even steps: neither a fast hand nor a slow computer leaves a corner without points around it.
DrawnMark::Stroke InSteps(std::span<const glm::vec2> points, float step)
{
    DrawnMark::Stroke even{points.front()};
    float untilNext = step;
    for (std::size_t i = 1; i < points.size(); ++i) {
        const glm::vec2 from = points[i - 1], way = points[i] - from;
        const float length = glm::length(way);
        float gone = 0;
        for (; length - gone >= untilNext; untilNext = step) {
            gone += untilNext;
            even.push_back(from + way * (gone / length));
        }
        untilNext -= length - gone;
    }
    if (even.size() > 1 && glm::distance(even.back(), points.back()) < step / 2)
        even.pop_back();
    even.push_back(points.back());
    return even;
}

// Where the lines between two pairs of points meet, if they do between those points.
std::optional<glm::vec2> GetLineIntersectionPoint(glm::vec2 p1, glm::vec2 p2, glm::vec2 p3, glm::vec2 p4)
{
    const auto cross = [](glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; };
    const float d = cross(p1 - p2, p3 - p4);
    if (d == 0)
        return std::nullopt;
    const float t = cross(p1 - p3, p3 - p4) / d, u = -cross(p1 - p2, p1 - p3) / d;
    if (t < 0 || t > 1 || u < 0 || u > 1)
        return std::nullopt;
    return p1 + t * (p2 - p1);
}

} // namespace

void DrawnMark::AddStroke(std::span<const glm::vec2> points)
{
    if (points.size() < 2)
        return;
    glm::vec2 min = points.front(), max = min;
    for (const glm::vec2 point : points) {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    const float size = glm::distance(min, max);
    if (size < m_distThreshold * ScreenWidth)
        return;
    m_strokes.push_back(InSteps(points, std::min(Step, size * StepOfTinyMark)));
    if (m_strokes.size() > StrokesThatCount) {
        m_strokes.erase(m_strokes.begin());
        m_restedAfter -= m_restedAfter > 0;
    }
}

void DrawnMark::Clear()
{
    m_strokes.clear();
    m_restedAfter = 0;
}

float DrawnMark::GetCorrectConfidence() const
{
    return Highest(&DrawnMark::TickWithoutCross);
}

float DrawnMark::GetIncorrectConfidence() const
{
    return Highest(&DrawnMark::CheckForIncorrectMark);
}

float DrawnMark::Highest(float (DrawnMark::*score)(const Path&) const) const
{
    float highest = 0;
    for (std::size_t first = 0; first <= m_restedAfter && first < m_strokes.size(); ++first)
        highest = std::max(highest, (this->*score)(Join(std::span(m_strokes).subspan(first))));
    return highest;
}

DrawnMark::Path DrawnMark::Join(std::span<const Stroke> strokes) const
{
    Path path;
    for (const Stroke& stroke : strokes) {
        path.ink += Length(stroke);
        ProcessStroke(ProcessRawStroke(stroke), path);
    }
    return path;
}

// A straight stroke becomes its two ends, a V three points, a Z four.
DrawnMark::Stroke DrawnMark::ProcessRawStroke(const Stroke& stroke) const
{
    const auto isApart = [&](glm::vec2 a, glm::vec2 b) { return glm::distance(a, b) >= m_distThreshold * ScreenWidth; };
    Stroke corners{stroke.front()};
    for (std::size_t i = 2; i < stroke.size(); ++i) {
        const glm::vec2 corner = stroke[i - 1];
        const float turn = 180 - Angle(corners.back() - corner, stroke[i] - corner);
        if (isApart(corners.back(), stroke[i]) && turn >= m_angleThreshold)
            corners.push_back(corner);
    }
    if (isApart(corners.back(), stroke.back()))
        corners.push_back(stroke.back());
    return corners;
}

// The nearest ends become neighbours; where they are one point, it isn't doubled.
void DrawnMark::ProcessStroke(Stroke corners, Path& path) const
{
    if (corners.size() < 2)
        return;
    if (path.corners.empty()) {
        path.corners = std::move(corners);
        return;
    }
    const auto gap = [](glm::vec2 a, glm::vec2 b) { return glm::distance(a, b); };
    const glm::vec2 first = path.corners.front(), last = path.corners.back();
    const std::array gaps{gap(first, corners.front()), gap(last, corners.back()), gap(last, corners.front()),
                          gap(first, corners.back())};
    const auto nearest = std::ranges::min_element(gaps) - gaps.begin();
    const bool beginsAtFirst = nearest == 0 || nearest == 3, endsThere = nearest == 1 || nearest == 3;
    if (beginsAtFirst)
        std::ranges::reverse(path.corners);
    if (endsThere)
        std::ranges::reverse(corners);
    const bool isOnePoint = gaps[nearest] <= m_distThreshold * ScreenWidth;
    path.corners.insert(path.corners.end(), corners.begin() + (isOnePoint ? 1 : 0), corners.end());
    path.widestGap = std::max(path.widestGap, gaps[nearest]);
}

float DrawnMark::CheckForCorrectMark(const Path& path) const
{
    if (path.corners.size() < 3 || path.widestGap > WidestGapOfTick * path.ink)
        return 0;
    for (const glm::vec2 corner : std::span(path.corners).subspan(1, path.corners.size() - 2)) {
        const glm::vec2 a = path.corners.front() - corner, b = path.corners.back() - corner;
        const float angle = Angle(a, b), shorter = std::min(glm::length(a), glm::length(b));
        if (a.y > 0 && b.y > 0 && angle >= m_correctMarkAngleThreshold.x && angle <= m_correctMarkAngleThreshold.y
            && shorter >= ShortestArmOfTick * path.ink && path.ink <= TickInk * (glm::length(a) + glm::length(b)))
            return 1;
    }
    return 0;
}

// Near 1 where two lines meet in their middles, near 0 where one only touches the other.
float DrawnMark::CheckForIncorrectMark(const Path& path) const
{
    const Stroke& q = path.corners;
    float best = 0;
    for (std::size_t i = 0; i + 3 < q.size(); ++i)
        for (std::size_t j = i + 2; j + 1 < q.size(); ++j) {
            const auto meeting = GetLineIntersectionPoint(q[i], q[i + 1], q[j], q[j + 1]);
            const float angle = Angle(q[i + 1] - q[i], q[j + 1] - q[j]);
            if (!meeting || std::min(angle, 180 - angle) < LeastAngleOfCross)
                continue;
            const std::array arms{glm::distance(q[i], *meeting), glm::distance(q[i + 1], *meeting),
                                  glm::distance(q[j], *meeting), glm::distance(q[j + 1], *meeting)};
            if (path.ink <= CrossInk * (arms[0] + arms[1] + arms[2] + arms[3]))
                best = std::max(best, std::ranges::min(arms) / std::ranges::max(arms));
        }
    return best;
}

float DrawnMark::TickWithoutCross(const Path& path) const
{
    return std::max(0.0f, CheckForCorrectMark(path) - CheckForIncorrectMark(path));
}
