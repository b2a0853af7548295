#pragma once

#include <glm/vec2.hpp>

#include <vector>

// A line that a designer has drawn through points, from left to right: [[0, 0], [0.6, 1.1], [1, 1]]. It runs smoothly,
// comes to rest at both ends, and between two points never leaves what lies between them: a curve that only rises there
// rises everywhere.
struct Curve {
    std::vector<glm::vec2> points;

    float At(float x) const; // before the first and after the last point what it is there; 0 without any
};
