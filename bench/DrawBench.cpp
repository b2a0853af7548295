#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/records/GameBuckets.h"
#include "savedata/SdkBuckets.h"
#include "tests/WholeGame.h"

#include <benchmark/benchmark.h>

// A frame of the home screen on this machine, logic included, with each level of quality.
namespace {

void BeAtHome(SaveDataManager&)
{
    BucketCore::SetTermsOfUseAccepted(true);
    BucketGameplay::SetSelectedTeacherCharacterGender("female");
    BucketGameplay::SetAssignedFirstCatagory("FOOD"); // the next lesson is to be chosen
}

void DrawHome(benchmark::State& state)
{
    const TempFolder data;
    WholeGame game(data, &BeAtHome);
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
        glFinish();
    };
    draw();
    for (auto _ : state)
        draw();
    state.counters["triangles"] = static_cast<double>(room.TriangleCount());
}
BENCHMARK(DrawHome)->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
