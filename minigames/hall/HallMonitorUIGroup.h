/*
 * Declares the group that shows the hall's panels and passes on its buttons. The Show and Hide
 * methods answer events from the controller, and the Press methods answer clicks. They share the
 * panels, which HidePanels closes together, and m_sprayUnlocked, which changes how the spray
 * button looks on later panels.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/vocabulary/GameTypes.h"
#include "minigames/hall/StudentInfoPanel.h"
#include "minigames/hud/HudHint.h"
#include "toolkit/widgets/Presence.h"
#include "toolkit/widgets/UIAnimator.h"
#include "toolkit/widgets/UITextLookup.h"

#include <vector>

class Student;
struct StudentInformation;

// What the hall shows on the game screen: three cards about a child with what can be done about it, the same for a
// bully, and how far somebody is covered with foam.
class HallMonitorUIGroup : public Component {
public:
    void OnCreated() override;

private:
    void ShowCards(const std::vector<const StudentInformation*>& cards);
    void ShowBully();
    // The tag is shown through its owner, apart from the bully's panel, because it comes earlier,
    // when the teacher sets out.
    void ShowTag() { Presence::Of(*m_bullyTag->Owner()).Show(); }
    void ShowSpray(bool showFTUE);
    void ShowFill(float fillAmount) { m_progressBarFill->SetFill(fillAmount); }
    void HideSpray() { Presence::Of(*m_fireExtinguisherPanel).Hide(); }
    void HideSprayHint() { m_sprayFTUE->Hide(); }
    void ShowStun();
    void ShowStunHint() { m_stunFTUE->Show(); }
    // The hit itself closes the aim, so the panel is gone while the controller still waits out its
    // delay. Who was hit does not matter.
    void HideAim(Student*) { Presence::Of(*m_stunPanel).Hide(); }
    void HideStunHint() { m_stunFTUE->Hide(); }
    void UnlockSpray() { m_sprayUnlocked = true; }
    void HideAll(MiniGameTypes);

    void PressLetGo();
    void PressPrincipal();
    void PressSpray();
    void PressStun();
    // Leaves out the foam and stun panels, as ShowSpray and ShowStun open those right after
    // calling it.
    void HidePanels();
    void MarkAsFree(const Button& spray) const;

    Ref<SceneObject> m_studentInformationPanel;
    // Filled by index in the order of the cards, so it should hold as many as are dealt.
    std::vector<Ref<StudentInfoPanel>> m_studentInfoPanels;
    Ref<Button> m_letGoButton, m_sendToPrincipleButton, m_sprayButton;
    Ref<SceneObject> m_bullyPanel;
    Ref<Button> m_stunButton, m_letGoBullyButton, m_sprayBullyButton;
    Ref<SceneObject> m_fireExtinguisherPanel;
    Ref<Image> m_progressBarFill;
    Ref<SceneObject> m_stunPanel;
    Ref<HudHint> m_stunFTUE, m_sprayFTUE;
    Ref<UIAnimator> m_bullyTag;
    Ref<UITextLookup> m_wrongWord; // what is said to a wrong decision
    // Follows the controller's own flag through SprayRVUsedHallMonitor and is not set back here.
    bool m_sprayUnlocked = false;

    BOOST_DESCRIBE_CLASS(HallMonitorUIGroup, (Component), (), (),
                         (m_studentInformationPanel, m_studentInfoPanels, m_letGoButton, m_sendToPrincipleButton,
                          m_sprayButton, m_bullyPanel, m_stunButton, m_letGoBullyButton, m_sprayBullyButton,
                          m_fireExtinguisherPanel, m_progressBarFill, m_stunPanel, m_stunFTUE, m_sprayFTUE, m_bullyTag,
                          m_wrongWord))
};
