#pragma once

#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Display.h"

// Tells places in the room, and shares of the screen, as places on a canvas, and the other way round. The canvas is any
// rectangle that lies on the screen; places on it are in its own space.
struct CanvasPositioningExtensions {
    static glm::vec2 ViewportToCanvasPosition(const Rect& canvas, glm::vec2 share)
    {
        return Canvas::ToLocal(canvas, share * glm::vec2(Display::Get().size));
    }
    static glm::vec2 ScreenToCanvasPosition(const Rect& canvas, glm::vec2 pixels)
    {
        return Canvas::ToLocal(canvas, pixels);
    }
    static glm::vec2 CanvasToViewportPosition(const Rect& canvas, glm::vec2 position)
    {
        return glm::vec2(canvas.Owner()->WorldMatrix() * glm::vec4(position, 0, 1)) / glm::vec2(Display::Get().size);
    }

    static glm::vec2 WorldToCanvasPosition(const Rect& canvas, const glm::vec3& world, const Camera& camera)
    {
        return Canvas::ToLocal(canvas, camera.WorldToScreen(world));
    }
    // So many metres in front of the camera.
    static glm::vec3 CanvasToWorldPosition(const Rect& canvas, glm::vec2 position, float distance, const Camera& camera)
    {
        const glm::vec2 share = CanvasToViewportPosition(canvas, position);
        return camera.ScreenToWorld({share * glm::vec2(Display::Get().size), distance});
    }

    // Anywhere in the main camera's picture, on the upright plane at that z, which the camera must face.
    static glm::vec3 GetRandomVisableWorldPoint(float z = 0)
    {
        const Ray sight = Camera::Main()->ViewportToRay({Random::Between(0.0f, 1.0f), Random::Between(0.0f, 1.0f)});
        return sight.At((z - sight.origin.z) / sight.direction.z);
    }
};
