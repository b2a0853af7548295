/*
 * Turns the events of an exam into what the screen shows. The handlers are subscribed once, on
 * creation, and from then on the ring comes, fills and goes as the events are raised.
 */
#include "minigames/cheating/CheatingUIGroup.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "minigames/cheating/CheatingEvents.h"
#include "toolkit/Tovalo.h"

void CheatingUIGroup::OnCreated()
{
    GameplayEvents::ShowCheatingUI += {this, &CheatingUIGroup::Show};
    GameplayEvents::UpdateCheatingFocus += {this, &CheatingUIGroup::ShowFocus};
    GameplayEvents::CheaterFound += {this, &CheatingUIGroup::TellCheater};
    GameplayEvents::HideCheatingUI += {this, &CheatingUIGroup::Hide};
    GameplayEvents::HideCheatingFTUE += {this, &CheatingUIGroup::HideHint};
}

void CheatingUIGroup::Show(bool showFTUE)
{
    m_reticlePanel->SetActive(true);
    m_uiAnimator->PlayAnimation("CheatingUIfade");
    // Either the tutorial or the line of text tells what to do, not both.
    if (showFTUE) {
        m_howTo->Show();
        m_tutorialPanel->Show();
    } else {
        m_descriptiveTextWidget->SetValue("CheatingMinigame.Look");
    }
}

void CheatingUIGroup::TellCheater()
{
    m_howTo->Hide();
    // With no phrases there is nothing to pick from: the label keeps its text, and the sound and
    // the animation still come.
    if (!m_catchCheaterPhrases.empty())
        m_getOutText->SetText(Tovalo::GetLocalisedText(Random::Of(m_catchCheaterPhrases)));
    Riredara::Audio->PlayOneShotSFX(Sounds().cheatingCaught, 1, AudioAccess::CHANNEL_PROJECT_1);
    m_feedbackAnimator->PlayAnimation("Cheating_Feedback");
}

void CheatingUIGroup::Hide()
{
    m_descriptiveTextWidget->HideText();
    Presence::Of(*m_reticlePanel).Hide();
}
