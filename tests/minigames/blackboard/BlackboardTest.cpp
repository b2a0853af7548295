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

    const TempFolder m_data;
    WholeGame m_game;
};

} // namespace

TEST_F(Blackboard, IsWipedWhereTheFingerHoldsTheEraser)
{
    const glm::vec2 middle = Eraser();
    const glm::vec2 beside = glm::vec2(0.05f, 0.03f) * Width();
    Move(TouchPhase::Began, middle + beside, 0.1f);
    // Too quick for it, off the board, and back
    Move(TouchPhase::Moved, middle + beside + glm::vec2(-0.4f, 0.2f) * Width(), 0.02f);
    Move(TouchPhase::Moved, middle + beside + glm::vec2(2, 0) * Width(), 0.5f);
    Move(TouchPhase::Moved, middle + beside + glm::vec2(0.3f, 0.1f) * Width(), 1);
    EXPECT_LT(glm::distance(Eraser(), middle + glm::vec2(0.3f, 0.1f) * Width()), 0.01f * Width());
    Move(TouchPhase::Ended, middle, 0.1f);

    // From elsewhere it goes as far, from where it lies.
    const glm::vec2 place = Eraser();
    Move(TouchPhase::Began, {0.1f * Width(), 0.1f * Width()}, 0.1f);
    Move(TouchPhase::Moved, {0.1f * Width(), 0.3f * Width()}, 1);
    EXPECT_LT(glm::distance(Eraser(), place + glm::vec2(0, 0.2f) * Width()), 0.01f * Width());
}

TEST_F(Blackboard, ShowsItsChalkAgainUnderATransparentBrush)
{
    auto* const drawer = World::Get().FindFirst<GPUDrawer>();
    const auto wiped = [&] {
        const Picture& mask = drawer->Get<PaintLayer>()->Pixels();
        int count = 0;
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
        m_game.Pass(row < 0.7f ? 0.1 : 0);
    }
    m_game.Pass(0.1);
    EXPECT_TRUE(isClean);
    GameplayEvents::ShowMicroGameCompleteUI -= hear;
    Input::Report({0, TouchPhase::Ended, {}});
}
