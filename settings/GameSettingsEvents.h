#pragma once

#include "engine/core/Event.h"

#include <cstdint>

// What happens to the settings documents.
struct GameSettingsEvents {
    // The publisher's settings of this run are there; once per run at the most. Who holds older ones asks again.
    inline static Event<> GameSettingsUpdated;
    // The same for analytics, with the milliseconds that the player was away meanwhile.
    inline static Event<std::int64_t> GameSettingsReceived;
};
