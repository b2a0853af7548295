#pragma once

#include "engine/core/Event.h"

// Whether the player is here. Losing the focus means pause: no game frame runs until it is back.
//
// The window reports what the player's device does, and so does a script. Only real changes are told on, strictly
// alternating: none at the start, and one loss before the end.
class Focus {
public:
    static inline Event<bool> OnChanged;

    static bool IsHere() { return s_here; }
    static bool IsQuitting() { return s_quitting; }

    // Losing the focus also cancels every touch.
    static void Set(bool here);
    // The player closed the game.
    static void Quit();

    // As at the start of the program.
    static void Reset() { s_here = true, s_quitting = false; }

private:
    static inline bool s_here = true;
    static inline bool s_quitting = false;
};
