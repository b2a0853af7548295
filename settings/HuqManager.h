#pragma once

#include <string>

class DeviceServices;

// Starts a service that records where devices are, for players in the countries for which the publisher wants it.
struct HuqManager {
    static void InitializeHuqSystem(DeviceServices& device, const std::string& region);
};
