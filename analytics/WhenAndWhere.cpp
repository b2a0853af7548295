/*
 * Defines the analytics reports of two services that can run before analytics exists. Each logs
 * its event if Riredara::Analytics is there and otherwise drops it, with no later retry, so
 * callers can't count on delivery.
 */
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "boot/AnalyticsAccess.h"
#include "boot/Riredara.h"
#include "boot/ServerTimeManager.h"
#include "savedata/DeviceSettings.h"

// What analytics hears from services that start before it.

void ServerTimeManager::SendAnalyticsEvent()
{
    if (Riredara::Analytics)
        Riredara::Analytics->LogEvent(NTPTimeReceivedEvent());
}

void DeviceSettings::SendServerCountryEvent(const std::string& countryCode)
{
    if (Riredara::Analytics)
        Riredara::Analytics->LogEvent(ServerCountryReceivedEvent(countryCode));
}

void DeviceSettings::SendStoreCountryEvent(const std::string& countryCode)
{
    if (Riredara::Analytics)
        Riredara::Analytics->LogEvent(StoreCountryReceivedEvent(countryCode));
}
