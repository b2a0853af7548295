/*
 * Declares some kinds of events, each with its name, description and keys, and builds events from
 * them. The functions collect what is true at the moment of the call from GameFacts, Device and
 * Display, and pass it to the matching declaration. AboutAd does the same for what several events
 * say of an ad.
 */
#include "analytics/vocabulary/AnalyticEventCatalogue.h"

#include "analytics/vocabulary/GameFacts.h"
#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "engine/window/Display.h"

#include <sstream>

namespace {

// Values are passed in the order of these keys, so a change of order here needs the same change in
// InstallEvent.
const auto s_install = EventOf("install", "The game runs for the first time", EventKeys.InstallMode,
                               EventKeys.InstallName, EventKeys.InstallBundleId);
const auto s_deviceInfo = EventOf("device_info", "What the game runs on", EventKeys.DeviceModel, EventKeys.DeviceOs,
                                  EventKeys.DeviceOsVersion, EventKeys.DeviceScreenDpi, EventKeys.DeviceScreenWidth,
                                  EventKeys.DeviceScreenHeight, EventKeys.DeviceSystemMemory,
                                  EventKeys.DeviceProcessorType, EventKeys.DeviceGpuName);
const auto s_appLifeCycle = EventOf("app_lifecycle", "The application's life from boot to end", EventKeys.QxsdkVersion,
                                    EventKeys.ConnectionType, EventKeys.SessionContext);
const auto s_ntpTimeReceived = EventOf("ntp_time_received", "Server and device time of one moment, to date events by");
const auto s_bankTransaction =
    EventOf("bank_transaction", "The player earns or spends", EventKeys.CurrenciesEarned, EventKeys.CurrenciesSpent);

std::string ConnectionType(GameFacts::Connection connection)
{
    switch (connection) {
    case GameFacts::Connection::NONE: return "offline";
    case GameFacts::Connection::CELLULAR: return "cellular";
    case GameFacts::Connection::WIFI: return "wifi";
    }
    // Reached by a value outside the three enumerators.
    return "unknown";
}

} // namespace

void AboutAd::SetIn(AnalyticEvent& event, const CoreMediatorImpressionData* ad) const
{
    // Without an ad no ad values are set, and complain is called if there is one. An ad without
    // revenue counts as 0.
    if (ad) {
        EventKeys.AdRevenue.SetIn(event, static_cast<float>(ad->revenue.value_or(0)));
        for (const auto& [parameter, of] : texts)
            parameter.SetIn(event, ad->*of);
    } else if (complain) {
        complain();
    }
}

// Must name the same parameters as SetIn, or the description and the events sent drift apart.
void AboutAd::DescribeIn(EventData& event) const
{
    EventKeys.AdRevenue.DescribeIn(event);
    for (const AdText& text : texts)
        text.parameter.DescribeIn(event);
}

// Stands here so that the events of this file are never missing.
std::vector<std::function<EventData()>>& AnalyticsExporter::Kinds()
{
    // Made on the first call, so it is ready even if that comes while another file's static
    // objects are being set up.
    static std::vector<std::function<EventData()>> kinds;
    return kinds;
}

AnalyticEvent InstallEvent()
{
    const GameFacts game = GameFacts::Now();
    return s_install(game.installMode, game.installerName, game.bundleId);
}

AnalyticEvent DeviceInfo()
{
    const Device& device = Device::Get();
    const Display& display = Display::Get();

    // Two words of name, and one of version.
    std::string name, more, version;
    // "Android OS 14 beta" gives the name "Android OS" and the version "14"; the rest is ignored.
    // A single word leaves the version empty, which is sent as no value.
    std::istringstream(device.system) >> name >> more >> version;
    if (!more.empty())
        name += " " + more;

    return s_deviceInfo(device.model, name, version.empty() ? std::nullopt : std::optional(version), display.dpi,
                        static_cast<float>(display.size.x), static_cast<float>(display.size.y),
                        static_cast<float>(device.memoryMegabytes), device.processor, device.graphics);
}

AnalyticEvent AppLifeCycleEvent(const std::string& sessionContext)
{
    const GameFacts game = GameFacts::Now();
    return s_appLifeCycle(game.sdkVersion, ConnectionType(game.connection), sessionContext);
}

AnalyticEvent NTPTimeReceivedEvent()
{
    AnalyticEvent event = s_ntpTimeReceived();
    // A new event leaves the device's time null when there is a trusted one. This event needs both
    // to compare them, so it is set afterwards.
    event.SetValue("event_created_time_device", Time::EpochMilliseconds());
    return event;
}

AnalyticEvent BankTransactionEvent(const std::string& currencyId, std::int64_t change)
{
    const bool earned = change > 0;
    // The sign is cut from the text instead of negating the number, which would overflow for the
    // smallest 64-bit value. 250 is earned as "250", -40 is spent as "40", and 0 goes under spent.
    const std::string amount = std::to_string(change).substr(change < 0 ? 1 : 0);
    const std::optional<std::string> entry = JsonSerializer::JsonEncode(JsonTable{{currencyId, amount}});
    return s_bankTransaction(earned ? entry : std::nullopt, earned ? std::nullopt : entry);
}
