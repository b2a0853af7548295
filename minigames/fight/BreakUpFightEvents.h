/*
 * Links the fight's controller with its UI: the UI reports a well-timed press or the extinguisher,
 * the controller answers with panels, bar levels and the hint.
 */
#pragma once

#include "engine/core/Event.h"

// Breaking up a fight; bars are 0 to 1
namespace GameplayEvents {

inline Event<> ShowBreakUpUI;
inline Event<float> UpdateBreakUpBar;
inline Event<> BreakItUpPressed;
inline Event<> FightBrokenUp;
inline Event<> BreakUpFireExtinguisherPressed;
inline Event<> ShowBreakUpFightFireExtinguisherFTUE;
inline Event<> HideBreakUpFightFireExtinguisherFTUE;
inline Event<float> UpdateFightLeftProgressBar;
inline Event<float> UpdateFightRightProgressBar;

} // namespace GameplayEvents
