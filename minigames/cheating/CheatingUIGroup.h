#pragma once

#include "engine/ui/Image.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "minigames/hud/HudHint.h"
#include "toolkit/widgets/UIAnimator.h"

#include <vector>

// What an exam shows on the game screen: a ring in the middle of the view that fills while the player looks at a
// cheater, and what he says when he has caught one.
class CheatingUIGroup : public Component {
public:
    void OnCreated() override;

private:
    void Show(bool showFTUE);
    void ShowFocus(float focusPercent) { m_radialFillImage->SetFill(focusPercent); }
    void TellCheater();
    void Hide();
    void HideHint() { m_tutorialPanel->Hide(); }

    Ref<SceneObject> m_reticlePanel;
    Ref<Image> m_radialFillImage;
    Ref<UIAnimator> m_feedbackAnimator, m_uiAnimator;
    Ref<HudHint> m_tutorialPanel; // how one looks around
    Ref<HudHint> m_howTo; // in the first exam, until somebody is caught: a tap doesn't take it away
    Ref<Label> m_getOutText;
    Ref<DescriptiveTextWidget> m_descriptiveTextWidget;
    std::vector<std::string> m_catchCheaterPhrases; // text keys

    BOOST_DESCRIBE_CLASS(CheatingUIGroup, (Component), (), (),
                         (m_reticlePanel, m_radialFillImage, m_feedbackAnimator, m_uiAnimator, m_tutorialPanel, m_howTo,
                          m_getOutText, m_descriptiveTextWidget, m_catchCheaterPhrases))
};
