#include "platform/NetworkCommand.h"

#include "engine/script/ScriptPlayer.h"
#include "platform/Network.h"

void AddNetworkCommand()
{
    const auto add = ScriptPlayer::AddCommand;
    add("network on", [](ScriptPlayer&, const ScriptPlayer::Words&) { return Network::SetSimulated(true), true; });
    add("network off", [](ScriptPlayer&, const ScriptPlayer::Words&) { return Network::SetSimulated(false), true; });
}
