#pragma once

#include "engine/core/Callback.h"

#include <map>
#include <string>

// The service that finds out which advertisement a player has come by.
class AttributionService {
public:
    // An advertisement for another game.
    struct Promotion {
        std::string appId; // the game's, in the store
        std::string campaign;
        std::map<std::string, std::string> parameters;
    };

    virtual ~AttributionService() = default;

    virtual void Initialise(const std::string& developerKey, bool isDebug) = 0;
    virtual void Start(Callback<const bool&> answer) = 0; // in a later turn, whether it works
    virtual std::string GetDeviceId() const = 0; // under which the service knows the device; empty before the start

    virtual void SetCustomerUserId(const std::string& id) = 0;
    virtual void SetUninstallToken(const std::string& pushToken) = 0; // tells when the game has gone

    virtual void AttributeClickAndOpenStore(const Promotion& promotion) = 0;
    virtual void AttributeImpression(const Promotion& promotion) = 0;
};

// On a desktop nobody comes by an advertisement.
class DesktopAttributionService : public AttributionService {
public:
    void Initialise(const std::string&, bool) override { }
    void Start(Callback<const bool&> answer) override;
    std::string GetDeviceId() const override { return {}; }
    void SetCustomerUserId(const std::string&) override { }
    void SetUninstallToken(const std::string&) override { }
    void AttributeClickAndOpenStore(const Promotion&) override { }
    void AttributeImpression(const Promotion&) override { }
};
