#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

namespace {

glm::vec3 LineOfSight()
{
    return Camera::Main()->Owner()->WorldRotation() * glm::vec3(0, 0, 1);
}

} // namespace

TEST(Cheating, LetsTheFirstTouchTurnTheViewNoFurtherThanTheFinger)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::CHEATING>);
    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    game.Pass(5);

    const glm::vec3 before = LineOfSight();
    const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
    Input::Report({0, TouchPhase::Began, middle});
    game.Pass(0.1);
    Input::Report({0, TouchPhase::Moved, middle + glm::vec2(3, 0)});
    game.Pass(0.5);
    EXPECT_GT(glm::dot(LineOfSight(), before), 0.99f);
    EXPECT_NE(LineOfSight(), before);
}
