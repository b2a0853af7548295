/*
 * Connects the scanner's gameplay events with the popups on the game screen. OnCreated subscribes
 * one handler to each event, and the handlers do little more than show, hide or fill elements, so
 * the order of what the player sees comes from whoever raises the events. An ordinary student goes
 * from the x-ray to the buttons; one with a hostage goes from the x-ray to the countdown and then
 * the taser. The group keeps no state of its own beyond which elements are active.
 */
#include "minigames/scan/ScannerUIGroup.h"

#include "game/vocabulary/GameplayEvents.h"
#include "minigames/scan/BodyCheckItem.h"
#include "minigames/scan/ScanEvents.h"
#include "toolkit/touch/QXInput.h"

void ScannerUIGroup::OnCreated()
{
    GameplayEvents::StudentEnteredBodyScanner += {this, &ScannerUIGroup::ShowXRay};
    GameplayEvents::BodyScannerAnimationFinished += {this, &ScannerUIGroup::OfferAction};
    GameplayEvents::BodyScannerActionPressed += {this, &ScannerUIGroup::TakeAction};
    GameplayEvents::TogglePatDownGroup += {this, &ScannerUIGroup::TogglePatDownGroup};
    GameplayEvents::BodyScanItemFound += {this, &ScannerUIGroup::ShowFoundItem};
    GameplayEvents::ShowNoObjectsFound += {this, &ScannerUIGroup::ShowNothingFound};
    GameplayEvents::OnTimeToDecide += {this, &ScannerUIGroup::OfferDecision};
    GameplayEvents::DecisionReaction += {this, &ScannerUIGroup::HideDecision};
    GameplayEvents::ShowScanStudentSprayPanel += {this, &ScannerUIGroup::ToggleSpray};
    GameplayEvents::UpdateScanFireExtinguisherProgressbar += {this, &ScannerUIGroup::ShowSprayed};
    GameplayEvents::HostageWalkedAway += {this, &ScannerUIGroup::HideCountdown};
    GameplayEvents::HostageRewardWatched += {this, &ScannerUIGroup::ShowTaser};
    GameplayEvents::UpdateHostageStunGunProgressBar += {this, &ScannerUIGroup::ShowAim};
    GameplayEvents::HostageStunGunReadyToFire += {this, &ScannerUIGroup::HideTaser};
    GameplayEvents::MiniGameFinished += {this, &ScannerUIGroup::HideAll};
}

void ScannerUIGroup::OnFrame()
{
    // Any press closes the hint, wherever it lands. The input is asked only while the hint is up.
    if (m_howTo->IsActive() && QXInput::GetMouseButtonDown(0))
        m_howTo->Hide();
}

void ScannerUIGroup::ShowXRay()
{
    // Show is skipped when the x-ray is already open, but the reveal runs for each student who
    // enters.
    if (!m_xray->IsActive())
        m_xray->Show();
    m_xray->RevealXrayOnUI();
}

void ScannerUIGroup::OfferAction(bool isHostageStudent)
{
    // The x-ray stays open behind the buttons here; only the hostage branch below puts it away.
    if (!isHostageStudent)
        return m_scannerButtons->Show();
    m_xray->Hide();
    m_countdown->Show();
}

void ScannerUIGroup::TakeAction(bool letGo)
{
    m_scannerButtons->Hide();
    m_xray->ResetBodyScanner(letGo);
}

void ScannerUIGroup::ShowFoundItem(BodyCheckItem* bodyCheckItem)
{
    m_itemFound->ConfigureElement(bodyCheckItem->ItemData());
}

void ScannerUIGroup::ShowNothingFound()
{
    m_xray->ResetBodyScanner(true); // or it would show the child when that has gone
    m_noObjectsFound->PlayAnimation("Text-NoObject");
}

void ScannerUIGroup::OfferDecision(const BodyCheckItemData* itemData)
{
    m_xray->Hide();
    m_decision->Show();
    m_foundObject->Show();
    m_foundObject->ConfigureElement(*itemData);
}

// The event's bool is ignored, which is why ToggleSpray and HideAll can call this without an
// argument.
void ScannerUIGroup::HideDecision(bool)
{
    m_decision->Hide();
    m_foundObject->Hide();
}

void ScannerUIGroup::ToggleSpray(bool show)
{
    if (!show)
        return m_spray->Hide();
    HideDecision();
    m_spray->Show();
}

void ScannerUIGroup::ShowTaser()
{
    m_countdown->Hide();
    m_taser->Show();
    m_hold->Show();
}

void ScannerUIGroup::HideTaser()
{
    m_taser->Hide();
    m_hold->Hide();
}

void ScannerUIGroup::HideAll(MiniGameTypes)
{
    HideDecision();
    // The elements have different types, so the list holds them as pointers to their common base.
    for (PopupElement* const element : std::initializer_list<PopupElement*>{
             m_xray.Get(), m_scannerButtons.Get(), m_spray.Get(), m_countdown.Get(), m_taser.Get()})
        element->Hide();
}
