#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "game/quality/QualitySettingsManager.h"
#include "screens/AllComponents.h"
#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

// A frame of each scene on this machine, logic and interface included, with each level of quality.
namespace {

void DrawScene(benchmark::State& state, const char* scene)
{
    ListAllComponents();
    const TempFolder data;
    Engine engine({.title = "bench", .mode = Engine::Mode::Simulated, .dataFolder = data / ""});
    Scenes::Load(scene);
    Template::Load("Prefabs/Core/Quality")->Instantiate();
    for (int i = 0; i < 60; ++i)
        engine.Turn();
    const Window window("bench", true);
    QualitySettingsManager::Instance()->OverrideQualitySettings(static_cast<int>(state.range(0)));
    RoomRenderer room;
    FlatPainter painter;
    const auto draw = [&] {
        engine.Turn();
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
BENCHMARK_CAPTURE(DrawScene, Home, "Game")->DenseRange(0, 3)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
