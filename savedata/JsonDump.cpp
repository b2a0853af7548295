/*
 * Writes tables to the log for one area, and checks its switch before building the text, so that a
 * silent area costs no encoding.
 */
#include "savedata/JsonDump.h"

#include "boot/Debugger.h"

void JsonDump::LogHashtableAsJson(const std::string& message, const JsonTable& table, int system)
{
    if (Debugger::IsLoggingEnabled(system))
        Debugger::Log(message + " :: " + JsonSerializer::JsonEncode(table), system);
}

void JsonDump::PrintHashTableAsServerObject(const JsonTable& table, const std::string& name, int system)
{
    if (Debugger::IsLoggingEnabled(system))
        Debugger::Log(name + ":" + JsonSerializer::JsonEncode(table, true), system);
}

void JsonDump::PrintHashTableKeys(const JsonTable& table, const std::string& name, int system)
{
    if (!Debugger::IsLoggingEnabled(system))
        return;
    std::string keys;
    // The separator is added once some text stands there, so keys a and b become "a,", a line
    // break and "b".
    for (const auto& [key, value] : table)
        keys += (keys.empty() ? "" : ",\n") + key;
    Debugger::Log(name + ":[\n" + keys + "]\n", system);
}
