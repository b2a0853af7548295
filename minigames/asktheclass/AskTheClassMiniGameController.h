#pragma once

#include "engine/animation/Tween.h"
#include "game/Classroom.h"
#include "game/MiniGame.h"
#include "game/questions/QuestionData.h"
#include "game/Student.h"

#include <vector>

// A question is put to the class, some children raise a hand, and the player lets one of them answer. A wrong answer
// that the player sees through leaves the question to the others; a right one that he accepts ends it, and so does his
// own mistake. Whoever is the last to raise a hand knows the answer.
//
// The buttons with which the player judges stand on the game screen: events go to and fro.
class AskTheClassMiniGameController : public MiniGameController {
public:
    void StartMiniGame();
    void ForceComplete() { Finish(); }
    int AmountOfQuestions() const { return static_cast<int>(m_questions.size()); }
    bool IsDisplayingCorrectAnswer() const { return m_isDisplayingCorrectAnswer; }
    void StopFTUE() { m_isFTUE = m_forceWrongAnswer = m_forceRightAnswer = false; }

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using Students = std::vector<Ref<Student>>;

    void After(float seconds, void (AskTheClassMiniGameController::*step)());
    void OneByOne(const Students& students, void (Student::*act)());
    void SpawnStudents();

    void AskQuestion();
    void PutHandsUp();
    void RaiseHandsWithDelay();
    void EnableSelection();
    void CancelPendingHandsUp();

    void Select(Student* student);
    std::string ChooseAnswer();
    void LookAt(Student* student);
    void AwaitAnswer();

    void Judge(bool answer);
    void EndQuestion(bool playerCorrect);
    void LookAtClass();
    void CheckForQuestionComplete();
    void NextQuestion();
    void Finish();
    void ShowResults();
    void LetTeacherReact();

    std::vector<Ref<SceneObject>> m_positions; // seats
    std::vector<Resource<Template>> m_studentTemplates;
    std::vector<Ref<DeskCameraPosition>> m_cameraPositions; // one for each seat
    Ref<SceneObject> m_correctVFX, m_wrongVFX;

    Students m_spawnedStudents; // one for each seat
    std::vector<AskTheClass> m_questions;
    int m_questionsAnswered = 0;
    int m_wrongAnswers = 0; // of the player
    bool m_hasFinished = false;

    // The current question
    Students m_studentsWithHandsUp;
    Ref<Student> m_currentlySelectedStudent;
    std::vector<Tween> m_pendingHandUpRoutines; // and whatever else the children do one by one
    bool m_canSelectStudent = false;
    bool m_isDisplayingCorrectAnswer = false;
    std::vector<std::string> m_possibleAnswers; // wrong ones that nobody gave yet
    int m_answerIndex = 0; // how many children have answered

    // The tutorial: the first child is wrong, the second one right.
    bool m_isFTUE = false, m_forceWrongAnswer = false, m_forceRightAnswer = false;

    BOOST_DESCRIBE_CLASS(AskTheClassMiniGameController, (MiniGameController), (), (),
                         (m_positions, m_studentTemplates, m_cameraPositions, m_correctVFX, m_wrongVFX))
};
