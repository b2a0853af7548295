#pragma once

#include "savedata/JsonSerializer.h"

#include <string>

// Tables in the log, for whoever looks at them in a debug build that shows their area.
struct JsonDump {
    static void LogHashtableAsJson(const std::string& message, const JsonTable& table, int system);
    static void PrintHashTableAsServerObject(const JsonTable& table, const std::string& name, int system);
    static void PrintHashTableKeys(const JsonTable& table, const std::string& name, int system);
};
