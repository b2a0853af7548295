#pragma once

#include "engine/core/Event.h"

// What the parts of a tab toolbar tell each other, so that a screen needn't have all of them. Tabs count from 0.
struct TabToolbarEvents {
    static inline Event<int, bool> AddNotification; // tab, and whether it stays when the player looks
    static inline Event<int> ClearNotification;
    static inline Event<int, bool> TabChange; // tab, and whether at once
    static inline Event<int> Swiped; // 1 to the next tab, -1 to the one before
    static inline Event<float> Dragged; // by this share of the screen's width, towards the next tab
    static inline Event<> SwipeCancelled;
    static inline Event<int> LockedTabClicked;
    static inline Event<int> TabLocked, TabUnlocked;
    static inline Event<bool> TabChangingEnabledChanged;
};
