#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "platform/SocialNetwork.h"

#include <map>
#include <optional>
#include <set>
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

    using Parameters = std::map<std::string, std::string>;

    std::string FacebookVersion() const { return m_network.GetVersion(); }
    // Nothing, unless the network works and the settings leave the event on. One with a "{0}" in its name is sent once
    // a run for each value that they name.
    void SendFacebookEvent(const std::string& eventName, std::optional<int> value = {}, Parameters parameters = {});
    void DoOnApplicationPause(bool paused);

private:
    Routine Begin();
    void OnMediatorRevenuePaidEvent(const CoreMediatorImpressionData& impression);
    void OnCombinedRevenuePaidEvent(float total);
    void TellSums(const char* kind, const std::string& eventName, double cents, int lastTold,
                  void (*remember)(const int&));

    SocialNetwork& m_network;
    bool m_isInitialised = false;
    std::set<std::string> m_completedEvents; // of this run
};
