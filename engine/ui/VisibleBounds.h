#pragma once

#include "engine/drawing/Bounds.h"

class SceneObject;

// Around all that is active of an object and those below it: its shapes and the rectangles of its interface. Empty if
// there is nothing to see. The box stands upright in the world, or as `frame` does: around a sheet that leans, an
// upright one is mostly air.
Bounds VisibleBounds(const SceneObject& top, const glm::mat4& frame = glm::mat4(1));
