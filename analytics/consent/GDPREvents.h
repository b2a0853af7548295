#pragma once

#include "engine/core/Event.h"

// Whether the player may be tracked, told whenever it has been worked out anew.
struct GDPREvents {
    static inline Event<bool> GDPRCanTrackEvent;
    static inline Event<bool> DelayedGDPRCanTrackEvent; // the same, 2 s later
};
