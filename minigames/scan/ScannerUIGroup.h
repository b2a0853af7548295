#pragma once

#include "minigames/hud/HudHint.h"
#include "minigames/hud/InfoButton.h"
#include "minigames/scan/ScannerElements.h"
#include "toolkit/widgets/UIAnimator.h"

class BodyCheckItem;

using HowToTextPopupElement = HudHint;
using PopUpHowToScan = PopUpGameInfo;

// What the search for forbidden things shows on the game screen, one part after the other: the x-ray, search or let go,
// what was found and what becomes of the child; and the same for a villain with a hostage.
class ScannerUIGroup : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

    // Opens the PopUpHowToScan, as the button over every class does.
    void OnTapHelpToPlay() { m_infoButton->OnButtonPressed(); }

private:
    void ShowXRay();
    void OfferAction(bool isHostageStudent);
    void TakeAction(bool letGo);
    void TogglePatDownGroup(bool show) { show ? m_howTo->Show() : m_howTo->Hide(); }
    void ShowFoundItem(BodyCheckItem* bodyCheckItem);
    void ShowNothingFound();
    void OfferDecision(const BodyCheckItemData* itemData);
    void HideDecision(bool correct = false);
    void ToggleSpray(bool show);
    void ShowSprayed(float amount) { m_spray->SetFill(amount); }
    void HideCountdown() { m_countdown->Hide(); }
    void ShowTaser();
    void ShowAim(float amount) { m_taser->SetFill(amount); }
    void HideTaser();
    void HideAll(MiniGameTypes);

    Ref<XRayPopupElement> m_xray;
    Ref<ScannerButtonsPopupElement> m_scannerButtons;
    Ref<HowToTextPopupElement> m_howTo;
    Ref<ItemFoundPopupElement> m_itemFound;
    Ref<UIAnimator> m_noObjectsFound;
    Ref<FoundObjectPopupElement> m_foundObject;
    Ref<DecisionPopupElement> m_decision;
    Ref<PopUpFireExtinguisher> m_spray;
    Ref<HostageCountdownPopupElement> m_countdown;
    Ref<HostageTaserPopupElement> m_taser;
    Ref<HowToTextPopupElement> m_hold; // how one aims it
    Ref<InfoButton> m_infoButton;

    BOOST_DESCRIBE_CLASS(ScannerUIGroup, (Component), (OnTapHelpToPlay), (),
                         (m_xray, m_scannerButtons, m_howTo, m_itemFound, m_noObjectsFound, m_foundObject, m_decision,
                          m_spray, m_countdown, m_taser, m_hold, m_infoButton))
};
