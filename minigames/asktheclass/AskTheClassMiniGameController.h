#pragma once

#include "engine/scene/Reply.h"
#include "game/questions/QuestionData.h"
#include "minigames/common/SeatedClassController.h"

// A question is put to the class, some children raise a hand, and the player lets one of them answer. A wrong answer
// that the player sees through leaves the question to the others; a right one that he accepts ends it, and so does his
// own mistake. Whoever is the last to raise a hand knows the answer.
//
// The buttons with which the player judges stand on the game screen: events go to and fro.
class AskTheClassMiniGameController : public SeatedClassController {
public:
    AskTheClassMiniGameController();

    void SetUp() override;
    void StartMiniGame() override;
    int Sections() const override { return static_cast<int>(m_questions.size()); }
    void OfferMoves(Moves& moves) const override;

private:
    void PackUp() override;
    ClassResult Result() const override;

    Routine AskQuestions();
    Routine Ask(AskTheClass question);
    Routine LetPlayerChoose();
    Routine LetOneAnswer(std::string rightAnswer);
    std::string ChooseAnswer(const std::string& rightAnswer);
    void LookAt(const Student* student);
    void React(bool answer, bool playerCorrect);

    Ref<SceneObject> m_correctVFX, m_wrongVFX;

    std::vector<AskTheClass> m_questions;
    int m_wrongAnswers = 0; // of the player

    // The current question
    Students m_studentsWithHandsUp;
    Ref<Student> m_currentlySelectedStudent;
    bool m_isDisplayingCorrectAnswer = false;
    std::vector<std::string> m_possibleAnswers; // wrong ones that nobody gave yet
    std::size_t m_answerIndex = 0; // how many children have answered
    bool m_isAnswered = false; // whoever wanted to say something else doesn't come to it

    // The tutorial: the first child is wrong, the second one right.
    bool m_isFTUE = false, m_forceWrongAnswer = false, m_forceRightAnswer = false;

    BOOST_DESCRIBE_CLASS(AskTheClassMiniGameController, (SeatedClassController), (), (), (m_correctVFX, m_wrongVFX))
};
