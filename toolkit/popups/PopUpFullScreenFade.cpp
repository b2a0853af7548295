/*
 * Chains animations by callbacks: DoFade plays FadeIn, then Uncover runs the first callback and
 * plays FadeOut, then Finish runs the second and closes. DoUpFade and DoDownFade play the halves
 * on their own, and m_doingFade doesn't guard them.
 */
#include "toolkit/popups/PopUpFullScreenFade.h"

#include "engine/scene/SceneObject.h"

#include <utility>

void PopUpFullScreenFade::DoFade(Callback<> afterFadeInCallback, Callback<> finishedCallback)
{
    if (std::exchange(m_doingFade, true))
        return;
    m_afterFadeOut = std::move(finishedCallback);
    m_afterFadeIn = std::move(afterFadeInCallback);
    PlayAnimation("FadeIn", {this, &PopUpFullScreenFade::Uncover});
}

void PopUpFullScreenFade::Uncover()
{
    // Has to come before FadeOut starts, while the screen is still covered.
    std::exchange(m_afterFadeIn, {})();
    PlayAnimation("FadeOut", {this, &PopUpFullScreenFade::Finish});
}

void PopUpFullScreenFade::Finish()
{
    PlayAnimation("Idle", {});
    m_doingFade = false;
    std::exchange(m_afterFadeOut, {})();
    Close(true);
}

void PopUpFullScreenFade::DoUpFade(Callback<> afterFadeInCallback)
{
    PlayAnimation("FadeIn", std::move(afterFadeInCallback));
}

void PopUpFullScreenFade::DoDownFade(Callback<> afterFadeOutCallback, bool close)
{
    m_afterFadeOut = std::move(afterFadeOutCallback);
    m_closes = close;
    PlayAnimation("FadeOut", {this, &PopUpFullScreenFade::FinishDownFade});
}

void PopUpFullScreenFade::FinishDownFade()
{
    std::exchange(m_afterFadeOut, {})();
    // Without Close there is no outro, and the closed callback given to ShowPopup doesn't come.
    if (m_closes)
        Close(true);
    else
        Owner()->DestroyNow();
}
