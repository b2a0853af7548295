#pragma once

#include "engine/animation/Tween.h"
#include "toolkit/touch/TouchArea.h"
#include "toolkit/widgets/UIAnimator.h"

#include <vector>

// Shows the game to people who have never played it: a scene of its own, resources/Scenes/Demo.json, that moves only
// while a finger is on the screen. No code of the game leads there.

// Whatever moves in it comes and goes with the finger, until the show is over.
class CPIAnimationPlayer : public Component {
public:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OnTouch(TouchArea::PressType press);
    void StopListening();
    void SetSpeed(float speed);

    std::vector<Ref<SceneObject>> m_gameObjects; // with all below them
    float m_playStopTime = 0.3f; // seconds until all move, or stand

    std::vector<Ref<Animator>> m_animators;
    float m_speed = 0;
    bool m_playing = false;
    Tween m_ramp;

    BOOST_DESCRIBE_CLASS(CPIAnimationPlayer, (Component), (), (), (m_gameObjects, m_playStopTime))
};

// A clip calls it at its end.
class CPICompletedEvent : public Component {
public:
    static inline Event<> CPILevelComplete;

    void TriggerCompleteEvent() { CPILevelComplete.Raise(); }

private:
    BOOST_DESCRIBE_CLASS(CPICompletedEvent, (Component), (TriggerCompleteEvent), (), ())
};

class CPICanvas : public Component {
public:
    void OnCreated() override;

private:
    void ShowLevelComplete() { m_levelCompleteScreen->SetActive(true); }

    Ref<SceneObject> m_levelCompleteScreen;

    BOOST_DESCRIBE_CLASS(CPICanvas, (Component), (), (), (m_levelCompleteScreen))
};

// Tells what to do while nobody does it.
class CPIFTUE : public Component {
public:
    void OnStarted() override;

private:
    void OnTouch(TouchArea::PressType press);
    void Hide() { Owner()->SetActive(false); }

    Ref<UIAnimator> m_uiAnimator;

    BOOST_DESCRIBE_CLASS(CPIFTUE, (Component), (), (), ())
};

class CPILevelCompleteScreen : public Component {
public:
    void PressedContinue(); // from the start

private:
    BOOST_DESCRIBE_CLASS(CPILevelCompleteScreen, (Component), (PressedContinue), (), ())
};
