/*
 * Reports how the reading of a data sheet ended. Success and failure each fill in their own
 * fields, and Send adds those that both share.
 */
#include "game/sheets/DataSheetAnalytics.h"

#include "boot/Debugger.h"
#include "boot/QXConfig.h"
#include "game/vocabulary/GameEventCatalogue.h"

namespace {

void Send(DataSheetEvent event, const std::string& sheetVersion, const std::string& system)
{
    event.version = sheetVersion;
    event.build = QXConfig::Build().BuildVersion();
    event.sheet = system;
    // The third argument is made from the sheet's name: "pets" gives "pets_data_sheet".
    SendGameEvent(event, {}, system + "_data_sheet");
}

} // namespace

void DataSheetAnalytics::ParseSuccess(const std::string& sheetVersion, const std::string& system, int duration)
{
    Send({.isRead = true, .seconds = duration}, sheetVersion, system);
}

void DataSheetAnalytics::ParseError(const std::string& error, const std::string& sheetVersion,
                                    const std::string& system)
{
    Debugger::Error(error);
    Send({.error = error}, sheetVersion, system);
}
