/*
 * Plays the finishing animation when a micro game is reported complete.
 */
#include "screens/MicroGameUI.h"

#include "game/GameManager.h"
#include "game/GameplayEvents.h"

void MicroGameUI::OnStarted()
{
    GameplayEvents::ShowMicroGameCompleteUI += {this, &MicroGameUI::Show};
}

void MicroGameUI::OnDestroyed()
{
    // Undoes OnStarted, so that the event does not call a component that is gone.
    GameplayEvents::ShowMicroGameCompleteUI -= {this, &MicroGameUI::Show};
}

void MicroGameUI::Show()
{
    GameManager::Instance()->StopShowingHomeScreen = true;
    m_uiAnimator->PlayAnimation("Minigame-Finished");
}
