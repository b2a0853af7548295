/*
 * Reads the service accounts from a JSON file into one object that the whole program shares.
 */
#include "platform/Accounts.h"

#include "engine/fields/Records.h"
#include "engine/storage/Files.h"

BOOST_DESCRIBE_STRUCT(Accounts, (),
                      (gameServer, gameServerDevelopment, analyticsEvents, analyticsCollector,
                       analyticsCollectorDevelopment, currencyRates, timeSources, analyticsParameterPassword,
                       countryPassword, currencyRatePassword, locationDataKey))

Accounts& Accounts::Get()
{
    // Filled once, on the first call; without the file the defaults stay, and later edits count
    // only after a restart.
    static Accounts accounts = [] {
        Accounts read;
        if (const auto text = Files::Read(Files::DataFolder() / "accounts.json"))
            ReadRecord(*text, read);
        return read;
    }();
    return accounts;
}
