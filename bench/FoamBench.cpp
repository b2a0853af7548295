#include "engine/content/Template.h"
#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "kit/AllComponents.h"
#include "tests/TempFolder.h"

#include <benchmark/benchmark.h>

// A full classroom, drawn as on a device without a graphics card, with so many blobs of foam all over it. 22 seconds of
// the extinguisher are 1,300.
namespace {

void DrawFoam(benchmark::State& state)
{
    ListAllComponents();
    const TempFolder data;
    Engine engine({.title = "bench", .mode = Engine::Mode::Simulated, .dataFolder = data / ""});
    Template::Load("Prefabs/Rooms/Classroom")->Instantiate();
    engine.Turn();
    const Template& foam = *Template::Load("Prefabs/Effects/Foam");
    for (int i = 0; i < state.range(0);) {
        const glm::vec2 aim(Random::Between(0.1f, 0.9f), Random::Between(0.15f, 0.75f));
        if (const auto hit = Physics::Cast(Camera::Main()->ViewportToRay(aim))) {
            SceneObject* const blob = foam.Instantiate();
            blob->SetPosition(hit->point);
            blob->SetParent(hit->collider->Owner(), true);
            ++i;
        }
    }
    const Window window("bench", true);
    RenderQuality::Chosen().reset(); // the game's, if another benchmark has played it
    RoomRenderer room;
    FlatPainter painter;
    const auto draw = [&] {
        engine.Turn();
        room.Draw(*Camera::Main(), painter);
        room.Show();
        glFinish();
    };
    draw();
    for (auto _ : state)
        draw();
}
BENCHMARK(DrawFoam)->Arg(0)->Arg(300)->Arg(1300)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

} // namespace
