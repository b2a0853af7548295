#include "platform/NetworkCommand.h"

#include "engine/fields/Json.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/storage/Files.h"
#include "platform/Network.h"

#include <boost/json.hpp>

namespace {

using Words = ScriptPlayer::Words;

// Words need no quotes of their own.
boost::json::value ReadValue(const std::string& text)
{
    try {
        return ParseJson(text);
    } catch (const std::exception&) {
        return boost::json::value(text);
    }
}

// What OutsideWorld reads
bool ChangeWorld(ScriptPlayer&, const Words& words)
{
    const std::filesystem::path file = Files::DataFolder() / "outside_world.json";
    boost::json::value world = ParseJson(Files::Read(file).value_or("{}"));
    boost::json::value& service = world.as_object()[words[1]];
    if (!service.is_object())
        service.emplace_object();
    service.as_object()[words[2]] = ReadValue(words[3]);
    Files::Replace(file, WriteJson(world));
    return true;
}

} // namespace

void AddNetworkCommand()
{
    const auto add = ScriptPlayer::AddCommand;
    add("network on", [](ScriptPlayer&, const Words&) { return Network::SetSimulated(true), true; });
    add("network off", [](ScriptPlayer&, const Words&) { return Network::SetSimulated(false), true; });
    add("world SERVICE MEMBER VALUE", &ChangeWorld);
}
