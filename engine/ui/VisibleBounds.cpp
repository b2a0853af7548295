/*
 * Joins the boxes of active shapes and the corners of active interface rectangles, at and below an
 * object, into one box in the space of the given frame.
 */
#include "engine/ui/VisibleBounds.h"

#include "engine/drawing/Shape.h"
#include "engine/ui/Rect.h"

Bounds VisibleBounds(const SceneObject& top, const glm::mat4& frame)
{
    const glm::mat4 fromWorld = glm::inverse(frame);
    Bounds bounds;
    top.ForEachInChildren<Shape>(false, [&](const Shape& shape) { bounds.Add(shape.WorldBounds(fromWorld)); });
    top.ForEachInChildren<Rect>(false, [&](const Rect& rect) {
        // A turned rectangle may reach furthest with any of its corners.
        for (const glm::vec3& corner : rect.WorldCorners())
            bounds.Add(glm::vec3(fromWorld * glm::vec4(corner, 1)));
    });
    return bounds;
}
