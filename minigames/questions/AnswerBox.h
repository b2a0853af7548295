#pragma once

#include "engine/animation/Animator.h"
#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Scribble.h"
#include "minigames/questions/QuestionBase.h"

// The box beside an answer, where the player draws a tick or a cross.
class AnswerBox : public Component {
public:
    using Answers = QuestionBase::Answers;

    // The publisher can replace drawing by two buttons.
    static bool UsesSelectionButtons();

    // If not, it can't be marked now.
    void SetCanDraw(bool canDraw) { m_drawingArea->SetCanDraw(canDraw); }
    void SetIsNext(bool isNext); // it glows: this is the thing to do now, and whoever doesn't do it is shown how
    void SetQuestionVisuals(Answers answer);

    void ShowOnlyTickButton();
    void ShowOnlyCrossButton();
    // As if somebody had drawn it.
    void Show(Answers answer);
    // Hops, and lets a tick and a cross appear faintly, for somebody who only taps or scribbles.
    void ShowHow();
    void LeaveTeaching() { m_how->Owner()->SetActive(false); } // others show how
    const SceneObject* PencilPlace() const;

    void OnStarted() override;

private:
    struct AnswerButtonsConfig {
        Ref<SceneObject> answerButtonsGroup;
        Ref<Button> tickAnswerButton, crossAnswerButton;
        Ref<SceneObject> selectedAnswerGroup, tickAnswer, crossAnswer; // what was chosen
        Ref<SceneObject> pencilPlace; // where it waits and covers neither
        BOOST_DESCRIBE_CLASS(AnswerButtonsConfig, (),
                             (answerButtonsGroup, tickAnswerButton, crossAnswerButton, selectedAnswerGroup, tickAnswer,
                              crossAnswer, pencilPlace),
                             (), ())
    };

    void OnAnswerButtonTickPressed() { OnAnswerButtonPressed(Answers::CORRECT); }
    void OnAnswerButtonCrossPressed() { OnAnswerButtonPressed(Answers::INCORRECT); }
    void OnAnswerButtonPressed(Answers answer);

    Ref<Scribble> m_drawingArea;
    Ref<Graphic> m_tickboxOutline;
    Colour m_correctColour, m_wrongColour, m_notSetColour, m_nextColour;
    Resource<Template> m_tickTemplate, m_crossTemplate; // drawn already
    Ref<Animator> m_how;
    Ref<SceneObject> m_pencilPlace; // where it waits, and what it draws in the air
    AnswerButtonsConfig m_answerButtonsConfig;

    Answers m_shownAnswer = Answers::NOT_SET;

    BOOST_DESCRIBE_CLASS(AnswerBox, (Component), (), (),
                         (m_drawingArea, m_tickboxOutline, m_correctColour, m_wrongColour, m_notSetColour, m_nextColour,
                          m_tickTemplate, m_crossTemplate, m_how, m_pencilPlace, m_answerButtonsConfig))
};
