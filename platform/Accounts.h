#pragma once

#include <string>
#include <vector>

// Where the publisher's services are, and the keys that let this program in. None of it belongs into the repository:
// whoever has accounts writes them into "accounts.json" in the player's data folder, member by member as named here.
// Without that file the addresses lead to the stand-ins of Http.
struct Accounts {
    std::string gameServer = "https://game-server.invalid/";
    std::string gameServerDevelopment = "https://game-server-development.invalid/";
    std::string analyticsEvents = "https://events.invalid/";
    std::string analyticsCollector = "https://collector.invalid:743/";
    std::string analyticsCollectorDevelopment = "https://collector-development.invalid:743/";
    std::string currencyRates = "https://currency-rates.invalid"; // a public service

    // Who tells the time: hosts that speak the network time protocol, and web sites by their https address. The first
    // is asked first.
    std::vector<std::string> timeSources{"pool.time.invalid",        "https://one.page.invalid", "one.time.invalid",
                                         "https://two.page.invalid", "two.time.invalid",         "three.time.invalid",
                                         "four.time.invalid"};

    std::string analyticsParameterPassword;
    std::string countryPassword;
    std::string currencyRatePassword;
    std::string locationDataKey;

    static Accounts& Get();
};
