#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

#include <glm/vec2.hpp>

class SceneObject;

// Turns the fingers on the screen into what controls understand: see PointerEvent.
class Pointers {
public:
    // After the input, before the game's part of the frame.
    static void Step();

    // The control that the last press hit; null if that press hit none.
    static SceneObject* Selected();
    static inline Event<SceneObject&> OnSelected; // a press hit this control
    // Whether a finger that is down came down on a control, if only on one that can't be pressed now.
    static bool BeganOnControl(int finger);

    // What a finger touches there: the interface, or behind it the room.
    static SceneObject* ObjectAt(glm::vec2 screenPoint);

    // The topmost object of the interface under a finger, or under the mouse if the finger is not down.
    static SceneObject* Under(int finger);
    static bool IsOverInterface(int finger = 0) { return Under(finger); }
};
