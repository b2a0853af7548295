#pragma once

#include <string>

// Tells the publisher what became of a new data sheet.
struct DataSheetAnalytics {
    static void ParseSuccess(const std::string& sheetVersion, const std::string& system, int duration); // seconds
    static void ParseError(const std::string& error, const std::string& sheetVersion, const std::string& system);
};
