#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/records/TilbaGameSettings.h"
#include "toolkit/widgets/UIAnimator.h"

// Collect what was earned, or watch a video for twice as much of it; who passes over that often is offered three times
// as much instead. The one who shows the buttons pays.
class VideoEarningsButtons : public Component {
public:
    enum class ButtonTypePressed { COLLECT = 1, DOUBLE, TRIPLE }; // also what the amount is multiplied with

    struct Answers {
        Callback<ButtonTypePressed> clicked; // before any video
        Callback<ButtonTypePressed, int> videoSuccess; // also for collecting, with 1
        Callback<> adFailed;
    };

    // An override above 0 takes the place of the tuned wait, in seconds, before the amount can be collected.
    void Config(std::int64_t amount, const QXTilba::RVButtonSettings& settings, Answers answers,
                bool forceTriple = false, float claimDelayOverrideSeconds = -1);
    void Config(std::int64_t amount, Callback<ButtonTypePressed> onButtonClicked); // leaves the buttons as they are
    void UpdateAmount(std::int64_t amount) { m_amount = amount; }
    ButtonTypePressed VideoRewardTryingToShow() const { return m_videoRewardTryingToShow; }
    void SetInteractable(bool interactable);
    const SceneObject& ButtonFor(ButtonTypePressed type) const;

    void OnCollectPressed() { Press(ButtonTypePressed::COLLECT); }
    void OnDoublePressed() { PressForVideo(ButtonTypePressed::DOUBLE); }
    void OnTriplePressed() { PressForVideo(ButtonTypePressed::TRIPLE); }

    void OnDestroyed() override { m_awaitsResult &= m_paysWhenGone; } // the video may end later

private:
    struct ButtonConfig {
        Ref<UIAnimator> m_anim;
        Ref<Label> m_text;
        Ref<Selectable> m_button;
        Ref<SceneObject> m_visual;
        BOOST_DESCRIBE_CLASS(ButtonConfig, (), (m_anim, m_text, m_button, m_visual), (), ())
    };

    void Show(const ButtonConfig& button, const char* text);
    Routine ShowCollect(float wait);
    Routine ShowVideoOffer(int wait, bool forceTriple);
    void Press(ButtonTypePressed type);
    void PressForVideo(ButtonTypePressed type);
    void AskForVideo(const std::string& location);
    void Finish();
    void Fail();

    ButtonConfig m_doubleButton, m_tripleButton, m_collectButton;
    bool m_paysWhenGone = false; // for who closes with the press, and still pays what the video earns

    std::int64_t m_amount = 0;
    QXTilba::RVButtonSettings m_settings;
    Answers m_answers;
    RoutineHandle m_videoOffer; // that is still to come
    ButtonTypePressed m_rewardPressed = ButtonTypePressed::COLLECT;
    ButtonTypePressed m_videoRewardTryingToShow = ButtonTypePressed::DOUBLE;
    bool m_isInteractable = true;
    bool m_awaitsResult = false; // of the last press

    BOOST_DESCRIBE_CLASS(VideoEarningsButtons, (Component), (OnCollectPressed, OnDoublePressed, OnTriplePressed), (),
                         (m_doubleButton, m_tripleButton, m_collectButton, m_paysWhenGone))
};
