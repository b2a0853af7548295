#pragma once

#include "engine/core/Event.h"
#include "game/vocabulary/GameTypes.h"

// Sharpening pencils
namespace GameplayEvents {

inline Event<> PencilMiniGameStarted;
inline Event<> ShowPencilFTUE;
inline Event<PencilTipState, bool> PencilSharpened; // and whether nothing is left of it

} // namespace GameplayEvents
