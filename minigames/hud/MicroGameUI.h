#pragma once

#include "engine/ui/Label.h"
#include "toolkit/widgets/UIAnimator.h"

// Says that a micro game is done.
class MicroGameUI : public Component {
public:
    void OnStarted() override;

private:
    void Show();

    Ref<UIAnimator> m_uiAnimator;
    Ref<Label> m_praise;

    BOOST_DESCRIBE_CLASS(MicroGameUI, (Component), (), (), (m_uiAnimator, m_praise))
};
