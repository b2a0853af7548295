#pragma once

#include "game/sheets/LoadDataFromServer.h"

// Makes a data sheet out of a spreadsheet, for whoever publishes one: from its CSV export comes the file that belongs
// on the server.
struct SpreadsheetDownloader {
    std::string System; // the sheet's name
    std::string CsvLink; // where its CSV export can be had
    std::string Version = "1.0.0";
    DataSheet Data;

    void ProcessDownloadedData(std::string_view csv); // cells that a row lacks are empty
    void WriteOutJSON() const; // into the folder "Data" of the player's data folder
};
