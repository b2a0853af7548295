#pragma once

#include "engine/scene/Time.h"

#include <string>
#include <vector>

// Keeps account of a start-up and tells analytics: which systems have started, how long it took, and where it failed.
class SDKInitAnalyticsUtils {
public:
    void AddInitialisedSystem(std::string name) { m_initialisedSystems.push_back(std::move(name)); }
    // What starts before analytics is told as soon as somebody listens.
    void SendSystemInitializedEvent(const std::string& name);
    // The end of a stage of the start-up, or of the attempt.
    void SendSDKInitEvent(bool isInitialised, const std::string& context);

    std::string GetInitialisedSystems() const;

private:
    std::vector<std::string> m_initialisedSystems; // in the order of their starts; the last one is in progress
    std::vector<std::string> m_tempSystemLogger; // not told yet
    std::int64_t m_initStartTime = Time::SteadyMilliseconds();
};
