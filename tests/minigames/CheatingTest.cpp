/*
 * Starts a game from a prepared save whose first mini-game is CHEATING, drags a finger by 3 pixels
 * and compares the camera's direction before and after. The view has to turn, but only a little.
 */
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

using enum MiniGameTypes;

namespace {

void GiveTest(SaveDataManager&)
{
    BucketCore::SetTermsOfUseAccepted(true);
    BucketGameplay::SetSelectedTeacherCharacterGender("female");
    BucketGameplay::SetAssignedFirstCatagory(NameOf(QuestionCategory::GENERALKNOWLEDGE));
    BucketGameplay::SetSelectedCatagory(NameOf(QuestionCategory::GENERALKNOWLEDGE));
    BucketGameplay::SetMiniGameOrder(std::vector{CHEATING, MARKING_TEXT, ASK_THE_CLASS});
    BucketGameCore::SetProgressManagerLevelIndex(9);
}

glm::vec3 LineOfSight()
{
    // The camera looks along its own z axis, here turned into the world's directions.
    return Camera::Main()->Owner()->WorldRotation() * glm::vec3(0, 0, 1);
}

} // namespace

TEST(Cheating, LetsTheFirstTouchTurnTheViewNoFurtherThanTheFinger)
{
    const TempFolder data;
    WholeGame game(data, &GiveTest);
    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    game.Pass(5);

    const glm::vec3 before = LineOfSight();
    const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
    Input::Report({0, TouchPhase::Began, middle});
    // Time passes between touch and move, so that they aren't reported in the same frame.
    game.Pass(0.1);
    Input::Report({0, TouchPhase::Moved, middle + glm::vec2(3, 0)});
    game.Pass(0.5);
    // Both directions have length 1, so their dot product is the cosine of the angle between them;
    // above 0.99 means less than about 8 degrees. The check after it makes sure that the view
    // turned at all.
    EXPECT_GT(glm::dot(LineOfSight(), before), 0.99f);
    EXPECT_NE(LineOfSight(), before);
}
