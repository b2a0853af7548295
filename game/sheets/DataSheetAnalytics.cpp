#include "game/sheets/DataSheetAnalytics.h"

#include "analytics/vocabulary/GenericEvent.h"
#include "boot/Debugger.h"
#include "boot/QXConfig.h"

namespace {

void Send(const std::string& sheetVersion, const std::string& system, bool success, auto addTo)
{
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName(system + "_data_sheet");
    event->SetStringParam(1, sheetVersion);
    event->SetStringParam(2, QXConfig::Build().BuildVersion());
    event->SetStringParam(3, system);
    event->SetBoolParam(0, success);
    addTo(*event);
    GenericEvent::Send(std::move(event));
}

} // namespace

void DataSheetAnalytics::ParseSuccess(const std::string& sheetVersion, const std::string& system, int duration)
{
    Send(sheetVersion, system, true, [&](GenericEvent& event) { event.SetIntParam(0, duration); });
}

void DataSheetAnalytics::ParseError(const std::string& error, const std::string& sheetVersion,
                                    const std::string& system)
{
    Debugger::Error(error);
    Send(sheetVersion, system, false, [&](GenericEvent& event) { event.SetStringParam(0, error); });
}
