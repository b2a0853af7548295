#pragma once

#include "engine/core/Callback.h"

#include <map>
#include <string>

// A social network that shows advertisements of the game, and wants to know what comes of them.
class SocialNetwork {
public:
    virtual ~SocialNetwork() = default;

    virtual void Initialise(Callback<const bool&> answer) = 0; // in a later turn, whether it works
    virtual std::string GetVersion() const = 0; // of the network's part in this program
    virtual void ActivateApp() = 0; // the player is here
    virtual void LogAppEvent(const std::string& name, int valueToSum,
                             const std::map<std::string, std::string>& parameters) = 0;
};

// A desktop has no such network, unless OutsideWorld says so: then "social_network.jsonl" in the player's data folder
// has what it was told.
class DesktopSocialNetwork : public SocialNetwork {
public:
    void Initialise(Callback<const bool&> answer) override;
    std::string GetVersion() const override { return "desktop"; }
    void ActivateApp() override;
    void LogAppEvent(const std::string& name, int valueToSum,
                     const std::map<std::string, std::string>& parameters) override;
};
