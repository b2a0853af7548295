#pragma once

#include <cstdint>
#include <map>
#include <string>

// Reads what an old version of the game kept of the publisher's server: the player's money and items of that time. The
// files lie in the data folder and are never written.
class ServerCacheUtils {
public:
    using Balances = std::map<std::string, std::int64_t>; // by the code of a currency or item

    static constexpr const char* BANK = "bank";
    static constexpr const char* INVENTORY = "base_inventory";

    // Of the first document of this type; empty if there is none, or no such file that can be read.
    // What has once been read holds for the whole run.
    static Balances GetBalances(const std::string& objectType);
    // The run is over.
    static void Forget();
};
