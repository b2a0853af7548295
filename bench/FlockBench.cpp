#include "engine/content/Template.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"

#include <benchmark/benchmark.h>

namespace {

// A frame of the kit's flock of 50, without drawing.
void FlockFrame(benchmark::State& state)
{
    ListAllComponents();
    Time::Reset(true);
    const World world;
    Template::Load("Prefabs/Kit/Flock")->Instantiate();
    for (auto _ : state)
        Engine::RunFrame(1 / 60.0);
}
BENCHMARK(FlockFrame)->Unit(benchmark::kMillisecond);

} // namespace
