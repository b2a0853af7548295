#pragma once

#include "engine/core/Callback.h"

#include <string>

// What the player's phone and its store tell an app that asks; answers to callbacks come in a later turn.
class DeviceServices {
public:
    virtual ~DeviceServices() = default;

    virtual std::string GetLanguageCode() = 0; // "fr", "en-GB", "zh-Hant-TW"
    virtual std::string GetCountryBasedOnSimCardOrNetwork() = 0;
    virtual void RequestStoreCountry(Callback<const std::string&> answer) = 0;
    // The number under which advertisers know the player, and whether they may.
    virtual void RequestAdvertisingId(Callback<const std::string&, bool> answer) = 0;
};

// A desktop has no advertising number: the answer is the one of players who asked for none.
class DesktopDeviceServices : public DeviceServices {
public:
    std::string GetLanguageCode() override;
    std::string GetCountryBasedOnSimCardOrNetwork() override;
    void RequestStoreCountry(Callback<const std::string&> answer) override;
    void RequestAdvertisingId(Callback<const std::string&, bool> answer) override;
};
