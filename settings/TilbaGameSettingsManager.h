#pragma once

#include "settings/FirebaseCoreSettingsManager.h"

struct TilbaGameSettings;

// The same for a game that is tuned from outside as well. Everybody hears of new settings before analytics does.
class TilbaGameSettingsManager : public FirebaseCoreSettingsManager {
public:
    using FirebaseCoreSettingsManager::FirebaseCoreSettingsManager;

    // The tuning of the game. What is in it is the game's business, and so is this method's body.
    std::shared_ptr<const TilbaGameSettings> GetTilbaGameSettings() const;

private:
    void Announce() override;
};
