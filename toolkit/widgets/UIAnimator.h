#pragma once

#include "toolkit/widgets/AnimatorHelper.h"

#include <glm/vec3.hpp>

// What becomes of the place where an object stands while its UIAnimator plays a state.
struct UIAnimState {
    std::string animationName;
    bool isPositionRelative = false; // the clip moves the object from where it was
    bool overrideFirstPosition = false; // the object slides from where it was into what the clip does
};
BOOST_DESCRIBE_STRUCT(UIAnimState, (), (animationName, isPositionRelative, overrideFirstPosition))

// Plays the states of figures and of the interface. Different from its base, it can begin a state where its object
// stands, and lets those go on who wait for a state that there isn't.
class UIAnimator : public AnimatorHelper {
public:
    // The callback comes once, when the state has ended. A state that can't be played now is an error in the log; then
    // nothing changes, false comes back, and the callback never comes.
    bool PlayAnimation(const std::string& animationName, Callback<> onFinished = {}, float startTime = 0,
                       bool checkIsPlayingFirst = false, float crossFade = 0, int layer = 0);
    bool Play(const std::string& animationName, Callback<> onFinished = {}, float startTime = 0,
              bool checkIsPlayingFirst = false, float crossFade = 0, int layer = 0) override;
    void AddState(const std::string& name);
    const std::vector<UIAnimState>& GetAnimationList() const { return m_animStates; }
    // Null if nothing is said of that one.
    const UIAnimState* GetAnimStateFromAnimationName(std::string_view name) const;
    const UIAnimState* GetAnimStateFromAnimationNameHash(int hash) const;
    std::string GetCurrentAnim() const { return GetCurrentStateName(m_layer); }

    void OnStarted() override;
    void OnLateFrame() override;

private:
    std::vector<UIAnimState> m_animStates; // only those that care for places
    bool m_useFirstFrameHack = false; // begins a little later, for clips that show too much in their first frame

    int m_layer = 0; // of the last play
    const UIAnimState* m_moving = nullptr; // what was played last, if it cares
    glm::vec3 m_startPosition{0};
    glm::vec3 m_placed{0}; // where the last late frame put the object

    BOOST_DESCRIBE_CLASS(UIAnimator, (AnimatorHelper), (), (), (m_animStates, m_useFirstFrameHack))
};
