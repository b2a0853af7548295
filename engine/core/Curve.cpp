/*
 * Finds the two points around x and joins them with a cubic whose slopes at both ends are limited
 * against overshoot.
 */
#include "engine/core/Curve.h"

#include <glm/common.hpp>

#include <algorithm>

namespace {

using Point = std::vector<glm::vec2>::const_iterator;

float Slope(Point from, Point to)
{
    return (to->y - from->y) / (to->x - from->x);
}

} // namespace

float Curve::At(float x) const
{
    const Point to = std::ranges::find_if(points, [x](const glm::vec2& point) { return point.x > x; });
    if (to == points.begin() || to == points.end())
        return points.empty() ? 0 : to == points.begin() ? to->y : points.back().y;
    const Point from = to - 1;
    const auto slopeAt = [this](Point point) {
        if (point == points.begin() || point + 1 == points.end())
            return 0.0f;
        const float before = Slope(point - 1, point), after = Slope(point, point + 1);
        // A peak, dip or flat stretch gets slope 0; elsewhere three times the gentler neighbour is
        // the limit. In [0, 0], [0.6, 1.1], [1, 1] the middle has 1.83 before and -0.25 after, so
        // it is level there.
        const float steepest = before * after > 0 ? 3 * std::min(glm::abs(before), glm::abs(after)) : 0;
        return glm::clamp(Slope(point - 1, point + 1), -steepest, steepest);
    };
    const float width = to->x - from->x, share = (x - from->x) / width;
    return glm::mix(from->y, to->y, share * share * (3 - 2 * share))
        + share * (1 - share) * width * ((1 - share) * slopeAt(from) - share * slopeAt(to));
}
