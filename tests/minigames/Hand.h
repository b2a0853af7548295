#pragma once

#include "engine/core/Random.h"

#include <glm/geometric.hpp>
#include <glm/vec2.hpp>

#include <algorithm>
#include <cmath>
#include <vector>

// A hand with a pen. It goes from point to point as hands do: it speeds up and slows down on every part of its way, and
// sets off for the next before it has arrived, the more so the hastier it is. That rounds the corners. It also
// trembles.
struct Hand {
    float size; // of the drawing, in units of the screen
    float haste; // how much of a part it leaves to the next: 0 to 0.5
    float secondsAPart; // for one as long as the size

    using Stroke = std::vector<glm::vec2>;
    static constexpr glm::vec2 Corner{400, 500}; // where it draws

    // Where the screen sees the finger, so many times a second. The way is given in shares of the size.
    Stroke Draw(const Stroke& way, int framesASecond) const
    {
        struct Part {
            glm::vec2 by;
            float start, seconds;
        };
        std::vector<Part> parts;
        float end = 0;
        for (std::size_t i = 1; i < way.size(); ++i) {
            const glm::vec2 by = way[i] - way[i - 1];
            const float start = parts.empty() ? 0 : parts.back().start + parts.back().seconds * (1 - haste);
            parts.push_back({by * size, start, secondsAPart * std::sqrt(glm::length(by))});
            end = start + parts.back().seconds;
        }

        Stroke seen;
        glm::vec2 tremor{0};
        const auto look = [&](float now) {
            glm::vec2 position = Corner + way.front() * size;
            for (const Part& part : parts) {
                const float t = std::clamp((now - part.start) / part.seconds, 0.0f, 1.0f);
                position += part.by * (t * t * t * (10 - 15 * t + 6 * t * t));
            }
            tremor = 0.7f * (tremor + glm::vec2(Random::Between(-0.8f, 0.8f), Random::Between(-0.8f, 0.8f)));
            seen.push_back(glm::round(position + tremor));
        };
        look(0);
        for (float now = Random::Between(0.0f, 1.0f) / framesASecond; now < end; now += 1.0f / framesASecond)
            look(now);
        look(end);
        return seen;
    }
};
