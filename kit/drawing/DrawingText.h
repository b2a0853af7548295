#pragma once

#include <glm/vec2.hpp>

#include <string>
#include <string_view>
#include <vector>

// Drawings as recognisers and files know them: a list of strokes, each a list of x and one of y, with y downwards.
//
//     [[[0,120,255],[254,8,254]],[[60,60],[254,120]]]
namespace DrawingText {

using Stroke = std::vector<std::vector<float>>; // x, y, and in recorded drawings milliseconds
using Strokes = std::vector<std::vector<glm::vec2>>;

// Fills a square of 255 units, and leaves out the points that nobody would miss.
std::string Write(const Strokes& strokes);
std::vector<glm::vec2> Simplify(const std::vector<glm::vec2>& points, float tolerance);

// Whether every stroke has at least one point, and as many x as y; with times, also as many of these.
bool IsWhole(const std::vector<Stroke>& drawing, bool withTimes);
// Nothing, and an error in the log, for a text that holds no drawing.
std::vector<Stroke> Read(std::string_view text);

} // namespace DrawingText
