#pragma once

#include <string>

// The number under which the publisher knows this installation of the game, for as long as its data lives.
struct VendorID {
    static std::string Get();

    static std::string GetRandomVendorID();
    // Makes the player somebody else, from the next start on. For tests of the services.
    static void ForceRandomVendorID();
    static void ResetPlayerID();
    static void ForceDeviceGlobalVendorID() { } // no device here gives out one number for all games of a publisher
};
