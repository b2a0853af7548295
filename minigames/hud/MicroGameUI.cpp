#include "minigames/hud/MicroGameUI.h"

#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"

void MicroGameUI::OnStarted()
{
    GameplayEvents::ShowMicroGameCompleteUI += {this, &MicroGameUI::Show};
}

void MicroGameUI::Show()
{
    GameManager::Instance()->StopShowingHomeScreen = true;
    m_uiAnimator->PlayAnimation("Minigame-Finished");
}
