#pragma once

#include "engine/core/Callback.h"
#include "platform/Network.h"

// Ads pay for the game, and need a network: whoever has played a lot is asked to connect before going on.
class NetworkSettingsManager {
public:
    bool IsInAirplaneMode() const { return !Network::IsReachable(); }

    // Whether a level may start. If not, a pop-up tells the player why, and the callback comes when it has closed: by
    // itself, once there is a network.
    bool CheckCanPlay(Callback<> closedCallback = {}) const;
};
