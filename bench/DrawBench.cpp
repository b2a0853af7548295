#include "engine/content/Scenes.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "screens/AllComponents.h"
#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

// A frame of each scene as it is played on this machine, logic and interface included.
namespace {

void DrawScene(benchmark::State& state, const char* scene)
{
    ListAllComponents();
    const TempFolder data;
    Engine engine({.title = "bench", .mode = Engine::Mode::Simulated, .dataFolder = data / ""});
    Scenes::Load(scene);
    for (int i = 0; i < 60; ++i)
        engine.Turn();
    const Window window("bench", true);
    RoomRenderer room(RenderQuality::ForPlay());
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
BENCHMARK_CAPTURE(DrawScene, Home, "Start")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(DrawScene, Classroom, "Classroom")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
