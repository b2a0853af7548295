#pragma once

#include "engine/core/Event.h"
#include "engine/ui/CanvasGroup.h"

// Lets a panel that has no clips of its own grow into sight, a little too far at first, and shrink out of it.
class PopUpAnimator : public Component {
public:
    // While the panel is on its way, either does nothing but keep its callback until such a way has ended.
    void PlayIntro(Callback<> onIntroComplete = {});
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

    BOOST_DESCRIBE_CLASS(PopUpAnimator, (Component), (), (),
                         (m_scaleObject, m_fadeObject, m_introOnStart, m_useRealTime, m_introCompleteEvent,
                          m_outroCompleteEvent))
};
