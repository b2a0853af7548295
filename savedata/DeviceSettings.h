#pragma once

#include "boot/CoreRequestsHandler.h"
#include "engine/core/Event.h"
#include "platform/DeviceServices.h"

#include <cstdint>
#include <string>
#include <vector>

// What the SDK layer knows of the player's device: language, country, screen, advertising number. The game server is
// asked for the country until it has told it once; so is the store for its own.
class DeviceSettings : public Counted {
public:
    using AdvertisingIdCallback = Callback<const std::string&, bool>; // whether advertisers may track

    DeviceSettings(DeviceServices& services, CoreRequestsHandler& requests)
        : m_services(services)
        , m_requests(requests)
    {
    }

    // After the save data is there.
    void Initialise();

    std::string GetLanguageCode() const; // "fr", "en_GB", "zh_Hant"
    // Only those that the publisher has texts for; English for all others.
    static std::string GetLanguageCodeFromSystemLanguage();
    std::string GetMobileNetworkRegion() const; // "GB"
    const std::string& GetCountryCodeFromAppStore() const { return m_storeCountryCode; }

    // Where the player buys, for prices: told at once, and empty if the store doesn't say.
    static inline Event<const std::string&> RecievedCountryCode;
    void RequestProductLocale() const;

    // True if the number is known and the callback was called; otherwise it is called once the device has answered.
    bool RunAdvertisingIdPlugin(AdvertisingIdCallback callback);

    static float GetPhysicalDiagonalScreenSizeInInches(); // 0 if unknown
    static bool IsTablet();

private:
    void SendLocationRequest();
    void LocationRequestSuccess(const std::string& body);
    void LocationRequestError(std::int64_t code, const std::string& message);
    void OnReceivedStoreCountryCode(const std::string& countryCode);
    void SetAdvertisingInfo(const std::string& id, bool isTrackingAllowed);

    DeviceServices& m_services;
    CoreRequestsHandler& m_requests;
    std::string m_countryCode; // as the game server sees it
    std::string m_storeCountryCode;
    std::string m_advertisingId;
    bool m_isTrackingAllowed = false;
    std::vector<AdvertisingIdCallback> m_waiting; // for the advertising number
};
