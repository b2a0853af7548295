#pragma once

#include "engine/core/Event.h"
#include "engine/ui/CanvasGroup.h"

// Lets a panel that has no clips of its own grow into sight, a little too far at first, and shrink out of it.
class PopUpAnimator : public Component {
public:
    // Does nothing but keep the callback while the panel is on its way.
    void PlayIntro(Callback<> onIntroComplete = {});
    // Waits until the intro is over.
    void PlayOutro(Callback<> onOutroComplete = {});

    void OnStarted() override;

private:
    void Animate(bool isIntro);
    void FinishIntro();
    void FinishOutro();

    Ref<SceneObject> m_scaleObject;
    Ref<CanvasGroup> m_fadeObject;
    bool m_introOnStart = false;
    bool m_useRealTime = false;
    Event<> m_introCompleteEvent, m_outroCompleteEvent;

    Callback<> m_introCompleteCallback, m_outroCompleteCallback;
    bool m_animating = false;
    bool m_outroWaits = false;

    BOOST_DESCRIBE_CLASS(PopUpAnimator, (Component), (), (),
                         (m_scaleObject, m_fadeObject, m_introOnStart, m_useRealTime, m_introCompleteEvent,
                          m_outroCompleteEvent))
};
