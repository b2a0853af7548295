/*
 * Starts the location recorder only if the current settings enable it and list the given region.
 */
#include "settings/HuqManager.h"

#include "boot/Debugger.h"
#include "platform/Accounts.h"
#include "platform/DeviceServices.h"
#include "settings/FirebaseCoreSettingsManager.h"

#include <algorithm>

void HuqManager::InitializeHuqSystem(DeviceServices& device, const std::string& region)
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (!settings || !settings->huq.enabled)
        return;
    const auto& countries = settings->huq.huqCountries;
    // The match is exact, so "gb" doesn't find "GB", and an empty list starts the recorder
    // nowhere.
    if (std::ranges::find(countries, region) == countries.end())
        return;
    device.StartLocationRecorder(Accounts::Get().locationDataKey);
    Debugger::Log("HUQ is now Initialised", SharedSystems::CORE);
}
