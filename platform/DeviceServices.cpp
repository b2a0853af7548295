#include "platform/DeviceServices.h"

#include "engine/core/Log.h"
#include "engine/window/Device.h"
#include "engine/window/Focus.h"
#include "platform/AnswerLater.h"

#include <utility>

DesktopDeviceServices::~DesktopDeviceServices()
{
    Focus::OnChanged -= {this, &DesktopDeviceServices::TellFocus};
}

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

void DesktopDeviceServices::ShowSnackbar(const std::string& message, const std::string&, Callback<>, bool)
{
    Log::Message("A phone would say now: " + message);
}

void DesktopDeviceServices::StartLocationRecorder(const std::string&)
{
    Log::Message("A phone would record where it is now.");
}

void DesktopDeviceServices::ListenToSystem(Callback<SystemMessage, const std::string&> listener)
{
    Focus::OnChanged -= {this, &DesktopDeviceServices::TellFocus};
    Focus::OnChanged += {this, &DesktopDeviceServices::TellFocus};
    m_listener = std::move(listener);
}

void DesktopDeviceServices::TellFocus(bool here)
{
    m_listener(here ? SystemMessage::ApplicationDidBecomeActive : SystemMessage::ApplicationWillResignActive, "");
}
