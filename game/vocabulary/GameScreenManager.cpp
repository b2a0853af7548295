/*
 * Turns a ScreenID into the path of its prefab and hands that to the ScreenManager, which does the
 * work and gives back the Screen. ReplaceScreen, PushScreen and ReplaceAllScreens go through
 * GetScreenDir; PopScreen needs no path.
 */
#include "game/vocabulary/GameScreenManager.h"

#include <iterator>

namespace {

// Indexed by ScreenID, so both lists must keep the same order: GAME_SCREEN is 3 and finds the
// GameScreen prefab.
constexpr const char* ScreenDir[] = {
    "NONE",
    "Prefabs/Screens/HomeScreen",
    "Prefabs/Screens/StartScreen",
    "Prefabs/Screens/GameScreen",
    "Prefabs/Screens/LevelCompleteScreen",
    "Prefabs/Screens/GameOverScreen",
    "Prefabs/Screens/LevelSelectScreen",
    "Prefabs/Screens/CharacterSelectScreen",
    "Prefabs/Screens/LeaderboardScreen",
    "Prefabs/Screens/ShopScreenCharacters",
    "Prefabs/Screens/ShopScreenClassroom",
};

} // namespace

const char* GameScreenManager::GetScreenDir(ScreenID id)
{
    // NONE is 0 and within range, so it gives the text "NONE" and not null.
    return id >= 0 && id < static_cast<int>(std::size(ScreenDir)) ? ScreenDir[id] : nullptr;
}

Screen* GameScreenManager::ReplaceScreen(ScreenID id, bool behind)
{
    return ScreenManager::Instance()->ReplaceScreen(GetScreenDir(id), behind);
}

Screen* GameScreenManager::PushScreen(ScreenID id, bool behind)
{
    return ScreenManager::Instance()->PushScreen(GetScreenDir(id), behind, true);
}

Screen* GameScreenManager::ReplaceAllScreens(ScreenID id)
{
    return ScreenManager::Instance()->ReplaceAllScreens(GetScreenDir(id));
}

Screen* GameScreenManager::PopScreen()
{
    return ScreenManager::Instance()->PopScreen();
}
