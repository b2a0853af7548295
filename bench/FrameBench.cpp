/*
 * Measures the logic of one crowded frame and reports its median and 99th percentile besides the
 * mean. BusyScene builds figures, interface and listeners once, from clips that ClipOf writes as
 * text. Its Frame then changes some labels, raises the events and lets the engine run a step of a
 * sixtieth of a second. FrameLogic takes the time of each frame itself, since the library's own
 * figure would hide the slow ones.
 */
#include "engine/animation/Animator.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <string>
#include <vector>

// One busy moment of a school day, the same each time: 30 figures of 16 moving parts, each playing two states at half
// weight and stepping a component of its own; 60 elements of the interface in 10 groups, 30 of them texts, of which 5
// change every frame; 10 events a frame. Logic only: nothing is drawn.

namespace {

constexpr int Figures = 30, Parts = 16, Keys = 8;

// Stands for a game's own component: next to no work, so that what counts is the cost of reaching
// it each frame.
class Stepper : public Component {
public:
    void OnFrame() override { m_steps += Time::Delta(); }

private:
    float m_steps = 0;
};

// Place and turn of every part, eight keys each, over two seconds.
std::string ClipOf(float phase)
{
    std::string tracks;
    for (int part = 0; part < Parts; ++part) {
        std::string places, turns;
        for (int key = 0; key < Keys; ++key) {
            // Dividing by Keys - 1 puts the first key at 0 and the last at exactly 2 seconds: 0,
            // 0.29, 0.57 and so on.
            const float time = 2.0f * static_cast<float>(key) / (Keys - 1);
            // The part's number shifts the wave, so that no two parts move alike, and the phase
            // does the same for the two clips.
            const float swing = std::sin(phase + time * 3 + static_cast<float>(part));
            const std::string begin = (key ? ", [" : "[") + std::to_string(time) + ", [";
            places += begin + std::to_string(swing) + ", 0.1, 0]]";
            turns += begin + std::to_string(swing * 40) + ", 10, 0]]";
        }
        // The quote opened here is closed after the property, which gives keys such as
        // "Part3:position".
        const std::string name = "\"Part" + std::to_string(part);
        tracks += (part ? ", " : "") + name + ":position\": [" + places + "], " + name + ":rotation\": [" + turns + "]";
    }
    return R"({ "loop": true, "tracks": { )" + tracks + " } }";
}

class BusyScene {
public:
    BusyScene()
    {
        Time::Reset(true);
        for (int i = 0; i < Figures; ++i) {
            SceneObject* const figure = SceneObject::Create("Figure");
            SceneObject* parent = figure;
            // Parts 0, 4, 8 and 12 hang on the figure itself and the others on the part before
            // them, which makes four chains of four.
            for (int part = 0; part < Parts; ++part) // limbs of four
                parent = SceneObject::Create("Part" + std::to_string(part), part % 4 ? parent : figure);
            figure->Add<Stepper>();
            auto* const animator = figure->Add<Animator>();
            animator->SetClips(m_clips.get());
            animator->Play("Run");
            animator->Play("Wave", 1);
            animator->SetLayerWeight(1, 0.5f);
        }
        SceneObject* const canvas = SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
        for (int group = 0; group < 10; ++group) {
            SceneObject* const parent = SceneObject::Create("Group", canvas);
            parent->Add<Rect>();
            for (int i = 0; i < 6; ++i) {
                SceneObject* const element = SceneObject::Create("Element", parent);
                // Even places get a label and odd ones an image: three labels in each group, 30 in
                // all.
                if (i % 2)
                    element->Add<Image>();
                else
                    m_texts.push_back(element->Add<Label>());
            }
        }
        // The listener carries this object's address, so a scene has to stay where it was built.
        for (int i = 0; i < 10; ++i)
            m_event += {this, &BusyScene::Hear};
    }

    void Frame()
    {
        for (std::size_t i = 0; i < 5; ++i) {
            // Labels 0, 6, 12, 18 and 24 are taken. With three to a group, these are the first
            // ones of every second group. The frame's number makes each text differ from that of
            // the frame before.
            m_texts[i * 6]->SetText(std::to_string(Time::Frame() + static_cast<std::int64_t>(i)));
            // Asks for the size at once, as a caller would who places something beside the text.
            // DoNotOptimize keeps the compiler from dropping a result that nobody uses.
            benchmark::DoNotOptimize(m_texts[i * 6]->Layout().Size());
        }
        for (int i = 0; i < 10; ++i)
            m_event.Raise(i);
        Engine::RunFrame(1 / 60.0);
    }

private:
    void Hear(int number) { m_heard += number; }

    // Declared first, so that the world exists before the constructor's body creates objects and
    // outlives the other members.
    World m_world;
    Keep<const ClipLibrary> m_clips =
        ClipLibrary::FromText("{ \"Run\": " + ClipOf(0) + ", \"Wave\": " + ClipOf(1) + " }", "bench");
    std::vector<Label*> m_texts;
    Event<int> m_event;
    int m_heard = 0;
};

void FrameLogic(benchmark::State& state)
{
    BusyScene scene;
    // Ten frames beforehand, so that the work of the first ones does not count.
    for (int i = 0; i < 10; ++i)
        scene.Frame();
    std::vector<double> times;
    // Room for 1,048,576 times. Up to that many, no push_back has to move the list in the middle
    // of the measurement.
    times.reserve(1 << 20);
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        scene.Frame();
        times.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(times);
    state.counters["median_us"] = times[times.size() / 2];
    // With 1,000 frames this is the entry at 990, so nine are slower. The index stays below the
    // size even for a single frame.
    state.counters["p99_us"] = times[times.size() * 99 / 100];
}
BENCHMARK(FrameLogic)->Unit(benchmark::kMicrosecond);

} // namespace
