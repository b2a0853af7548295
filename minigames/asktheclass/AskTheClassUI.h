#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/vocabulary/GameTypes.h"
#include "minigames/hud/DescriptiveTextWidget.h"
#include "toolkit/widgets/UIAnimator.h"

class Student;

// What "ask the class" shows on the game screen: the question, two buttons to judge an answer with, and how right that
// was. In the first class of all only the right one of the two can be pressed, and a hand points at it.
class AskTheClassUI : public Component {
public:
    void OnCreated() override;

private:
    void BeginClass();
    Routine ThinkOfQuestion(float wait);
    void AskQuestion(const std::string& question);
    Routine ExplainHands();
    void SelectStudent(Student* student);
    void AwaitAnswer();
    void PressRight();
    void PressWrong();
    void Answer(bool answer, const Button& pressed);
    void ShowCorrect(bool studentCorrectAnswer);
    void ShowIncorrect();
    void ShowReply(const char* state, Callback<> onFinished);
    void ShowGlow(bool playerCorrect);
    void SetupNextFTUE();
    void TurnButtonsOff();
    void Finish(MiniGameTypes type);

    Ref<UIAnimator> m_animator; // of the question
    Ref<SceneObject> m_buttons;
    Ref<Button> m_rightButton, m_wrongButton;
    Ref<SceneObject> m_answerFeedback;
    Ref<UIAnimator> m_positiveFeedback, m_negativeFeedback;
    Ref<Label> m_answerText; // the question
    Ref<SceneObject> m_questionBubble;
    Ref<UIAnimator> m_replyFeedback; // a stamp on the button that was pressed
    Ref<UIAnimator> m_FTUE;
    Ref<CanvasGroup> m_handCanvas;
    Ref<DescriptiveTextWidget> m_descriptiveTextWidget;

    RoutineHandle m_thinking;
    bool m_awaitsAnswer = false;
    bool m_forceRight = false; // the tutorial's second answer is right
    bool m_isFTUE = false;
    bool m_showDescriptiveText = false; // the hint was given

    BOOST_DESCRIBE_CLASS(AskTheClassUI, (Component), (), (),
                         (m_animator, m_buttons, m_rightButton, m_wrongButton, m_answerFeedback, m_positiveFeedback,
                          m_negativeFeedback, m_answerText, m_questionBubble, m_replyFeedback, m_FTUE, m_handCanvas,
                          m_descriptiveTextWidget))
};
