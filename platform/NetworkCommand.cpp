#include "platform/NetworkCommand.h"

#include "engine/fields/Json.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/storage/Files.h"
#include "platform/Network.h"

#include <boost/json.hpp>

namespace {

using Words = ScriptPlayer::Words;

// What OutsideWorld reads
bool ChangeWorld(ScriptPlayer&, const Words& words)
{
    const std::filesystem::path file = Files::DataFolder() / "outside_world.json";
    boost::json::value world = ParseJson(Files::Read(file).value_or("{}"));
    world.as_object()[words[1]].emplace_object()[words[2]] = ParseJson(words[3]);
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
