#pragma once

#include "engine/core/Callback.h"

#include <boost/describe/enum.hpp>

enum class HapticType { SELECTION, LIGHT, MEDIUM, HEAVY, NOTIFICATION, SUCCESS, WARNING, FAIL };
BOOST_DESCRIBE_ENUM(HapticType, SELECTION, LIGHT, MEDIUM, HEAVY, NOTIFICATION, SUCCESS, WARNING, FAIL)

// How the strength changes during a burst; only LIGHT, MEDIUM and HEAVY can change.
enum class HapticIntensityDir { Descending = -1, Flat, Ascending };

// Several haptics, one after the other.
struct HapticBurst {
    int amount = 1;
    float length = 0; // seconds of each; 0 is a single one
    float timeBetween = 0; // seconds
    HapticType type = HapticType::LIGHT;
    HapticIntensityDir intensityDir = HapticIntensityDir::Flat;
    bool useRealTime = false; // or the game's
    Callback<> onComplete = {};
};

// Pulses for a time, in bursts with pauses.
struct ContinuousHaptic {
    HapticType type = HapticType::LIGHT;
    float totalDuration = 0; // seconds of the game; without any it goes on until it is stopped
    float burstDuration = 0;
    float delay = 0; // between two bursts
    bool useRealTime = false;
    Callback<> callback = {}; // after the total duration
};

// Lets the phone tremble in the player's hand.
//
// This class is what a program without haptics has. The haptics manager derives from it.
class HapticsAccess {
public:
    virtual ~HapticsAccess() = default;

    virtual void Trigger(HapticType) { }
    virtual void TriggerForDuration(const ContinuousHaptic&) { }
    virtual void TriggerBurst(const HapticBurst&) { }
    virtual void StopContinuousHaptics() { }
    virtual void StopBurstHaptics() { }
    void StopAllHaptics()
    {
        StopContinuousHaptics();
        StopBurstHaptics();
    }

    virtual bool GetSupported() const { return false; }
    virtual bool GetEnabled() const { return false; } // by the player
    virtual void SetEnabled(bool) { }
    virtual void SetAutoTriggerOnUIClick(bool) { } // when a control is pressed
    virtual bool AutoTriggerOnUIClicks() const { return false; }
};
