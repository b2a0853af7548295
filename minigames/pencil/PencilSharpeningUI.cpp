/*
 * Answers the sharpening events on the screen: one component shows new players a hand, the other
 * gives the verdict in text, sound and animation. The hand is at work only while m_tryShow is set,
 * from ShowPencilFTUE until a pencil is perfect or used up.
 */
#include "minigames/pencil/PencilSharpeningUI.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/pencil/PencilEvents.h"
#include "toolkit/touch/RoomTouch.h"

void PencilSharpeningFTUE::OnCreated()
{
    GameplayEvents::ShowPencilFTUE += {this, &PencilSharpeningFTUE::Show};
    GameplayEvents::PencilSharpened += {this, &PencilSharpeningFTUE::TakeResult};
}

void PencilSharpeningFTUE::OnStarted()
{
    // Show() may have come first, and its intro must not be hidden again.
    if (!m_tryShow)
        m_anim->PlayAnimation("SharpeningFTUE-Hidden");
}

void PencilSharpeningFTUE::Show()
{
    m_tryShow = true;
    m_anim->PlayAnimation("SharpeningFTUE-Intro");
}

void PencilSharpeningFTUE::OnFrame()
{
    if (!m_tryShow)
        return;
    if (RoomTouch::IsHeld()) {
        // The wait is stopped too, or a hand still on its way would appear during the hold.
        StopShowFTUEHand();
        m_hand->SetActive(false);
    } else if (QXInput::GetMouseButtonUp(0)) {
        m_showDelay = StartRoutine(ShowHandLater());
    }
}

Routine PencilSharpeningFTUE::ShowHandLater()
{
    co_await Seconds(1);
    m_hand->SetActive(true);
}

void PencilSharpeningFTUE::TakeResult(PencilTipState state, bool endOfPencil)
{
    // After any other result the hint stays, for the next try.
    if (state != PencilTipState::PERFECT && !endOfPencil)
        return;
    m_tryShow = false;
    // The release that led to this result may have started the wait, and the hand would come back
    // after the end.
    StopShowFTUEHand();
    m_anim->PlayAnimation("SharpeningFTUE-Hidden");
}

void PencilSharpeningFeedback::OnCreated()
{
    GameplayEvents::PencilMiniGameStarted += {this, &PencilSharpeningFeedback::ShowHint};
    GameplayEvents::PencilSharpened += {this, &PencilSharpeningFeedback::TakeResult};
    GameplayEvents::MinigameInteraction += {this, &PencilSharpeningFeedback::Praise};
}

void PencilSharpeningFeedback::ShowHint()
{
    m_descriptiveTextWidget->SetValue("DescriptiveText.Sharpen");
}

void PencilSharpeningFeedback::TakeResult(PencilTipState state, bool endOfPencil)
{
    m_descriptiveTextWidget->HideText();
    Riredara::Audio->PlaySFX(state == PencilTipState::PERFECT ? Sounds().shortPositive : Sounds().shortNegative);
    switch (state) {
    case PencilTipState::BLUNT:
    case PencilTipState::STILL_BLUNT:
        // A used-up pencil arrives as BLUNT, so its text is needed only in this case.
        m_bluntText->SetText(endOfPencil ? "PencilSharpening.UsedUp" : "PencilSharpening.Blunt");
        m_anim->PlayAnimation("Feedback-Blunt");
        break;
    case PencilTipState::MIDDLE:
    case PencilTipState::NEARLY_SHARP: m_anim->PlayAnimation("Feedback-NearlyThere"); break;
    case PencilTipState::PERFECT: m_anim->PlayAnimation("Feedback-Perfect"); break;
    }
}

// With the last pencil: once the class is over a curtain is down, or an ad.
void PencilSharpeningFeedback::Praise(MiniGameTypes type, ChoiceContext, int)
{
    if (type == MiniGameTypes::PENCIL_SHARPENING)
        m_anim->PlayAnimation("Feedback-Finished");
}
