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

// Sets a member of a record in a file of the player's data folder.
ScriptPlayer::Command Change(const char* name)
{
    return [name](ScriptPlayer&, const Words& words) {
        const std::filesystem::path file = Files::DataFolder() / name;
        boost::json::value content = ParseJson(Files::Read(file).value_or("{}"));
        boost::json::value& record = content.as_object()[words[1]];
        if (!record.is_object())
            record.emplace_object();
        record.as_object()[words[2]] = ReadValue(words[3]);
        Files::Replace(file, WriteJson(content));
        return true;
    };
}

} // namespace

void AddNetworkCommand()
{
    const auto add = ScriptPlayer::AddCommand;
    add("network on", [](ScriptPlayer&, const Words&) { return Network::SetSimulated(true), true; });
    add("network off", [](ScriptPlayer&, const Words&) { return Network::SetSimulated(false), true; });
    add("world SERVICE MEMBER VALUE", Change("outside_world.json")); // what OutsideWorld reads
    add("publish DOCUMENT MEMBER VALUE", Change("remote_config.json")); // what the RemoteConfiguration does
}
