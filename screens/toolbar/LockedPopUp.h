#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "screens/toolbar/TabToolbarButton.h"

// A word that rises from a locked tab when it is pressed, and fades.
class LockedPopUp : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Show(int tab);
    void FadeAway();
    void Hide() { m_transform->Owner()->SetActive(false); }

    glm::vec2 m_startPos{0, 0}, m_finalPos{0, 120};
    float m_animationTime = 0.5f; // all times are seconds
    Easing m_ease = Easing::InOutQuad;
    float m_delayAfterAnimation = 0;
    bool m_doFade = true;
    float m_fadeInTime = 0.2f, m_fadeOutTime = 0.3f;
    Ref<TabToolbarButton> m_tab; // without one, that above it
    Ref<Rect> m_transform; // rises
    Ref<CanvasGroup> m_canvasGroup; // may be missing

    BOOST_DESCRIBE_CLASS(LockedPopUp, (Component), (), (),
                         (m_startPos, m_finalPos, m_animationTime, m_ease, m_delayAfterAnimation, m_doFade,
                          m_fadeInTime, m_fadeOutTime, m_tab, m_transform, m_canvasGroup))
};
