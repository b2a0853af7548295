/*
 * Answers each DecisionReaction with one of two objects and the sound that belongs to it.
 */
#include "minigames/hud/DecisionFeedback.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/vocabulary/GameplayEvents.h"

void DecisionFeedback::OnCreated()
{
    GameplayEvents::DecisionReaction += {this, &DecisionFeedback::Reaction};
}

// Off first, so that two alike in a row are seen as two.
void DecisionFeedback::Reaction(bool correct)
{
    // Either object may be left unset in the scene; the sound is played all the same.
    for (const auto& feedback : {m_correctFeedback, m_incorrectFeedback})
        if (feedback)
            feedback->SetActive(false);
    if (const auto& feedback = correct ? m_correctFeedback : m_incorrectFeedback)
        feedback->SetActive(true);
    Riredara::Audio->PlayOneShotSFX(correct ? Sounds().positiveReaction : Sounds().negativeReaction, 1,
                                    AudioAccess::CHANNEL_PROJECT_1);
}
