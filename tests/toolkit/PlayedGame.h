#pragma once

#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"

// A game with sound and haptics whose time passes.
class PlayedGame : public SavedGame {
protected:
    PlayedGame() { Time::Reset(true); }

    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.audio = setup.haptics = true;
        return setup;
    }

    World world;
};
