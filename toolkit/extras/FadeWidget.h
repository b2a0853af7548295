#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/Graphic.h"

#include <optional>

// Fades an object with a canvas group in and out, and a picture behind it from one colour to another.
class FadeWidget : public Component {
public:
    enum class FadeAction { NOTHING, FADE_IN, FADE_OUT };

    // Begins anew, whatever was to be seen before, and calls when it is over. Nothing means hidden at once.
    void Fade(FadeAction action, Callback<> fadeCompleteCallback = {}, std::optional<Easing> easeType = {},
              int timeOverrideMs = -1, bool unscaledTime = false);

    void OnStarted() override;

private:
    void Show(float opacity);
    void Finish();

    Colour m_opaqueColor, m_transparentColor{1, 1, 1, 0};
    Ref<Graphic> m_backgroundImage;
    int m_fadeTimeMs = 250;
    Easing m_fadeType = Easing::Linear;
    FadeAction m_fadeActionOnStart = FadeAction::NOTHING;

    Tween m_fade;
    FadeAction m_action = FadeAction::NOTHING;
    Callback<> m_fadeComplete;

    BOOST_DESCRIBE_NESTED_ENUM(FadeAction, NOTHING, FADE_IN, FADE_OUT)
    BOOST_DESCRIBE_CLASS(FadeWidget, (Component), (), (),
                         (m_opaqueColor, m_transparentColor, m_backgroundImage, m_fadeTimeMs, m_fadeType,
                          m_fadeActionOnStart))
};
