#pragma once

#include "engine/core/Event.h"
#include "game/vocabulary/GameTypes.h"

#include <string>

// Arts and crafts
namespace GameplayEvents {

inline Event<const std::string&, CraftGrade> ArtsAndCraftStarted; // its picture, and the grade it deserves

} // namespace GameplayEvents
