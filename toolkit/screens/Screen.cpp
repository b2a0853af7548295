/*
 * Runs the coming and going of one screen. Load and Unload each choose a transition by the other
 * screen, log an event, store the callback and start an animation, or go straight to its end if
 * there is none to play. Both write the same current transition, so the steps that follow read the
 * one chosen last. The unloading flag keeps a delayed intro from starting on a screen that has
 * been left.
 */
#include "toolkit/screens/Screen.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Guid.h"
#include "engine/ui/CanvasGroup.h"
#include "toolkit/screens/ScreenManager.h"
#include "toolkit/Tovalo.h"

#include <boost/algorithm/string/erase.hpp>

#include <utility>

// "HomeScreen(Clone)" becomes "HomeScreen", the template's own name, which is what ScreenManager
// compares.
std::string Screen::GetScreenName() const
{
    return boost::erase_all_copy(Owner()->Name(), "(Clone)");
}

const ScreenTransitionData& Screen::GetTransition(const Screen* screen) const
{
    // Static, because a reference to it is returned. It has neither intro nor outro.
    static const ScreenTransitionData None;
    const auto* const transitions = Get<ScreenTransitions>();
    return transitions ? transitions->GetTransitionTo(screen) : None;
}

void Screen::OnEnabled()
{
    // The entered and exited events carry this id, so it must be set before Load logs the first of
    // them.
    m_screenId = NewGuid();
}

void Screen::SetUnloading(bool unloading)
{
    m_isUnloading = unloading;
    // Adds the group if it is missing. Load passes here first, which is why the intro's steps use
    // the group without a check.
    auto* const group = Get<CanvasGroup>();
    (group ? group : Owner()->Add<CanvasGroup>())->SetInteractable(!unloading);
}

void Screen::Load(Screen* prevScreen, Callback<Screen*> onLoad)
{
    SetUnloading(false);
    m_currentTransitionAnims = GetTransition(prevScreen);
    Riredara::Analytics->LogEvent(ScreenEnteredEvent(GetScreenName(), m_screenId));
    // Stored before the branches below, as IntroDone may call it within this very call.
    m_onIntroDone = std::move(onLoad);
    if (!m_animator || !m_currentTransitionAnims.hasIntro)
        IntroDone();
    else if (m_currentTransitionAnims.waitBeforeIntroTime > 0)
        AwaitIntro();
    else
        PlayIntro();
}

// Unseen, or one that is uncovered would stand there, vanish, and come; and nobody presses what he can't see.
void Screen::AwaitIntro()
{
    Get<CanvasGroup>()->SetAlpha(0);
    Get<CanvasGroup>()->SetInteractable(false);
    Tovalo::Invoke({this, &Screen::PlayIntro}, m_currentTransitionAnims.waitBeforeIntroTime);
}

void Screen::PlayIntro()
{
    // With a wait of 0.5 seconds, Unload may come after 0.2; going on would play the intro over
    // the outro and let the buttons be pressed again.
    if (m_isUnloading || !IsActive())
        return; // it was left, or covered, before it began
    Get<CanvasGroup>()->SetAlpha(1);
    Get<CanvasGroup>()->SetInteractable(true);
    // If the animation can't be played, the end is reported from here, so the callback still
    // comes.
    if (!m_animator || !m_animator->Play(m_currentTransitionAnims.introAnimation, {this, &Screen::IntroDone}))
        IntroDone();
}

void Screen::Unload(Screen* nextScreen, Callback<Screen*> onUnload)
{
    SetUnloading(true);
    m_onOutroDone = std::move(onUnload);
    m_currentTransitionAnims = GetTransition(nextScreen);
    Riredara::Analytics->LogEvent(ScreenExitedEvent(GetScreenName(), m_screenId));
    // Play stands last, so that nothing starts unless the other conditions hold.
    const bool isPlaying = m_currentTransitionAnims.hasOutro && m_animator
        && IsActive() // a covered one is not to be seen
        && m_animator->Play(m_currentTransitionAnims.outroAnimation, {this, &Screen::OutroDone});
    if (!isPlaying)
        OutroDone();
}

void Screen::OutroDone()
{
    // With 1.5 the screen lives on for 1.5 seconds after its outro, and only then does the
    // callback come.
    if (m_currentTransitionAnims.stayAliveAfterOutroTime > 0)
        Tovalo::Invoke({this, &Screen::FireCallback}, m_currentTransitionAnims.stayAliveAfterOutroTime);
    else
        FireCallback();
}

void Screen::OnBackPressed()
{
    ScreenManager::Instance()->PopScreen();
}

void Screen::OnBlackClicked()
{
    ScreenManager::Instance()->PopScreen();
}
