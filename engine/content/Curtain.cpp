#include "engine/content/Curtain.h"

#include "engine/animation/Animator.h"
#include "engine/content/Scenes.h"
#include "engine/input/Input.h"

#include <utility>

// Runs the change as one routine on an object that outlives the load: it closes, waits for Scenes,
// opens and destroys itself. OnDestroyed gives the input back, so that doesn't hang on the routine
// reaching its end.
void Curtain::Change(const Template& look, std::string scene)
{
    if (s_drawn)
        return;
    SceneObject* const shown = look.Instantiate();
    shown->SurviveSceneLoads();
    s_drawn = shown->Add<Curtain>();
    s_drawn->StartRoutine(s_drawn->Play(std::move(scene)));
}

Routine Curtain::Play(std::string scene)
{
    Input::SetDeaf(true);
    co_await Played("Close");
    const auto loading = Scenes::Load(std::move(scene));
    // A load that failed is done as well, so the curtain opens again.
    co_await Until([&loading] { return loading->isDone; });
    co_await EndOfFrame(); // now everything has been drawn once
    co_await Played("Open");
    Owner()->Destroy();
}

Wait Curtain::Played(const char* state) const
{
    auto* const animator = Get<Animator>();
    return Finished(animator ? animator->Play(state) : PlayedState()); // rather without a sight than never
}

void Curtain::OnDestroyed()
{
    Input::SetDeaf(false);
}
