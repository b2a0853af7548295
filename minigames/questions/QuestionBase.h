#pragma once

#include "engine/script/Moves.h"
#include "engine/ui/Label.h"
#include "game/questions/QuestionData.h"

#include <string>

class AnswerBox;
class PaperBase;

// One question on a paper, with what the student has answered: chance has decided whether that is right. The player
// says so with a tick, and denies it with a cross.
//
// For each kind of question a class derives from this and shows its rows.
class QuestionBase : public Component, public Playable {
public:
    enum class Answers { NOT_SET, CORRECT, INCORRECT }; // no mark yet, a tick, a cross

    // Right after it was made.
    void InitQuestion(const BaseQuestionData& data, bool isBottomQuestion, int questionIndex, PaperBase* paper);

    Answers CurrentAnswer() const { return m_currentAnswer; }
    bool IsBottomQuestion() const { return m_isBottomQuestion; }
    AnswerBox& GetAnswerBox() const;

    // The player has marked it, or taken the mark back. The recogniser also says how sure it is of a tick and of a
    // cross.
    void SetQuestionCompleted(Answers answerToSet, float correctMarkRecognitionValue = 0,
                              float incorrectMarkRecognition = 0);
    void UpdateQuestion(Answers answer); // the same without a tick in the player's hand

    // Shows a mark in colour, which need not be the player's yet.
    void SetQuestionVisuals(Answers answerToSet);

    bool CheckMark() const { return m_currentAnswer == Answers::CORRECT; } // ticked
    bool CheckIfCorrectAnswer() const { return m_useCorrectAnswer; } // by the student
    bool CheckCorrectnessOfMarking() const; // by the player

    void OnShow(); // the paper comes to the player
    void SetBlocksRaycasts(bool block); // if not, it can't be marked now
    void DisplayMarking(float wait); // after so many seconds, tells if it was marked wrongly

    void OfferMoves(Moves& moves) const override;

protected:
    // Shows the row. Whether the student has the right answer stands by then; a view can decide otherwise first.
    virtual void SetupVisuals(const BaseQuestionData& data) = 0;

    void SetUseCorrectAnswer(bool use);
    const std::string& ShownAnswer(const BaseQuestionData& data) const
    {
        return m_useCorrectAnswer ? data.rightAnswer : data.wrongAnswer;
    }
    // The question with the answer in the student's hand, where it has a "_" or else behind it.
    std::string WriteAnswer(const BaseQuestionData& data) const;

    std::string m_analyticQuestion; // what the publisher is told of it; the question, unless a view says otherwise

private:
    Routine AnimateBackground(float wait);
    Routine AutoAnimate();

    std::string m_answerStyle = "{0}"; // the tags around an answer within the question
    std::string m_wrongAnim = "Question-Wrong";
    Ref<SceneObject> m_wrongImage;
    Ref<Label> m_number;

    Answers m_currentAnswer = Answers::NOT_SET;
    Answers m_correctAnswer = Answers::NOT_SET;
    bool m_useCorrectAnswer = false;
    float m_tickAcc = 0, m_crossAcc = 0; // how sure the recogniser was
    int m_questionIndex = 0;
    bool m_isBottomQuestion = false;
    Ref<PaperBase> m_paper;

    BOOST_DESCRIBE_CLASS(QuestionBase, (Component), (), (), (m_answerStyle, m_wrongAnim, m_wrongImage, m_number))
};
