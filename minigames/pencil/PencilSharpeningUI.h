#pragma once

#include "game/vocabulary/GameTypes.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "toolkit/widgets/UIAnimator.h"
#include "toolkit/widgets/UITextLookup.h"

// A hand that shows a new player how to hold a pencil into the sharpener.
class PencilSharpeningFTUE : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void StopShowFTUEHand() { m_showDelay.Stop(); } // if it was about to come back

private:
    void Show();
    void TakeResult(PencilTipState state, bool endOfPencil);
    Routine ShowHandLater();

    Ref<UIAnimator> m_anim;
    Ref<SceneObject> m_hand;
    bool m_tryShow = false;
    RoutineHandle m_showDelay;

    BOOST_DESCRIBE_CLASS(PencilSharpeningFTUE, (Component), (), (), (m_anim, m_hand))
};

// What came out of the sharpener, in a word.
class PencilSharpeningFeedback : public Component {
public:
    void OnCreated() override;

private:
    void ShowHint();
    void TakeResult(PencilTipState state, bool endOfPencil);
    void Praise(MiniGameTypes type, ChoiceContext, int mistakes);

    Ref<UIAnimator> m_anim;
    Ref<UITextLookup> m_bluntText; // also of one that is used up
    Ref<DescriptiveTextWidget> m_descriptiveTextWidget;

    BOOST_DESCRIBE_CLASS(PencilSharpeningFeedback, (Component), (), (), (m_anim, m_bluntText, m_descriptiveTextWidget))
};
