#pragma once

#include "engine/drawing/Bounds.h"

class SceneObject;

// Around all that is active of an object and those below it, in the world: its shapes and the rectangles of its
// interface. Empty if there is nothing to see.
Bounds VisibleBounds(const SceneObject& top);
