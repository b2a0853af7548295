#include "savedata/JsonDump.h"

#include "boot/Debugger.h"
#include "boot/QXConfig.h"

namespace {

void Dump(const std::string& text, int system)
{
    if (const CoreConfig* const core = QXConfig::Core(); core && core->IsDebug())
        Debugger::Log(text, system);
}

} // namespace

void JsonDump::LogHashtableAsJson(const std::string& message, const JsonTable& table, int system)
{
    Dump(message + " :: " + JsonSerializer::JsonEncode(table), system);
}

void JsonDump::PrintHashTableAsServerObject(const JsonTable& table, const std::string& name, int system)
{
    Dump(name + ":" + JsonSerializer::JsonEncode(table, true), system);
}

void JsonDump::PrintHashTableKeys(const JsonTable& table, const std::string& name, int system)
{
    std::string keys;
    for (const auto& [key, value] : table)
        keys += (keys.empty() ? "" : ",\n") + key;
    Dump(name + ":[\n" + keys + "]\n", system);
}
