/*
 * Wipes the blackboard with a finger and with direct strokes on the mask. The fixture starts the
 * class and lets four seconds pass, so that each test begins with the board in play. The tests
 * then watch where the eraser is on the screen, how much of the mask is wiped and when the class
 * reports that it is complete.
 */
#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/blackboard/CleanBlackboardMiniGameController.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gtest/gtest.h>

namespace {

class Blackboard : public testing::Test {
protected:
    Blackboard()
        : m_game(m_data, &GiveDayWith<MiniGameTypes::CLEAN_BLACKBOARD>)
    {
        GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
        GameplayEvents::GameStarted.Raise();
        m_game.Pass(4);
    }

    static glm::vec2 Eraser()
    {
        const SceneObject* const eraser = World::Get().FindFirst<CleanBlackboardMiniGameController>()->Eraser();
        return Camera::Main()->WorldToScreen(eraser->WorldPosition());
    }
    static float Width() { return static_cast<float>(Display::Get().size.x); }
    void Move(TouchPhase phase, const glm::vec2& point, float seconds)
    {
        Input::Report({0, phase, point});
        m_game.Pass(seconds);
    }

    // Declared before the game, so the folder is there first and goes last.
    const TempFolder m_data;
    WholeGame m_game;
};

} // namespace

TEST_F(Blackboard, MovesItsEraserWithAFingerAnywhere)
{
    const glm::vec2 middle = Eraser(), finger = glm::vec2(0.1f, 0.2f) * Width(), step = glm::vec2(0.01f, 0) * Width();
    Move(TouchPhase::Began, finger, 0.1f);
    // Putting the finger down away from the eraser must not make it jump there.
    EXPECT_LT(glm::distance(Eraser(), middle), 1);
    Move(TouchPhase::Moved, finger + step, 1);
    // The eraser goes more than twice as far as the finger.
    EXPECT_GT(Eraser().x, middle.x + 2 * step.x);

    // It turns back with the finger, however far that has gone on beside the board.
    for (int i = 2; i <= 40; ++i)
        Move(TouchPhase::Moved, finger + static_cast<float>(i) * step, 0.02f);
    const float edge = Eraser().x;
    Move(TouchPhase::Moved, finger + 39.0f * step, 1);
    EXPECT_LT(Eraser().x, edge - 2 * step.x);
    Move(TouchPhase::Ended, finger, 0.1f);
}

TEST_F(Blackboard, ShowsItsChalkAgainUnderATransparentBrush)
{
    auto* const drawer = World::Get().FindFirst<GPUDrawer>();
    const auto wiped = [&] {
        const Picture& mask = drawer->Get<PaintLayer>()->Pixels();
        int count = 0;
        // Four bytes make a pixel, and the one at index 3 of each is its opacity.
        for (std::size_t opacity = 3; opacity < mask.pixels.size(); opacity += 4)
            count += mask.pixels[opacity] > 0;
        return count;
    };
    Move(TouchPhase::Began, Eraser(), 0.2f);
    const int before = wiped();
    drawer->SetColour({}, true);
    m_game.Pass(0.1);
    EXPECT_LT(wiped(), before / 2);
    Move(TouchPhase::Ended, Eraser(), 0.1f);
}

TEST_F(Blackboard, IsCleanOnceNoChalkIsLeft)
{
    bool isClean = false;
    const Callback<> hear = [&] { isClean = true; };
    GameplayEvents::ShowMicroGameCompleteUI += hear;
    Input::Report({0, TouchPhase::Began, Eraser()});
    m_game.Pass(0.5);
    EXPECT_FALSE(isClean);
    auto* const mask = World::Get().FindFirst<GPUDrawer>()->Get<PaintLayer>();
    for (float row = 0.1f; row < 0.91f; row += 0.05f) { // drawings keep off the edge
        EXPECT_FALSE(isClean);
        mask->Stroke({0.1f, row}, {0.9f, row}, 0.04f, Colour(0x235F50));
        // From about row 0.7 on no time passes between the strokes, so the last rows are judged
        // together in the 0.1 seconds after the loop.
        m_game.Pass(row < 0.7f ? 0.1 : 0);
    }
    m_game.Pass(0.1);
    EXPECT_TRUE(isClean);
    // The callback refers to a local variable, so it must be taken off before the test ends.
    GameplayEvents::ShowMicroGameCompleteUI -= hear;
    Input::Report({0, TouchPhase::Ended, {}});
}
