#pragma once

#include "engine/core/Callback.h"

#include <map>
#include <string>
#include <vector>

// The service that finds out which advertisement a player has come by, and what such players are worth.
class AttributionService {
public:
    using Parameters = std::map<std::string, std::string>;

    // An advertisement for another game.
    struct Promotion {
        std::string appId; // the game's, in the store
        std::string campaign;
        Parameters parameters;
    };

    // What an advertisement in this game has earned.
    struct AdRevenue {
        std::string network;
        std::string mediationNetwork; // one of those that the service knows
        std::string currency;
        double revenue = 0;
        Parameters parameters;
    };

    // What the service tells by itself, with a text.
    enum class Message {
        DeepLinkReceived,
        ConversionDataSuccess,
        ConversionDataFail,
        AppOpenAttributionSuccess,
        AppOpenAttributionFail,
        OpenStoreLinkGenerated,
    };
    using Listener = Callback<Message, const std::string&>;

    virtual ~AttributionService() = default;

    virtual void Initialise(const std::string& developerKey, bool isDebug, Listener listener) = 0;
    virtual void CollectConsentData() = 0; // what the player has agreed to, from where ConsentForms leaves it
    virtual void Start(Callback<const bool&> answer) = 0; // in a later turn, whether it works
    virtual std::string GetDeviceId() const = 0; // under which the service knows the device; empty before the start

    virtual void SetCustomerUserId(const std::string& id) = 0;
    virtual void SetUninstallToken(const std::string& pushToken) = 0; // tells when the game has gone

    virtual void SendEvent(const std::string& name, const Parameters& parameters) = 0;
    virtual void LogAdRevenue(const AdRevenue& revenue) = 0;
    // By name, in the service's own order. The last is for all others.
    virtual std::vector<std::string> GetMediationNetworks() const = 0;

    virtual void AttributeClickAndOpenStore(const Promotion& promotion) = 0;
    virtual void AttributeImpression(const Promotion& promotion) = 0;
};

// On a desktop nobody comes by an advertisement. All that the service is told stands in "attribution.jsonl" in the
// player's data folder.
class DesktopAttributionService : public AttributionService {
public:
    void Initialise(const std::string& developerKey, bool isDebug, Listener listener) override;
    void CollectConsentData() override;
    void Start(Callback<const bool&> answer) override;
    std::string GetDeviceId() const override { return m_deviceId; }
    void SetCustomerUserId(const std::string& id) override;
    void SetUninstallToken(const std::string& pushToken) override;
    void SendEvent(const std::string& name, const Parameters& parameters) override;
    void LogAdRevenue(const AdRevenue& revenue) override;
    std::vector<std::string> GetMediationNetworks() const override;
    void AttributeClickAndOpenStore(const Promotion& promotion) override;
    void AttributeImpression(const Promotion& promotion) override;

private:
    Listener m_listener;
    std::string m_deviceId;
};
