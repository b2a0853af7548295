/*
 * Shows a template's instance over the game and remembers it in s_open, which IsOpen tests. Close
 * silences the buttons first, then plays the outro in a routine that destroys the screen and calls
 * back.
 */
#include "platform/PhoneScreen.h"

#include "engine/animation/Animator.h"
#include "engine/content/Template.h"
#include "engine/ui/Button.h"

namespace {

Ref<SceneObject> s_open;

} // namespace

SceneObject* PhoneScreen::Open(const std::string& path)
{
    const Template* const look = Template::Load(path);
    s_open = look ? look->Instantiate() : nullptr;
    return s_open.Get();
}

bool PhoneScreen::IsOpen()
{
    return s_open != nullptr;
}

void PhoneScreen::Close(SceneObject& screen, Callback<> gone)
{
    screen.ForEachInChildren<Button>(true, [](Button& button) { button.SetInteractable(false); });
    auto* const animator = screen.GetInChildren<Animator>();
    // Screen, animator and callback go in as parameters, which the coroutine's frame keeps;
    // captures would be gone with the lambda at the first wait.
    animator->StartRoutine([](SceneObject& leaving, Animator& look, Callback<> after) -> Routine {
        co_await Finished(look.Play("Outro"));
        leaving.Destroy();
        after();
    }(screen, *animator, std::move(gone)));
}
