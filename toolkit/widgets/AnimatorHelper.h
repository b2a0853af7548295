#pragma once

#include "engine/animation/Animator.h"
#include "engine/core/Callback.h"

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Plays states of the animator on the same object and tells when they have ended: how screens, pop-ups and widgets
// open, celebrate and close.
//
//     m_animator->Play("Intro", {this, &DayScreen::ShowButtons});
//
// An object that is switched off and on again goes on where it was.
class AnimatorHelper : public Component {
public:
    // The callback comes once: when the state has been played to its end, also if it loops, or when the animator has
    // gone on to another one. Playing the next state on the same layer forgets it. A state that can't be played is an
    // error in the log; then nothing changes, false comes back, and the callback never comes.
    virtual bool Play(const std::string& animationName, Callback<> onFinished = {}, float startTime = 0,
                      bool checkIsPlayingFirst = false, float crossFade = 0, int layer = 0);

    bool HasAnimationStateWithName(std::string_view name) const;
    std::string GetCurrentStateName(int layer = 0) const; // of those played through here
    double GetCurrentStateNormalisedTime(int layer) const { return m_animator ? m_animator->NormalisedTime(layer) : 0; }

    // The only ones that may be played; all of the animator's, as long as neither content nor code names any.
    const std::vector<std::string>& GetAnimationList() const { return m_animStates; }
    void SetStates(std::vector<std::string> allStates) { m_animStates = std::move(allStates); }
    void ChangeAnimaState(std::size_t index, const std::string& animationName)
    {
        m_animStates.at(index) = animationName;
    }

    // What clips and routines may want to know of whoever plays them. A trigger is a bool that is set.
    void SetBool(const std::string& key, bool value) { SetFloat(key, value); }
    void SetInt(const std::string& key, int value) { SetFloat(key, static_cast<float>(value)); }
    void SetFloat(const std::string& key, float value) { m_parameters[key] = value; }
    void SetTrigger(const std::string& key) { SetBool(key, true); }
    float GetParameter(const std::string& key) const;

    Animator* GetAnimator() const { return m_animator.Get(); }
    void SetAnimator(Animator* animator) { m_animator = animator; }
    void SetAnimatorSpeed(float speed) { m_animator->SetSpeed(speed); }
    void StopAnimator() { m_animator->SetEnabled(false); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    // What was last played on a layer.
    struct LayerData {
        int layer = 0;
        std::string state;
        PlayedState play;
        Callback<> completeCallback;
        float clipTime = 0; // normalised
        bool started = false; // the animator has taken it up
        bool finished = false;
    };

    bool m_continueAnimationOnEnable = true;
    bool m_turnOnAnimatorOnEnable = true;
    std::vector<std::string> m_animStates;

    Ref<Animator> m_animator;
    std::vector<LayerData> m_layers;
    std::map<std::string, float> m_parameters;

    BOOST_DESCRIBE_CLASS(AnimatorHelper, (Component), (), (),
                         (m_continueAnimationOnEnable, m_turnOnAnimatorOnEnable, m_animStates))
};
