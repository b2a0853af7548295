#pragma once

#include "toolkit/popups/PopUpBase.h"
#include "toolkit/widgets/UIAnimator.h"

// A curtain between two scenes of play: it closes, the room is changed behind it, it opens and goes.
//
//     PopUpTransition::Show({this, &PencilMiniGame::NextClass});
class PopUpTransition : public PopUpBase {
public:
    // The first callback comes when nothing else can be seen, the second when everything can. If there is no curtain,
    // both come at once. Neither does if the player is taken home meanwhile.
    static void Show(Callback<> fadeToBlack, Callback<> finishedFade = {});

    void OnCreated() override;
    void OnFrame() override { Owner()->SetSiblingIndex(-1); } // what opens behind it waits there for eyes and fingers
    void OnDestroyed() override;

protected:
    bool AllowHardBackButtonPress() const override { return false; } // who waits for the callbacks would wait for ever

private:
    static constexpr const char* Prefab = "Prefabs/Popups/PopUpTransition";

    void Config(Callback<> fadeToBlack, Callback<> finishedFade);
    void Open();
    void Go();
    void ForgetCallbacks() { m_fadeToBlack = m_finishedFade = {}; }

    Ref<UIAnimator> m_anims;
    Callback<> m_fadeToBlack;
    Callback<> m_finishedFade;

    BOOST_DESCRIBE_CLASS(PopUpTransition, (PopUpBase), (), (), (m_anims))
};
