#pragma once

#include "engine/core/Event.h"

// Catching cheaters
namespace GameplayEvents {

inline Event<bool> ShowCheatingUI; // with its hint
inline Event<float> UpdateCheatingFocus;
inline Event<> CheaterFound;
inline Event<> HideCheatingFTUE;
inline Event<> HideCheatingUI;

} // namespace GameplayEvents
