#pragma once

#include "engine/core/Ref.h"

#include <glm/vec2.hpp>

#include <vector>

class SceneObject;

// A finger on the screen, from its press to its release; every hook of that time is given the same record.
//
// The finger touches the topmost thing of the interface under it, or else the collider that the main camera sees there.
// Of that object and those above it, the nearest with a component that overrides the hook is told, and there every such
// component:
//   OnPointerDown   the press
//   OnPointerUp     the release, wherever it is, or when a drag takes the finger away to another object
//   OnPointerClick  after OnPointerUp, if the release is on the object that was pressed
//   OnBeginDrag     once the finger has left the place of its press, and OnDrag with that and every further move
//   OnEndDrag       after the release
struct PointerEvent {
    int finger = 0;
    glm::vec2 position{0}, pressPosition{0}; // on the screen, pixels from the bottom left
    glm::vec2 delta{0}; // since the event before
    std::vector<glm::vec2> path; // everywhere the finger came, from its press to here
    bool isEligibleForClick = true; // whoever clears it prevents the click of this press
    bool isDragging = false;
    Ref<SceneObject> target; // the topmost object under the finger now
};
