#pragma once

#include "engine/core/Event.h"

// Cleaning the blackboard
namespace GameplayEvents {

inline Event<bool> ShowCleanBlackboardUI;
inline Event<> HideCleanBlackboardFTUE;
inline Event<> CleanBlackboardComplete;

} // namespace GameplayEvents
