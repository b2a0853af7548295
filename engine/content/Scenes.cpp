#include "engine/content/Scenes.h"

#include "engine/content/Template.h"
#include "engine/scene/World.h"

#include <utility>

namespace {

std::string s_current;
Keep<Scenes::Loading> s_next;

} // namespace

Keep<const Scenes::Loading> Scenes::Load(std::string name)
{
    if (s_next)
        s_next->failed = s_next->isDone = true; // another one came first
    s_next = new Loading;
    s_next->name = std::move(name);
    return s_next;
}

const std::string& Scenes::Current()
{
    return s_current;
}

SceneObject* Scenes::Add(std::string_view name)
{
    const Template* const scene = Template::Load("Scenes/" + std::string(name));
    return scene ? scene->Instantiate() : nullptr;
}

void Scenes::Step()
{
    const Keep<Loading> loading = std::exchange(s_next, nullptr);
    if (!loading)
        return;
    if (Template::Load("Scenes/" + loading->name)) {
        World::Get().DestroyScene();
        s_current = loading->name;
        Add(loading->name);
    } else {
        loading->failed = true; // the player stays where he is
    }
    loading->isDone = true;
}
