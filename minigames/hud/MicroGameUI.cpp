/*
 * Waits for ShowMicroGameCompleteUI, then sets the praise for the current kind of class and plays
 * the closing animation.
 */
#include "minigames/hud/MicroGameUI.h"

#include "game/day/MiniGameManager.h"
#include "game/records/GameAssets.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"

void MicroGameUI::OnStarted()
{
    GameplayEvents::ShowMicroGameCompleteUI += {this, &MicroGameUI::Show};
}

void MicroGameUI::Show()
{
    GameManager::Instance()->StopShowingHomeScreen = true;
    const MiniGameTypes kind = MiniGameManager::Instance()->GetCurrentMiniGame();
    // A kind without a doneKey keeps the words the label already has.
    if (const std::string& praise = MiniGameData::Instance().Of(kind).doneKey; !praise.empty())
        m_praise->SetText(praise);
    m_uiAnimator->PlayAnimation("Minigame-Finished");
}
