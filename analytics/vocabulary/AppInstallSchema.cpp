/*
 * Collects what is known of the game, the device and the display as soon as the schema is made.
 * The country and the attribution id have methods of their own, to be called before the event is
 * closed.
 */
#include "analytics/vocabulary/AppInstallSchema.h"

#include "analytics/vocabulary/GameFacts.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"

AppInstallSchema::AppInstallSchema()
{
    m_eventName = "app_install";
    const GameFacts game = GameFacts::Now();
    const Device& device = Device::Get();
    const Display& display = Display::Get();

    SetDictValue(Wire.GameDevicePlatform, game.platform);
    SetDictValue(Wire.InstallMode, game.installMode);
    SetDictValue(Wire.InstallName, game.installerName);
    SetDictValue(Wire.GameDeviceModel, device.model);
    SetDictValue(Wire.GameDeviceOS, device.system);
    SetDictValue(Wire.GameDeviceProcessorType, device.processor);
    // The cast drops any fraction: 401.6 would go out as 401.
    SetDictValue(Wire.GameDeviceScreenDPI, static_cast<std::int32_t>(display.dpi));
    SetDictValue(Wire.GameDeviceScreenHeight, display.size.y);
    SetDictValue(Wire.GameDeviceScreenWidth, display.size.x);
    SetDictValue(Wire.GameDeviceSystemMemory, device.memoryMegabytes);
    SetDictValue(Wire.GameDeviceScreenSize, game.screenInches);
    SetDictValue(Wire.GameDeviceType, game.isTablet ? "TABLET" : "MOBILE");
}

void AppInstallSchema::UpdateCountryCode()
{
    AddDeviceCountry(*this);
}

void AppInstallSchema::UpdateAppsFlyerID()
{
    // GameFacts::Now() is asked afresh, because the constructor kept no copy of its facts and the
    // id may have come since.
    SetDictValue(IfFilled{Wire.GameAppsFlyerID}, GameFacts::Now().attributionId);
}
