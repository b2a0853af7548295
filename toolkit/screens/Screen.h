#pragma once

#include "toolkit/screens/ScreenTransitions.h"
#include "toolkit/widgets/AnimatorHelper.h"

#include <string>

// A page of the interface that fills the screen: home, a class in play, its results, a shop. Each is a template below
// Prefabs/Screens whose top object has the component of the screen's own class, and is shown by the ScreenManager:
//
//     class LeaderboardScreen : public Screen {
//     public:
//         void Config(int place); // for whoever shows it, right after the push
//         void OnContinuePressed() { ScreenManager::Instance()->PopScreen(); }
//
//     private:
//         Ref<Label> m_place;
//
//         BOOST_DESCRIBE_CLASS(LeaderboardScreen, (Screen), (OnContinuePressed), (), (m_place))
//     };
//
//     { "name": "LeaderboardScreen", "template": "Prefabs/Widgets/Screen",
//       "components": [ { "type": "LeaderboardScreen", "m_animator": ".", "m_place": "Card/Place" },
//                       { "type": "Animator", "m_clips": "Animations/LeaderboardScreen" } ] }
//
// The top object must have the name of the file: no screen is twice on the stack, and that is told by the name.
//
// The hooks of a showing, in their order: PreLoad, OnCreated, OnEnabled; then, still inside the call that shows it, the
// screen before is told to leave and Load begins the intro. Configuring comes next, and OnStarted before the first
// frame: a screen begins its own animations there. Load comes again each time the screen is uncovered, and OnEnabled
// before it if the one above had switched it off. OnDestroyed comes when the outro is over, a while after the next
// screen has taken its place, so whatever must end with the player's leaving belongs into Unload.
class Screen : public Component {
public:
    // Its name in the publisher's statistics.
    std::string GetScreenName() const;
    AnimatorHelper* GetAnimator() const { return m_animator.Get(); }

    virtual void PreLoad() { }
    // Comes into view, from another screen or none. The callback comes when the intro is over.
    virtual void Load(Screen* prevScreen, Callback<Screen*> onLoad = {});
    // Leaves, and takes no more presses. The callback comes when the outro is over, or at once if there is none that
    // can be played.
    virtual void Unload(Screen* nextScreen, Callback<Screen*> onUnload);

    // For its buttons: back to the screen below.
    virtual void OnBackPressed();
    virtual void OnBlackClicked(); // the darkened rest of the screen around a card

    void OnEnabled() override; // who overrides it calls this

private:
    const ScreenTransitionData& GetTransition(const Screen* screen) const;
    void SetUnloading(bool unloading);
    void AwaitIntro();
    void PlayIntro();
    void IntroDone() { m_onIntroDone(this); }
    void OutroDone();
    void FireCallback() { m_onOutroDone(this); }

    Ref<AnimatorHelper> m_animator; // may be missing
    Callback<Screen*> m_onIntroDone, m_onOutroDone;
    ScreenTransitionData m_currentTransitionAnims;
    bool m_isUnloading = false;
    std::string m_screenId; // of this showing

    BOOST_DESCRIBE_CLASS(Screen, (Component), (OnBackPressed, OnBlackClicked), (), (m_animator))
};
