#pragma once

#include "game/vocabulary/GameScreenManager.h"

// After a class that was lost. Its button lets the player try again.
class GameOverScreen : public Screen {
public:
    void ResetGame() { GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN); }

private:
    BOOST_DESCRIBE_CLASS(GameOverScreen, (Screen), (ResetGame), (), ())
};
