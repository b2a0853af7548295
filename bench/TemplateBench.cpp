/*
 * Measures two sides of templates: making objects from one that has been read, and reading all
 * that the game has. The first uses a figure written as text by Figure, with Joint as its only
 * component type, so that it does not depend on the game's content. Component types are listed
 * before any text is read, because the text refers to them by name. Destroying an instance happens
 * while the clock is stopped.
 */
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"

#include <benchmark/benchmark.h>

namespace {

// Has one field of each kind that a template has to fill: a text, numbers, a reference to another
// component and an event with a listener.
class Joint : public Component {
public:
    void OnFrame() override { m_angle += m_speed; }
    void Turn() { m_speed = -m_speed; }

private:
    std::string m_label;
    float m_speed = 1, m_angle = 0;
    Ref<Joint> m_next;
    Event<> m_onTurned;

    // Makes the members known by name. Turn is listed because the text connects it to m_onTurned,
    // and the private fields because the text sets them.
    BOOST_DESCRIBE_CLASS(Joint, (Component), (Turn), (), (m_label, m_speed, m_angle, m_next, m_onTurned))
};

// 40 objects in ten chains of four, with 20 components that know each other.
std::string Figure()
{
    std::string text = R"({ "name": "Figure", "children": [)";
    // Each chain has Upper, Lower and Hand, and all but the first a Finger too: 3 + 9 * 4 = 39,
    // and the figure itself makes 40. Upper and Hand carry a Joint each, hence 20 components.
    for (int chain = 0; chain < 10; ++chain)
        text += std::string(chain ? "," : "") + R"(
            { "name": "Upper", "position": [0, 1, 0], "components": [
                { "type": "Joint", "m_label": "a joint with a long label", "m_speed": 2, "m_next": "Lower/Hand", "m_onTurned": "Lower/Hand:Turn" } ],
              "children": [ { "name": "Lower", "rotation": [0, 90, 0], "children": [
                { "name": "Hand", "scale": 2, "components": [ { "type": "Joint", "m_angle": 30, "m_next": "../.." } ])"
            + (chain ? R"(, "children": [ { "name": "Finger" } ])" : "") + " } ] } ] }";
    return text + "] }";
}

// An instance of a template of 40 objects with 20 components; its destruction is not counted.
void MakeInstance(benchmark::State& state)
{
    World world;
    ListComponents<Joint>();
    const Keep<const Template> figure = Template::FromText(Figure());
    // A misspelt name would make the instance cheaper and the figure meaningless, so any mistake
    // stops the benchmark instead.
    if (!figure->Mistakes().empty())
        state.SkipWithError(figure->Mistakes().front().c_str());
    for (auto _ : state) {
        SceneObject* const made = figure->Instantiate();
        state.PauseTiming();
        // The world is taken through the end of a frame after this, so that destroyed instances do
        // not pile up from one iteration to the next.
        made->Destroy();
        world.RunStarted();
        world.RunEndOfFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(MakeInstance)->Unit(benchmark::kMicrosecond);

// All of the game's templates, as if each were needed at once.
void ReadAllTemplates(benchmark::State& state)
{
    ListAllComponents();
    std::size_t count = 0;
    for (auto _ : state) {
        // Starts again with each iteration, so that the counter tells the number of templates and
        // not that number times the iterations.
        count = 0;
        for (const char* folder : {"Prefabs", "Scenes"})
            for (const std::string& path : Resources::All(folder)) {
                // Reading the file is part of the time. One that cannot be read is taken as an
                // empty object and still counted.
                Template::FromText(Resources::Read(path).value_or("{}"), path);
                ++count;
            }
    }
    state.counters["templates"] = static_cast<double>(count);
}
BENCHMARK(ReadAllTemplates)->Unit(benchmark::kMicrosecond);

} // namespace
