#include "settings/HuqManager.h"

#include "boot/Debugger.h"
#include "boot/Riredara.h"
#include "platform/Accounts.h"
#include "platform/DeviceServices.h"
#include "settings/FirebaseCoreSettingsManager.h"

#include <algorithm>

void HuqManager::InitializeHuqSystem(DeviceServices& device, const std::string& region)
{
    const auto settings = Riredara::GameSettings ? Riredara::GameSettings->GetGameSettings() : nullptr;
    if (!settings || !settings->huq.enabled)
        return;
    const auto& countries = settings->huq.huqCountries;
    if (std::ranges::find(countries, region) == countries.end())
        return;
    device.StartLocationRecorder(Accounts::Get().locationDataKey);
    Debugger::Log("HUQ is now Initialised", SharedSystems::CORE);
}
