#pragma once

#include "engine/drawing/Camera.h"
#include "engine/script/Moves.h"
#include "engine/window/Display.h"
#include "toolkit/FingerAim.h"

#include <cmath>

// For whoever plays by script: turns the view by dragging until it looks at a point of the room, and stays there.
inline void AimAt(Moves& moves, const glm::vec3& point, float seconds)
{
    const SceneObject& eye = *Camera::Main()->Owner();
    const glm::vec3 there = glm::inverse(eye.WorldRotation()) * (point - eye.WorldPosition());
    const glm::vec2 degrees(glm::degrees(std::atan2(there.x, there.z)),
                            glm::degrees(std::atan2(there.y, std::hypot(there.x, there.z))));
    const glm::vec2 size(Display::Get().size);
    const glm::vec2 middle = size / 2.0f;
    const glm::vec2 way = glm::clamp(degrees / FingerAim::DegreesPerScreen, -0.45f, 0.45f) * size;
    moves.Drag({middle, middle + way, middle + way, middle + way}, seconds);
}
