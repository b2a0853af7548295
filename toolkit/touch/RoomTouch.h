#pragma once

#include "engine/ui/Pointers.h"
#include "toolkit/touch/QXInput.h"

// What the player's finger does to the room. A touch that began on a button is the button's: nobody grinds a pencil who
// wants to know how it is done.
struct RoomTouch {
    static bool HasBegun() { return QXInput::GetMouseButtonDown(0) && !Pointers::BeganOnControl(0); } // this frame
    static bool IsHeld() { return QXInput::GetMouseButton(0) && !Pointers::BeganOnControl(0); }
};
