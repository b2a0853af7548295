#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/scene/Routine.h"
#include "platform/SocialNetwork.h"

#include <string>

// Tells a social network, which shows advertisements of the game, when a player is there and when the player has earned
// the publisher a round sum: by ads, and by all there is. Which sums these are, in cents, the publisher's settings say;
// each is told once for each install.
class FacebookManager {
public:
    explicit FacebookManager(SocialNetwork& network);
    ~FacebookManager();
    FacebookManager(const FacebookManager&) = delete;
    FacebookManager& operator=(const FacebookManager&) = delete;

    void DoOnApplicationPause(bool paused);

private:
    Routine Begin();
    void OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression);
    void OnCombinedRevenuePaidEvent(float total);
    void TellSums(const std::string& eventName, double cents, int lastTold, void (*remember)(const int&));

    SocialNetwork& m_network;
    bool m_isInitialised = false;
};
