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

    struct InstalledKeyboard {
        std::string languageID, languageDisplayName;
    };
    // What the publisher's texts may be asked for.
    static constexpr const char* s_supportedLanguages[] = {
        "en",    "en-GB", "ja-JP", "it", "it-IT",  "pt",     "pt-BR",   "ru-RU", "es", "es-ES", "fr", "fr-FR", "de",
        "de-DE", "ko-KR", "tr-TR", "ar", "zh-chs", "zh-cht", "zh-Hant", "nl",    "an", "da",    "pl", "sv"};

    // After the save data is there.
    void Initialise();

    const DeviceServices& Services() const { return m_services; }
    std::string GetLanguageCode() const; // "fr", "en_GB", "zh_Hant"
    // Only those that the publisher has texts for; English for all others.
    static std::string GetLanguageCodeFromSystemLanguage();
    std::string GetMobileNetworkRegion() const; // "GB"
    const std::string& GetCountryCodeFromAppStore() const { return m_storeCountryCode; }

    // Where the player buys, for prices: told at once, and empty if the store doesn't say.
    static inline Event<const std::string&> RecievedCountryCode;
    void RequestProductLocale() const;

    // What only a phone's system knows; these are the answers of a device without one.
    static std::vector<InstalledKeyboard> GetKeyboards() { return {{"en_GB", "English"}}; }
    static bool HasStoragePermission() { return false; }
    static void RequestStoragePermision(const std::string& /*title*/, const std::string& /*body*/,
                                        const std::string& /*okay*/)
    {
    }
    static float OSVersionNumberAsFloat() { return 0; }
    static std::string ShortOSVersionNumber() { return {}; }
    static inline Event<const std::string&> RecievedCountryCodeNetwork;
    static void RequestCountryCodeFromNetwork() { }

    // Whether the system makes apps ask before they track, and with a question of their own first. Where it does, it
    // answers with this event.
    static inline Event<bool> IDFAReceived;
    static void RequestIDFA() { }
    static void SetAdvertiserTrackingEnabled(bool /*enabled*/) { }
    static void HandleIDFAResponseReceived(const std::string& /*status*/) { }
    bool IsHardIDFAAvailable() const { return m_services.AsksBeforeTracking(); }
    bool IsSoftIDFAAvailable() const { return m_services.AsksBeforeTracking(); }

    // For parts of the system that answer with a text.
    static void OnProductLocaleFetched(const std::string& countryCode);
    static void OnIDFAReceived(const std::string& status) { HandleIDFAResponseReceived(status); }
    void OnAdvertisingIDReceived(const std::string& result); // "7F3A~True"

    // True if the number is known and the callback was called; otherwise it is called once the device has answered.
    bool RunAdvertisingIdPlugin(AdvertisingIdCallback callback);

    static float GetPhysicalDiagonalScreenSizeInInches(); // 0 if unknown
    static bool IsTablet();

private:
    void SendLocationRequest();
    void LocationRequestSuccess(const std::string& body);
    void LocationRequestError(std::int64_t code, const std::string& message);
    void OnReceivedStoreCountryCode(const std::string& countryCode);
    void TellCurrency();
    void SetAdvertisingInfo(const std::string& id, bool isTrackingAllowed);

    DeviceServices& m_services;
    CoreRequestsHandler& m_requests;
    std::string m_countryCode; // as the game server sees it
    std::string m_storeCountryCode;
    std::string m_currencyCode; // as last told
    std::string m_advertisingId;
    bool m_isTrackingAllowed = false;
    std::vector<AdvertisingIdCallback> m_waiting; // for the advertising number
};
