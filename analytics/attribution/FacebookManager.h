#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "platform/SocialNetwork.h"

#include <map>
#include <string>

struct FacebookEvents {
    // By name, with its parameters: the network has it.
    static inline Event<const std::string&, const std::map<std::string, std::string>&> FacebookRegisteredEvent;
};

// Tells a social network, which shows advertisements of the game, when a player is there and when the player has earned
// the publisher a round sum: by ads, and by all there is. Which sums these are, in cents, the publisher's settings say;
// each is told once for each install.
class FacebookManager {
public:
    explicit FacebookManager(SocialNetwork& network);
    ~FacebookManager();
    FacebookManager(const FacebookManager&) = delete;
    FacebookManager& operator=(const FacebookManager&) = delete;

    std::string FacebookVersion() const { return m_network.GetVersion(); }
    void DoOnApplicationPause(bool paused);

private:
    Routine Begin();
    void OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression);
    void OnCombinedRevenuePaidEvent(float total);
    void TellSums(const char* kind, const std::string& eventName, double cents, int lastTold,
                  void (*remember)(const int&));

    SocialNetwork& m_network;
    bool m_isInitialised = false;
};
