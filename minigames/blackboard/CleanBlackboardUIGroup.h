#pragma once

#include "minigames/hud/DescriptiveTextWidget.h"
#include "minigames/hud/HudHint.h"
#include "toolkit/widgets/UIAnimator.h"

// What is said about a dirty board: a line of words, and in the first game a hand that wipes.
class CleanBlackboardUIGroup : public Component {
public:
    void OnCreated() override;

private:
    void Show(bool showFTUE);
    void HideHint() { m_tutorialPanel->Hide(); }

    Ref<UIAnimator> m_startAnimator;
    Ref<HudHint> m_tutorialPanel;
    Ref<DescriptiveTextWidget> m_descriptiveText;

    BOOST_DESCRIBE_CLASS(CleanBlackboardUIGroup, (Component), (), (),
                         (m_startAnimator, m_tutorialPanel, m_descriptiveText))
};
