#include "minigames/marking/DrawnMark.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <array>
#include <limits>
#include <optional>

namespace {

constexpr float ScreenWidth = 540;
constexpr float Step = 4; // between two points of a stroke; what trembles in between is the hand, not the mark
constexpr std::size_t StrokesThatCount = 8; // the last ones of somebody who scribbles on and on
constexpr float StepOfTinyMark = 0.1f; // as a share of its size
constexpr float Tremor = 0.08f; // likewise: how far the way back may be from the way there
constexpr float MostInk = 8; // likewise: more is no mark, and isn't looked at

// How much more ink than its arms a mark may have. A cross in one stroke has a way from one arm to the other.
constexpr float TickInk = 1.2f, CrossInk = 1.75f;
constexpr float RoundedCorner = 8; // by how many degrees a hasty hand opens a tick further
constexpr float ShortestArmOfTick = 0.1f; // its first, as a share of the ink; less is a slip of the pen
constexpr float ShortestLastArmOfTick =
    0.3f; // as a share of the first; less is a flick after the first line of a cross
constexpr float WidestGapOfTick = 0.12f; // between its two strokes, as a share of the ink
constexpr float LeastAngleOfCross = 12; // between its arms, in degrees

// Two lines that touch about the middle of one are a cross too, such as the two arcs of schoolbooks.
constexpr float TouchingScore = 0.5f;
constexpr float MostBentLine = 2; // its length, as a multiple of the way between its ends
constexpr float WidestGapOfCross = 0.1f; // as a share of the ink
constexpr float MiddleOfLine = 0.25f; // begins here, as a share of the line

float Angle(glm::vec2 a, glm::vec2 b)
{
    const float lengths = glm::dot(a, a) * glm::dot(b, b);
    return lengths < 1e-30f ? 0 : glm::degrees(std::acos(std::clamp(glm::dot(a, b) / std::sqrt(lengths), -1.0f, 1.0f)));
}

float Length(std::span<const glm::vec2> stroke)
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

float DistanceTo(std::span<const glm::vec2> points, glm::vec2 from)
{
    float nearest = std::numeric_limits<float>::max();
    for (const glm::vec2 point : points)
        nearest = std::min(nearest, glm::distance(point, from));
    return nearest;
}

// The tip of a rounded corner: between two points of the stroke the one that is farthest from the straight way.
std::size_t Tip(const DrawnMark::Stroke& stroke, std::size_t from, std::size_t to)
{
    const glm::vec2 way = stroke[to] - stroke[from];
    const auto detour = [&](glm::vec2 point) {
        const glm::vec2 by = point - stroke[from];
        return std::abs(way.x * by.y - way.y * by.x);
    };
    return std::ranges::max_element(stroke.begin() + from + 1, stroke.begin() + to, {}, detour) - stroke.begin();
}

// Without what only goes over ink that is there, as many draw their lines there and back.
DrawnMark::Stroke FreshInk(const DrawnMark::Stroke& stroke, float step, float tremor)
{
    const auto wet = static_cast<std::ptrdiff_t>(2 * tremor / step) + 1; // the pen has only just been there
    DrawnMark::Stroke fresh;
    for (auto point = stroke.begin(); point != stroke.end(); ++point)
        if (point - stroke.begin() <= wet || DistanceTo({stroke.begin(), point - wet}, *point) > tremor)
            fresh.push_back(*point);
    return fresh;
}

// How much two lines are a cross that only touch.
float CheckForTouchingLines(const DrawnMark::Stroke& a, const DrawnMark::Stroke& b)
{
    const float ink = Length(a) + Length(b);
    for (const DrawnMark::Stroke* line : {&a, &b})
        if (Length(*line) > MostBentLine * glm::distance(line->front(), line->back()))
            return 0;
    const auto nearestTo = [](const DrawnMark::Stroke& line, const DrawnMark::Stroke& other) {
        return std::ranges::min_element(line, {}, [&](glm::vec2 point) { return DistanceTo(other, point); });
    };
    bool touchInMiddle = false;
    for (const auto& [line, other] : {std::pair(&a, &b), std::pair(&b, &a)}) {
        const auto meeting = nearestTo(*line, *other);
        if (DistanceTo(*other, *meeting) > WidestGapOfCross * ink)
            return 0;
        const float share = static_cast<float>(meeting - line->begin()) / static_cast<float>(line->size() - 1);
        touchInMiddle |= std::min(share, 1 - share) >= MiddleOfLine;
        for (const glm::vec2 end : {line->front(), line->back()})
            if (DistanceTo(*other, end) < glm::distance(end, *meeting) * std::sin(glm::radians(LeastAngleOfCross)))
                return 0; // they run side by side
    }
    return touchInMiddle ? TouchingScore : 0;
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
    const float step = std::min(Step, size * StepOfTinyMark);
    const Stroke stroke = InSteps(points, step);
    if (Length(stroke) > MostInk * size)
        return;
    m_strokes.push_back(FreshInk(stroke, step, size * Tremor));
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

bool DrawnMark::IsTickSinceRest() const
{
    return m_restedAfter > 0 && m_restedAfter < m_strokes.size()
        && TickWithoutCross(Join(std::span(m_strokes).subspan(m_restedAfter))) > 0;
}

float DrawnMark::Highest(float (DrawnMark::*score)(const Path&) const) const
{
    float highest = 0;
    for (std::size_t first = IsTickSinceRest() ? m_restedAfter : 0; first <= m_restedAfter && first < m_strokes.size();
         ++first)
        highest = std::max(highest, (this->*score)(Join(std::span(m_strokes).subspan(first))));
    return highest;
}

DrawnMark::Path DrawnMark::Join(std::span<const Stroke> strokes) const
{
    Path path;
    if (strokes.size() == 2)
        path.touching = CheckForTouchingLines(strokes[0], strokes[1]);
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
    std::vector<std::size_t> corners{0};
    for (std::size_t i = 2; i < stroke.size(); ++i) {
        const glm::vec2 last = stroke[corners.back()], corner = stroke[i - 1];
        const float turn = 180 - Angle(last - corner, stroke[i] - corner);
        if (isApart(last, stroke[i]) && turn >= m_angleThreshold)
            corners.push_back(i - 1);
    }
    if (isApart(stroke[corners.back()], stroke.back()))
        corners.push_back(stroke.size() - 1);

    Stroke points;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        if (i > 0 && i + 1 < corners.size())
            corners[i] = Tip(stroke, corners[i - 1], corners[i + 1]);
        points.push_back(stroke[corners[i]]);
    }
    return points;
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
        const float angle = Angle(a, b), first = glm::length(a), last = glm::length(b);
        if (a.y > 0 && b.y > 0 && angle >= m_correctMarkAngleThreshold.x
            && angle <= m_correctMarkAngleThreshold.y + RoundedCorner && first >= ShortestArmOfTick * path.ink
            && last >= ShortestLastArmOfTick * first && path.ink <= TickInk * (first + last))
            return 1;
    }
    return 0;
}

// Near 1 where two lines meet in their middles, near 0 where one only touches the other.
float DrawnMark::CheckForIncorrectMark(const Path& path) const
{
    const Stroke& q = path.corners;
    float best = path.touching;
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
