#pragma once

#include <cstdint>

// Tells analytics how long a start lasts, for the player and until the publisher's settings are there.
class StartUpAnalytics {
public:
    StartUpAnalytics();
    ~StartUpAnalytics();
    StartUpAnalytics(const StartUpAnalytics&) = delete;
    StartUpAnalytics& operator=(const StartUpAnalytics&) = delete;

private:
    void TellSettings(std::int64_t millisecondsAway);
    void TellLoaded();

    bool m_hasSettings = false;
};
