#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Camera.h"
#include "game/vocabulary/GameTypes.h"

// Arts and crafts
namespace GameplayEvents {

inline Event<Camera*, CraftGrade> ArtsAndCraftStarted; // who sees how it should be, and the grade it deserves

} // namespace GameplayEvents
