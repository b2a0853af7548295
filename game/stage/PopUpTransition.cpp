/*
 * Runs the curtain as a chain: the end of the intro calls Open, which runs the first callback and
 * starts the fade, and its end calls Go, which runs the second and destroys the popup.
 * RestartedGame only empties the callbacks.
 */
#include "game/stage/PopUpTransition.h"

#include "game/stage/CameraManager.h"
#include "game/vocabulary/GameplayEvents.h"

void PopUpTransition::OnCreated()
{
    GameplayEvents::RestartedGame += {this, &PopUpTransition::ForgetCallbacks};
}

void PopUpTransition::OnDestroyed()
{
    // The event outlives this popup and would otherwise call into a destroyed object.
    GameplayEvents::RestartedGame -= {this, &PopUpTransition::ForgetCallbacks};
    PopUpBase::OnDestroyed();
}

void PopUpTransition::Show(Callback<> fadeToBlack, Callback<> finishedFade)
{
    if (auto* const curtain = ShowPopup<PopUpTransition>(Prefab, {}, false)) {
        curtain->Config(std::move(fadeToBlack), std::move(finishedFade));
        return;
    }
    fadeToBlack();
    finishedFade();
}

void PopUpTransition::Config(Callback<> fadeToBlack, Callback<> finishedFade)
{
    m_fadeToBlack = std::move(fadeToBlack);
    m_finishedFade = std::move(finishedFade);
    m_anims->PlayAnimation("TransitionScreen-Intro", {this, &PopUpTransition::Open});
}

void PopUpTransition::Open()
{
    m_fadeToBlack();
    // Comes after the callback, which may have chosen another camera.
    if (CameraManager::Exist())
        CameraManager::Instance()->Cut();
    m_anims->PlayAnimation("TransitionScreen-FadeIn", {this, &PopUpTransition::Go});
}

void PopUpTransition::Go()
{
    m_finishedFade();
    Owner()->DestroyNow();
}
