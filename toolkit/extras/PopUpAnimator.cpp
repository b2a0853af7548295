/*
 * Moves a panel's alpha and scale between 0 and 1. PlayIntro and PlayOutro store their callback
 * and, unless a way is running, call Animate, which starts the tweens and a delay of the same
 * length. The end of that delay leads to FinishIntro or FinishOutro, where the callback comes
 * before the event.
 */
#include "toolkit/extras/PopUpAnimator.h"

#include "engine/animation/Tween.h"

#include <utility>

void PopUpAnimator::OnStarted()
{
    if (m_fadeObject)
        m_fadeObject->SetAlpha(0);
    if (m_scaleObject)
        m_scaleObject->SetScale(0);
    if (m_introOnStart)
        PlayIntro();
}

void PopUpAnimator::PlayIntro(Callback<> onIntroComplete)
{
    m_introCompleteCallback = std::move(onIntroComplete);
    if (!m_animating)
        Animate(true);
}

void PopUpAnimator::PlayOutro(Callback<> onOutroComplete)
{
    m_outroCompleteCallback = std::move(onOutroComplete);
    if (!m_animating)
        Animate(false);
}

void PopUpAnimator::Animate(bool isIntro)
{
    m_animating = true;
    const float seconds = isIntro ? 0.25f : 0.2f;
    const float target = isIntro ? 1 : 0;
    if (m_fadeObject)
        Tween::Alpha(m_fadeObject.Get(), target, seconds).Unscaled(m_useRealTime);
    if (m_scaleObject)
        Tween::Scale(m_scaleObject.Get(), glm::vec3(target), seconds)
            .Ease(isIntro ? Easing::OutBack : Easing::InSine)
            .Unscaled(m_useRealTime);
    // The end hangs on this delay and not on a tween, so it also comes when neither object is set.
    Tween::Delay(this, seconds)
        .Unscaled(m_useRealTime)
        .Then({this, isIntro ? &PopUpAnimator::FinishIntro : &PopUpAnimator::FinishOutro});
}

void PopUpAnimator::FinishIntro()
{
    // The flag falls first, so that the callback can start the next way at once. The callback is
    // taken out before it is called, so one stored meanwhile isn't lost.
    m_animating = false;
    std::exchange(m_introCompleteCallback, {})();
    m_introCompleteEvent.Raise();
}

void PopUpAnimator::FinishOutro()
{
    m_animating = false;
    std::exchange(m_outroCompleteCallback, {})();
    m_outroCompleteEvent.Raise();
}
