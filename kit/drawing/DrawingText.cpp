/*
 * Converts strokes to the compact text that recognisers get, and reads and checks such text. Write
 * finds the extent of the whole drawing, scales it to the square, turns y over and lets Simplify
 * thin out each stroke. Read accepts only what passes IsWhole, so its callers get complete strokes
 * or nothing.
 */
#include "kit/drawing/DrawingText.h"

#include "engine/fields/Records.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>
#include <limits>
#include <set>

namespace {

constexpr float Size = 255;

struct ImageDataStroke {
    std::vector<int> x, y;
};

// The more strokes, the coarser each may be: 5 strokes get 2, 6 get 4, 11 get 5 and 16 get 6, in
// units of the square.
float ToleranceOf(std::size_t strokes)
{
    return strokes >= 16 ? 6 : strokes >= 11 ? 5 : strokes >= 6 ? 4 : 2;
}

// Twice the area of the triangle, divided by its base: for (0,0), (10,0) and (5,3) that is 30 / 10
// = 3. The points a and b must differ, or the base is zero.
double PerpendicularDistance(const glm::vec2& a, const glm::vec2& b, const glm::vec2& p)
{
    const float doubled = a.x * b.y + b.x * p.y + p.x * a.y - b.x * a.y - p.x * b.y - a.x * p.y;
    return std::abs(doubled) / std::hypot(static_cast<double>(a.x) - b.x, static_cast<double>(a.y) - b.y);
}

void Reduce(const std::vector<glm::vec2>& points, std::size_t first, std::size_t last, double tolerance,
            std::set<std::size_t>& kept)
{
    double farthest = 0;
    std::size_t corner = 0;
    for (std::size_t i = first; i < last; ++i)
        if (const double distance = PerpendicularDistance(points[first], points[last], points[i]);
            distance > farthest) {
            farthest = distance;
            corner = i;
        }
    if (farthest <= tolerance || corner == 0)
        return;
    // The corner lies off the line, so it differs from both ends, and neither half has a base of
    // zero length.
    kept.insert(corner);
    Reduce(points, first, corner, tolerance, kept);
    Reduce(points, corner, last, tolerance, kept);
}

std::string WriteNumbers(const std::vector<int>& numbers)
{
    std::string text = "[";
    for (const int number : numbers)
        text += (text.size() > 1 ? "," : "") + std::to_string(number);
    return text + "]";
}

} // namespace

std::vector<glm::vec2> DrawingText::Simplify(const std::vector<glm::vec2>& points, float tolerance)
{
    if (points.size() < 3)
        return points;
    std::size_t end = points.size() - 1; // a closed line is one up to the point before
    // The ends given to Reduce must differ. For A B C D A it works from A to D, and the last A is
    // kept all the same. If all points are equal, end reaches 0 and just the first and the last
    // stay.
    while (end >= 1 && points[end] == points[0])
        --end;
    // A set holds each index once and in order, so the points come out as they were drawn.
    std::set<std::size_t> kept{0, points.size() - 1};
    if (end > 0)
        Reduce(points, 0, end, tolerance, kept);
    std::vector<glm::vec2> simple;
    for (const std::size_t i : kept)
        simple.push_back(points[i]);
    return simple;
}

std::string DrawingText::Write(const Strokes& strokes)
{
    glm::vec2 low(std::numeric_limits<float>::max()), high(-low);
    for (const auto& stroke : strokes)
        for (const glm::vec2& point : stroke) {
            low = glm::min(low, point);
            high = glm::max(high, point);
        }
    // One scale for both axes keeps the proportions. A drawing without extent gets scale 0 instead
    // of a division by zero.
    const float size = std::max(high.x - low.x, high.y - low.y);
    const float scale = size > 0 ? Size / size : 0;

    std::string text = "[";
    for (const auto& stroke : strokes) {
        std::vector<glm::vec2> points;
        for (const glm::vec2& point : stroke) {
            // Rounded before Simplify, so that its tolerance is in units of the square, however
            // large the sheet is. In a drawing 510 wide and 102 high the scale is 0.5, and the
            // highest point gets y 254 - 51 = 203.
            const glm::vec2 place = glm::floor(scale * (point - low));
            points.emplace_back(place.x, Size - 1 - place.y);
        }
        ImageDataStroke written;
        for (const glm::vec2& point : Simplify(points, ToleranceOf(strokes.size()))) {
            written.x.push_back(static_cast<int>(point.x));
            written.y.push_back(static_cast<int>(point.y));
        }
        text += (text.size() > 1 ? ",[" : "[") + WriteNumbers(written.x) + "," + WriteNumbers(written.y) + "]";
    }
    return text + "]";
}

bool DrawingText::IsWhole(const std::vector<Stroke>& drawing, bool withTimes)
{
    constexpr float Largest = 1e9f; // nobody draws that far, or that long
    const std::size_t lists = withTimes ? 3 : 2;
    return !drawing.empty() && std::ranges::all_of(drawing, [&](const Stroke& stroke) {
        // Lists beyond the required ones must have the same length too. A number that is NaN or
        // infinite fails the comparison.
        return stroke.size() >= lists && !stroke[0].empty() && std::ranges::all_of(stroke, [&](const auto& list) {
                   return list.size() == stroke[0].size()
                       && std::ranges::all_of(list, [](float number) { return std::abs(number) < Largest; });
               });
    });
}

std::vector<DrawingText::Stroke> DrawingText::Read(std::string_view text)
{
    std::vector<Stroke> drawing;
    if (!ReadRecord(text, drawing))
        return {};
    if (IsWhole(drawing, false))
        return drawing;
    Log::Error("a text holds no drawing");
    return {};
}
