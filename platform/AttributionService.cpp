/*
 * Writes each call to the attribution service as a line of JSON and answers as if the service had
 * started. Initialise has to come before Start, because Start copies the listener that Initialise
 * stored. The other calls only leave their line and hear nothing back.
 */
#include "platform/AttributionService.h"

#include "engine/scene/Time.h"
#include "engine/window/Device.h"
#include "platform/AnswerLater.h"
#include "platform/OutsideWorld.h"

#include <boost/json.hpp>

namespace json = boost::json;

namespace {

void WriteDown(const char* call, const json::value& told = {})
{
    // A call without details gives a line with just "time" and "call"; "told" is added only when
    // there is something to tell.
    json::object line{{"time", Time::EpochMilliseconds()}, {"call", call}};
    if (!told.is_null())
        line["told"] = told;
    OutsideWorld::WriteDown("attribution.jsonl", line);
}

// Shared by clicks and impressions, so their lines differ only in time and in the name of the
// call.
json::object Describe(const AttributionService::Promotion& promotion)
{
    return {{"app", promotion.appId},
            {"campaign", promotion.campaign},
            {"parameters", json::value_from(promotion.parameters)}};
}

} // namespace

void DesktopAttributionService::Initialise(const std::string&, bool isDebug, Listener listener)
{
    WriteDown("Initialise", {{"debug", isDebug}}); // without the key, which is a secret
    m_listener = std::move(listener);
}

void DesktopAttributionService::CollectConsentData()
{
    WriteDown("CollectConsentData");
}

void DesktopAttributionService::Start(Callback<const bool&> answer)
{
    WriteDown("Start");
    // Set before the check for silence, so GetDeviceId has an id after Start even when no answer
    // comes.
    m_deviceId = "desktop-" + Device::Get().id;
    // A silent service leaves both the answer and the listener uncalled; a caller can't count on
    // hearing back.
    if (OutsideWorld::Now().attribution.isSilent)
        return;
    // The listener is copied into the callback, which therefore doesn't need this object to be
    // alive still. The caller hears that the start worked before the listener gets its conversion
    // data.
    AnswerLater([answer, listener = m_listener] {
        answer(true);
        listener(Message::ConversionDataSuccess, R"({"af_status":"Organic"})");
    });
}

void DesktopAttributionService::SetCustomerUserId(const std::string& id)
{
    // Only written down; the device id from Start stays as it is.
    WriteDown("SetCustomerUserId", json::string(id));
}

void DesktopAttributionService::SetUninstallToken(const std::string&)
{
    WriteDown("SetUninstallToken"); // without the token: it lets others call the player
}

void DesktopAttributionService::SendEvent(const std::string& name, const Parameters& parameters)
{
    WriteDown("SendEvent", {{"name", name}, {"parameters", json::value_from(parameters)}});
}

void DesktopAttributionService::LogAdRevenue(const AdRevenue& revenue)
{
    WriteDown("LogAdRevenue",
              {{"network", revenue.network},
               {"mediationNetwork", revenue.mediationNetwork},
               {"currency", revenue.currency},
               {"revenue", revenue.revenue},
               {"parameters", json::value_from(revenue.parameters)}});
}

std::vector<std::string> DesktopAttributionService::GetMediationNetworks() const
{
    return {"MAX", "CUSTOM"};
}

void DesktopAttributionService::AttributeClickAndOpenStore(const Promotion& promotion)
{
    WriteDown("AttributeClickAndOpenStore", Describe(promotion));
}

void DesktopAttributionService::AttributeImpression(const Promotion& promotion)
{
    WriteDown("AttributeImpression", Describe(promotion));
}
