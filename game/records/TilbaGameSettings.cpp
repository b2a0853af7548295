#include "game/records/TilbaGameSettings.h"

#include "settings/TilbaGameSettingsManager.h"

std::shared_ptr<const TilbaGameSettings> TilbaGameSettingsManager::GetTilbaGameSettings() const
{
    return Server().Get<TilbaGameSettings>("TilbaGameSettings");
}
