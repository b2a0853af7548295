/*
 * Grows a box point by point and finds the box around it after a matrix; an inverted box stands
 * for nothing added yet.
 */
#pragma once

#include <glm/common.hpp>
#include <glm/mat4x4.hpp>

// An upright box around something.
struct Bounds {
    // Inverted at first, so the first point becomes both corners, and adding an empty box changes
    // nothing.
    glm::vec3 min{1e9f}, max{-1e9f};

    bool IsEmpty() const { return min.x > max.x; }
    glm::vec3 Center() const { return (min + max) * 0.5f; }
    glm::vec3 Size() const { return max - min; }

    void Add(const glm::vec3& point)
    {
        min = glm::min(min, point);
        max = glm::max(max, point);
    }
    void Add(const Bounds& other)
    {
        min = glm::min(min, other.min);
        max = glm::max(max, other.max);
    }

    // The box around this one as a matrix places it.
    Bounds Transformed(const glm::mat4& matrix) const
    {
        if (IsEmpty())
            return *this;
        const glm::vec3 half = Size() * 0.5f, center(matrix * glm::vec4(Center(), 1));
        // Half sizes of 1, 2, 3 reach 2, 1, 3 after a quarter turn around z.
        const glm::vec3 reach = glm::abs(glm::vec3(matrix[0])) * half.x + glm::abs(glm::vec3(matrix[1])) * half.y
            + glm::abs(glm::vec3(matrix[2])) * half.z;
        return {center - reach, center + reach};
    }
};
