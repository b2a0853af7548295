#include "screens/HudFeedback.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/animation/Tween.h"
#include "game/vocabulary/GameplayEvents.h"
#include "toolkit/Tovalo.h"

// The colour comes a moment later than the words: who reads is quicker than who waits for it.
void StudentInfoPanel::Setup(const std::string& text, bool letGo)
{
    constexpr float TimeToRead = 2.2f, TimeToColour = 0.3f;
    Tween::KillAllOf(m_background.Get());
    m_background->SetTint(m_unknownBackgroundColour);
    Tween::Tint(m_background.Get(), letGo ? m_letGoBackgroundColour : m_sprayBackgroundColour, TimeToColour)
        .After(TimeToRead);
    m_infoText->SetText(Tovalo::GetLocalisedText(text));
}

void DecisionFeedback::OnCreated()
{
    GameplayEvents::DecisionReaction += {this, &DecisionFeedback::Reaction};
}

// Off first, so that two alike in a row are seen as two.
void DecisionFeedback::Reaction(bool correct)
{
    for (const auto& feedback : {m_correctFeedback, m_incorrectFeedback})
        if (feedback)
            feedback->SetActive(false);
    if (const auto& feedback = correct ? m_correctFeedback : m_incorrectFeedback)
        feedback->SetActive(true);
    Riredara::Audio->PlayOneShotSFX(correct ? Sounds().positiveReaction : Sounds().negativeReaction, 1,
                                    AudioAccess::CHANNEL_PROJECT_1);
}
