#include "platform/DeviceServices.h"

#include "engine/window/Device.h"
#include "platform/AnswerLater.h"

std::string DesktopDeviceServices::GetLanguageCode()
{
    const Device& device = Device::Get();
    return device.region.empty() ? device.language : device.language + "-" + device.region;
}

std::string DesktopDeviceServices::GetCountryBasedOnSimCardOrNetwork()
{
    return Device::Get().region;
}

void DesktopDeviceServices::RequestStoreCountry(Callback<const std::string&> answer)
{
    AnswerLater([answer] { answer(Device::Get().region); });
}

void DesktopDeviceServices::RequestAdvertisingId(Callback<const std::string&, bool> answer)
{
    AnswerLater([answer] { answer("00000000-0000-0000-0000-000000000000", false); });
}
