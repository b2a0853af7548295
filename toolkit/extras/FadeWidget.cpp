/*
 * Runs one fade at a time: Fade sets the first picture and starts a tween, which passes its
 * progress to Show and ends in Finish. Both the tween's steps and Finish read m_action to know
 * which way it goes.
 */
#include "toolkit/extras/FadeWidget.h"

#include "engine/ui/CanvasGroup.h"

#include <algorithm>
#include <utility>

void FadeWidget::OnStarted()
{
    if (!m_fade.IsRunning()) // nobody has asked for anything else
        Fade(m_fadeActionOnStart);
}

void FadeWidget::Fade(FadeAction action, Callback<> fadeCompleteCallback, std::optional<Easing> easeType,
                      int timeOverrideMs, bool unscaledTime)
{
    // Stopped before the action changes, or the old tween's steps would follow the new one.
    m_fade.Kill();
    m_action = action;
    m_fadeComplete = std::move(fadeCompleteCallback);
    Owner()->SetActive(action != FadeAction::NOTHING);
    Show(action == FadeAction::FADE_OUT ? 1 : 0);
    if (action == FadeAction::NOTHING)
        return;
    const int milliseconds = timeOverrideMs >= 0 ? timeOverrideMs : m_fadeTimeMs;
    m_fade = Tween::Custom(this, static_cast<float>(milliseconds) / 1000,
                           [this](float share) { Show(m_action == FadeAction::FADE_IN ? share : 1 - share); });
    m_fade.Ease(easeType.value_or(m_fadeType)).Unscaled(unscaledTime).Then({this, &FadeWidget::Finish});
}

void FadeWidget::Show(float opacity)
{
    const float share = std::clamp(opacity, 0.0f, 1.0f);
    if (auto* const group = Get<CanvasGroup>())
        group->SetAlpha(share);
    if (m_backgroundImage)
        m_backgroundImage->SetTint(m_transparentColor.Mixed(m_opaqueColor, share));
}

void FadeWidget::Finish()
{
    if (m_action == FadeAction::FADE_OUT)
        Owner()->SetActive(false);
    // Taken out of the field before the call, so that a callback which starts another fade doesn't
    // lose the new fade's callback.
    std::exchange(m_fadeComplete, {})();
}
