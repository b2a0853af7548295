#pragma once

#include "toolkit/screens/ScreenManager.h"

// The game's screens by name.
//
//     GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
struct GameScreenManager {
    enum ScreenID {
        NONE,
        HOME_SCREEN,
        START_SCREEN,
        GAME_SCREEN,
        LEVEL_COMPLETE,
        GAME_OVER,
        LEVEL_SELECT,
        CHARACTER_SELECT,
        LEADERBOARD_SCREEN,
        SHOP_SCREEN_CHARACTERS,
        SHOP_SCREEN_CLASSROOM
    };

    static const char* GetScreenDir(ScreenID id); // null for one that there isn't

    // See ScreenManager. The screen before is switched off while another lies on it.
    static Screen* ReplaceScreen(ScreenID id, bool behind = false);
    static Screen* PushScreen(ScreenID id, bool behind = false);
    static Screen* ReplaceAllScreens(ScreenID id);
    static Screen* PopScreen();
};
