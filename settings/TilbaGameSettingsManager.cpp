/*
 * Overrides how FirebaseCoreSettingsManager announces settings: listeners of GameSettingsUpdated
 * are called first, and the analytic event is sent after them.
 */
#include "settings/TilbaGameSettingsManager.h"

#include "boot/Debugger.h"
#include "settings/GameSettingsEvents.h"

TilbaGameSettingsManager::TilbaGameSettingsManager(FirebaseServerManager& server)
    : FirebaseCoreSettingsManager(server)
{
    Debugger::Log("Tilba - Initialise game settings", SharedSystems::GAME_SETTINGS);
}

void TilbaGameSettingsManager::Announce()
{
    GameSettingsEvents::GameSettingsUpdated.Raise();
    SendGameSettingsReceivedAnalyticEvent();
}
