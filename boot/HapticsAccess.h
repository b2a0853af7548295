#pragma once

#include "engine/core/Callback.h"

enum class HapticType { SELECTION, LIGHT, MEDIUM, HEAVY, NOTIFICATION, SUCCESS, WARNING, FAIL };

// Lets the phone tremble in the player's hand.
//
// This class is what a device that can't has. The haptics manager derives from it.
class HapticsAccess {
public:
    virtual ~HapticsAccess() = default;

    virtual void Trigger(HapticType) { }
    // Several, one after the other, by the player's clock or the game's.
    virtual void TriggerBurst(int /*amount*/, float /*secondsBetween*/, HapticType, bool /*useRealTime*/,
                              Callback<> /*onComplete*/)
    {
    }
    virtual void StopAllHaptics() { }

    virtual bool GetSupported() const { return false; }
    virtual bool GetEnabled() const { return false; } // by the player
    virtual void SetEnabled(bool) { }
};
