/*
 * Measures whole frames of three game screens at quality levels 0 to 3. Each benchmark builds a
 * WholeGame over a temporary folder, brings it to the wanted screen, and leaves the rest to Draw.
 * That one opens the window, sets the level from the benchmark's argument, and then repeats the
 * same frame: a turn of the game, the room, the interface. The game lives outside Draw, so
 * whatever state it was brought to is the state in which measuring begins.
 */
#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/punishment/PunishmentEvents.h"
#include "savedata/SdkBuckets.h"
#include "tests/minigames/DayWith.h"
#include "tests/WholeGame.h"

#include <benchmark/benchmark.h>

#include <cmath>

// A frame of some screens on this machine, logic included, with each level of quality.
namespace {

void BeAtHome(SaveDataManager&)
{
    BucketCore::SetTermsOfUseAccepted(true);
    BucketGameplay::SetSelectedTeacherCharacterGender("female");
    BucketGameplay::SetAssignedFirstCatagory("FOOD"); // the next lesson is to be chosen
}

void BeBeforeTheSlime(SaveDataManager& saveData)
{
    BeAtHome(saveData);
    BucketGameplay::SetSelectedCatagory("FOOD");
    BucketGameplay::SetMiniGameOrder(std::vector{MiniGameTypes::PUNISHING});
    BucketGameplay::SetNumberOfPunishmentsPlayed(3);
    BucketGameCore::SetProgressManagerLevelIndex(9);
}

// The game must have reached its screen before this is called. The window comes first in here
// because the renderer, the painter and glFinish need its graphics context.
void Draw(benchmark::State& state, WholeGame& game)
{
    const Window window("bench", true);
    QualitySettingsManager::Instance()->OverrideQualitySettings(static_cast<int>(state.range(0)));
    RoomRenderer room;
    FlatPainter painter;
    const auto draw = [&] {
        game.Turn();
        room.Draw(*Camera::Main(), painter);
        room.Show();
        RenderTarget::BeginScreen(Display::Get().size);
        Canvas::PaintScreen(painter);
        painter.Draw(Display::Get().size);
        // Drawing commands may still be under way when the calls return. Waiting for them here
        // puts their cost into the frame that caused it.
        glFinish();
    };
    // One frame ahead of the loop keeps what happens only on first use out of the figures.
    draw();
    for (auto _ : state)
        draw();
    state.counters["triangles"] = static_cast<double>(room.TriangleCount());
}

void DrawHome(benchmark::State& state)
{
    const TempFolder data;
    WholeGame game(data, &BeAtHome);
    Draw(state, game);
}
BENCHMARK(DrawHome)->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime();

// The worst that the end of a day can bring: the bucket has been poured over the whole row, and pours on.
void DrawSlime(benchmark::State& state)
{
    const TempFolder data;
    WholeGame game(data, &BeBeforeTheSlime);
    const auto pass = [&game](int frames) {
        for (; frames > 0; --frames)
            game.Turn();
    };
    // A second's worth of turns, at 60 a second, on either side of the event lets the screen
    // settle before the finger comes down.
    pass(60);
    GameplayEvents::BeginPunishment.Raise();
    pass(60);
    const auto point = [](float share) { return glm::vec2(Display::Get().size) * glm::vec2(share, 0.5f); };
    Input::Report({0, TouchPhase::Began, point(0.5f)});
    for (int frame = 0; frame < 480; ++frame) {
        // The sine runs up to 479 / 40, about 12 radians, which is nearly two full swings. The
        // finger goes between 0.08 and 0.92 of the width, at half the height. No end of the touch
        // is reported, so it is still down while Draw measures.
        Input::Report({0, TouchPhase::Moved, point(0.5f + 0.42f * std::sin(static_cast<float>(frame) / 40))});
        pass(1);
    }
    Draw(state, game);
}
// The scene changes with every turn, so a fixed count makes each level measure the same stretch of
// it. Otherwise a faster level would run for more turns and see a later state.
BENCHMARK(DrawSlime)->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(60);

// The screen of the scanner shows a second picture of the room.
void DrawXRay(benchmark::State& state)
{
    const TempFolder data;
    WholeGame game(data, &GiveDayWith<MiniGameTypes::BODY_SCAN>);
    GameScreenManager::ReplaceScreen(GameScreenManager::GAME_SCREEN);
    GameplayEvents::GameStarted.Raise();
    game.Pass(4);
    Draw(state, game);
}
BENCHMARK(DrawXRay)->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
