#pragma once

#include "engine/drawing/Camera.h"
#include "engine/script/Moves.h"
#include "engine/window/Display.h"

// For whoever plays by script: brings a point of the room into the middle of the picture by dragging, and stays there.
inline void AimAt(Moves& moves, const glm::vec3& point, float seconds)
{
    constexpr glm::vec2 WayToPoint{0.38f, 0.65f}; // of the finger: it turns the view by more than the view shows
    const glm::vec2 size(Display::Get().size);
    const glm::vec2 middle = size / 2.0f;
    const glm::vec3 seen = Camera::Main()->WorldToScreen(point);
    const glm::vec2 way = glm::clamp((glm::vec2(seen) - middle) * WayToPoint, -size / 3.0f, size / 3.0f);
    moves.Drag({middle, middle + way, middle + way, middle + way}, seconds);
}
