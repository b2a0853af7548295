/*
 * Load only notes a request, and Step carries it out between frames, so a scene is not destroyed
 * while its own code runs. Only one request waits at a time. Add and Step build scenes the same
 * way, and s_open remembers their top objects for Remove.
 */
#include "engine/content/Scenes.h"

#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <utility>

namespace {

std::string s_current;
Keep<Scenes::Loading> s_next;
std::vector<Ref<SceneObject>> s_open; // their top objects

std::string PathOf(std::string_view name)
{
    return "Scenes/" + std::string(name);
}

} // namespace

Keep<const Scenes::Loading> Scenes::Load(std::string name)
{
    // The older request is marked done as well as failed, or whoever waits for it would wait
    // forever.
    if (s_next)
        s_next->failed = s_next->isDone = true;
    s_next = new Loading;
    s_next->name = std::move(name);
    return s_next;
}

const std::string& Scenes::Current()
{
    return s_current;
}

bool Scenes::Has(std::string_view name)
{
    return Resources::Has(PathOf(name));
}

std::vector<std::string> Scenes::GetAllSceneNamesInBuildIndex()
{
    std::vector<std::string> names = Resources::All("Scenes");
    for (std::string& name : names)
        name.erase(0, PathOf("").size());
    return names;
}

SceneObject* Scenes::Add(std::string_view name)
{
    const Template* const scene = Template::Load(PathOf(name));
    if (!scene)
        return nullptr;
    std::erase(s_open, nullptr);
    SceneObject* const top = scene->Build(nullptr, std::string(name));
    s_open.emplace_back(top);
    top->Wake();
    return top;
}

bool Scenes::Remove(std::string_view name)
{
    const auto found = std::ranges::find_if(s_open, [&](const auto& top) { return top && top->Name() == name; });
    if (found == s_open.end())
        return false;
    (*found)->Destroy();
    s_open.erase(found);
    return true;
}

void Scenes::Step()
{
    // Taken out first, so that a Load called while the new scene wakes is kept for the next Step
    // and doesn't mark this one as failed.
    const Keep<Loading> loading = std::exchange(s_next, nullptr);
    if (!loading)
        return;
    // Tried before anything is destroyed: without a template the old scene stays. Add then gets
    // the same template from the loaded content.
    if (Template::Load(PathOf(loading->name))) {
        World::Get().DestroyScene();
        s_current = loading->name;
        Add(loading->name);
    } else {
        loading->failed = true;
    }
    loading->isDone = true;
}
