#pragma once

#include "engine/core/Event.h"

// Marking papers
namespace GameplayEvents {

inline Event<> UpdateGameScreenUI;

} // namespace GameplayEvents
