#pragma once

#include <cstdint>
#include <string>

// Tells analytics when and where the game was started, and how long that lasted: for the player, and until the
// publisher's settings were there.
class StartUpAnalytics {
public:
    StartUpAnalytics();
    ~StartUpAnalytics();
    StartUpAnalytics(const StartUpAnalytics&) = delete;
    StartUpAnalytics& operator=(const StartUpAnalytics&) = delete;

private:
    void TellTime();
    void TellCountry(const std::string& countryCode);
    void TellStoreCountry(const std::string& countryCode);
    void TellSettings(std::int64_t millisecondsAway);
    void TellLoaded();

    bool m_hasSettings = false;
};
