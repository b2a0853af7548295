#pragma once

#include "toolkit/widgets/UIAnimator.h"
#include "toolkit/widgets/UITextLookup.h"

// Says that a micro game is done.
class MicroGameUI : public Component {
public:
    void OnStarted() override;

private:
    void Show();

    Ref<UIAnimator> m_uiAnimator;
    Ref<UITextLookup> m_praise;

    BOOST_DESCRIBE_CLASS(MicroGameUI, (Component), (), (), (m_uiAnimator, m_praise))
};
