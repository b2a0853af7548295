/*
 * Watches over a class in which children cheat and the player finds them by looking at them. Some
 * tests turn the view with a finger, while the last one turns the camera itself and so depends
 * only on how long each cheater is in sight. What the game thinks is heard through its events for
 * suspicion and for a cheater found.
 */
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/script/ScriptCommands.h"
#include "engine/window/Display.h"
#include "game/people/Student.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/cheating/CheatingEvents.h"
#include "minigames/common/ClassController.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

#include <cmath>
#include <set>

namespace {

class Cheating : public testing::Test {
protected:
    // Not part of the constructor, so that a test can still change the save before the class
    // starts.
    void Begin(double secondsToPass = 0)
    {
        GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
        GameplayEvents::GameStarted.Raise();
        game.Pass(secondsToPass);
    }
    static glm::vec3 LineOfSight() { return Camera::Main()->Owner()->WorldRotation() * glm::vec3(0, 0, 1); }

    const TempFolder data;
    WholeGame game{data, &GiveDayWith<MiniGameTypes::CHEATING>};
};

} // namespace

TEST_F(Cheating, LetsTheFirstTouchTurnTheViewNoFurtherThanTheFinger)
{
    Begin(5);
    const glm::vec3 before = LineOfSight();
    const glm::vec2 middle = glm::vec2(Display::Get().size) / 2.0f;
    Input::Report({0, TouchPhase::Began, middle});
    game.Pass(0.1);
    Input::Report({0, TouchPhase::Moved, middle + glm::vec2(3, 0)});
    game.Pass(0.5);
    // Both are directions of length 1, so their product is the cosine of the angle between them:
    // above 0.99 means less than about 8 degrees for a move of 3 pixels.
    EXPECT_GT(glm::dot(LineOfSight(), before), 0.99f);
    EXPECT_NE(LineOfSight(), before);
}

TEST_F(Cheating, TellsHowOneLooksAroundUntilTheFirstPress)
{
    Begin(5);
    EXPECT_FALSE(BucketFTUE::SeenCheatingFtue());
    Input::Report({0, TouchPhase::Began, glm::vec2(Display::Get().size) / 2.0f});
    game.Pass(0.1);
    EXPECT_TRUE(BucketFTUE::SeenCheatingFtue());
}

TEST_F(Cheating, MakesNobodySuspiciousWhoIsOnlyLookedAt)
{
    float before = 0;
    bool isSlandered = false;
    const Callback<float> hear = [&](float suspicion) {
        bool isAnyCheating = false;
        ForEachActive<Student>([&](const Student& student) { isAnyCheating |= student.IsCheating(); });
        // Suspicion may stay or fall at any time, but a rise over the last value needs someone who
        // is cheating at that moment.
        isSlandered |= suspicion > before && !isAnyCheating;
        before = suspicion;
    };
    GameplayEvents::UpdateCheatingFocus += hear;
    BucketGameplay::SetSeenStudentCheating(true); // the very first one never stops by itself
    Begin(2);
    const glm::vec2 size(Display::Get().size); // the finger leads the view over all of them
    Input::Report({0, TouchPhase::Began, size / 2.0f});
    for (float second = 0; second < 20; second += 0.1f) {
        // Two sines of different speed sweep the finger over the screen, between 10 and 90 percent
        // of its width and height.
        const glm::vec2 way(std::sin(second), std::sin(0.3f * second));
        Input::Report({0, TouchPhase::Moved, size * (0.5f + 0.4f * way)});
        game.Pass(0.1);
    }
    GameplayEvents::UpdateCheatingFocus -= hear;
    EXPECT_FALSE(isSlandered);
}

TEST_F(Cheating, IsOverWhenThreeWereWatchedForLongEnough)
{
    Begin();
    SceneObject& eye = *CameraManager::Instance()->GetCamera(CameraManager::GameplayCameras::Cheating)->Owner();
    const auto* const supervision = World::Get().FindFirst<ClassController>();
    std::set<const Student*> caught;
    const Student* cheater = nullptr;
    int framesWatched = 0;
    const Callback<> hear = [&] {
        // The event does not say who was found, so this relies on the loop below having noted the
        // cheater. The insertion fails if the same child is found twice.
        EXPECT_TRUE(caught.insert(cheater).second);
        // Reads the count and sets it back to 0, so each child needs more than 100 frames of its
        // own.
        EXPECT_GT(std::exchange(framesWatched, 0), 100);
        EXPECT_FALSE(supervision->HasFinished());
    };
    GameplayEvents::CheaterFound += hear;
    for (int frame = 0; frame < 6000 && !supervision->HasFinished(); ++frame, game.Turn()) {
        const Student* cheating = nullptr;
        ForEachActive<Student>([&](const Student& student) { cheating = student.IsCheating() ? &student : cheating; });
        if (!cheating)
            continue;
        cheater = cheating;
        ++framesWatched;
        EXPECT_EQ(cheater->Owner()->Find("Pointer")->IsActive(), caught.empty()); // only the first one is shown to him
        // Aims at a point 0.75 above the child's position. The height over the level distance
        // gives the pitch, and x over z the turn: a way of (1, 0, 1) gives 0 and 45 degrees.
        const glm::vec3 way = cheater->Owner()->WorldPosition() + glm::vec3(0, 0.75f, 0) - eye.WorldPosition();
        eye.SetWorldRotation(RotationFromEuler(glm::degrees(
            glm::vec3(-std::atan2(way.y, glm::length(glm::vec2(way.x, way.z))), std::atan2(way.x, way.z), 0))));
    }
    GameplayEvents::CheaterFound -= hear;
    EXPECT_EQ(caught.size(), 3u);
    EXPECT_TRUE(supervision->HasFinished());
}
