#include "settings/TilbaGameSettingsManager.h"

#include "settings/GameSettingsEvents.h"

void TilbaGameSettingsManager::Announce()
{
    GameSettingsEvents::GameSettingsUpdated.Raise();
    SendGameSettingsReceivedAnalyticEvent();
}
