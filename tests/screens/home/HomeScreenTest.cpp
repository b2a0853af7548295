#include "screens/home/HomeScreen.h"

#include "game/questions/DifficultyManager.h"
#include "game/vocabulary/GameScreenManager.h"
#include "tests/minigames/DueClass.h"

namespace {

struct HomeInMidDay : DueClass {
    HomeInMidDay()
        : DueClass(1)
    {
    }
};

} // namespace

// A shop may have sent the player home, and nobody told the screen what is due.
TEST_F(HomeInMidDay, GoesOnWithTheClassThatIsDue)
{
    const auto playFromHome = [this] {
        auto* const home = GameScreenManager::ReplaceScreen(GameScreenManager::HOME_SCREEN);
        Pass(1);
        static_cast<HomeScreen*>(home)->StartGame();
        return ScreenManager::Instance()->GetCurrentScreen()->GetScreenName();
    };
    EXPECT_EQ(playFromHome(), "GameScreen");
    DifficultyManager::Instance()->OnFinalStageComplete();
    EXPECT_EQ(playFromHome(), "LevelSelectScreen");
}
