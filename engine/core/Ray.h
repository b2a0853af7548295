#pragma once

#include <glm/vec3.hpp>

// Half a straight line: from a finger on the screen into the room.
struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0, 0, 1}; // of length 1

    glm::vec3 At(float distance) const { return origin + direction * distance; }
};
