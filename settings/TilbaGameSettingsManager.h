#pragma once

#include "settings/FirebaseCoreSettingsManager.h"

// The same for a game that is tuned from outside as well. Everybody hears of new settings before analytics does.
class TilbaGameSettingsManager : public FirebaseCoreSettingsManager {
public:
    explicit TilbaGameSettingsManager(FirebaseServerManager& server);

private:
    void Announce() override;
};
