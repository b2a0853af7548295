/*
 * Replaces each corner of a closed outline by a quadratic curve that the corner pulls towards
 * itself, and appends steps + 1 points for it; steps must be at least 1, as t divides by it.
 */
#pragma once

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <span>
#include <vector>

// Adds the outline whose corners are bends of so many steps, which begin `round` away from the corner.
inline void RoundCorners(std::span<const glm::vec2> corners, float round, int steps, std::vector<glm::vec2>& outline)
{
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const glm::vec2 corner = corners[i];
        const auto towards = [&](glm::vec2 other) {
            const glm::vec2 side = other - corner;
            // Stops at half the side, so that neighbouring bends meet but don't cross: a round of
            // 0.3 on a side of 0.4 begins 0.2 away.
            return corner + side * std::min(0.5f, round / glm::length(side));
        };
        const glm::vec2 from = towards(corners[(i + corners.size() - 1) % corners.size()]);
        const glm::vec2 to = towards(corners[(i + 1) % corners.size()]);
        for (int step = 0; step <= steps; ++step) {
            const float t = static_cast<float>(step) / static_cast<float>(steps);
            outline.push_back(glm::mix(glm::mix(from, corner, t), glm::mix(corner, to, t), t));
        }
    }
}
