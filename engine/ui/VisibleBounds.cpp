#include "engine/ui/VisibleBounds.h"

#include "engine/drawing/Shape.h"
#include "engine/ui/Rect.h"

Bounds VisibleBounds(const SceneObject& top)
{
    Bounds bounds;
    top.ForEachInChildren<Shape>(false, [&](const Shape& shape) { bounds.Add(shape.WorldBounds()); });
    top.ForEachInChildren<Rect>(false, [&](const Rect& rect) {
        for (const glm::vec3& corner : rect.WorldCorners())
            bounds.Add(corner);
    });
    return bounds;
}
