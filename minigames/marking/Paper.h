#pragma once

#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/people/PaperBase.h"
#include "game/questions/QuestionData.h"
#include "minigames/marking/MarkingPencil.h"
#include "toolkit/widgets/UIAnimator.h"

#include <string>
#include <vector>

class QuestionBase;
class Student;

// A test paper, from its student's hand to the teacher's desk and back:
//
//     paper->InitPaper(false, QuestionType::TEXT); // once, right after it was made; it hides
//     paper->EnableCanvas();                       // the student shows it
//     paper->ShowPaper();                          // it flies to the desk
//     GameplayEvents::PaperMarkStart.Raise();      // it lies there, and the player marks it
//
// When every question has a mark, the paper grades itself, once. It says how that went: PaperMarkEnded at once, then
// PaperMarked, and CheckPaper when the player has seen enough and the student can have it back.
class Paper : public PaperBase {
public:
    // Three questions, or one drawing: these, or else some of today's lesson. The first paper of a new player explains
    // itself.
    void InitPaper(bool showFTUE, QuestionType questionType,
                   const std::vector<const BaseQuestionData*>& ftueQuestions = {}) override;

    void EnableCanvas() override;
    void ShowPaper() override;
    void QuestionCompleted(int questionID) override;

    const std::vector<Ref<QuestionBase>>& questions() const { return m_questions; }
    Button* GetClearButton() const { return m_resetButton.Get(); }

    void OnStarted() override;
    void OnPointerDown(PointerEvent& press) override; // where nothing can be marked, or not yet

    void OnSubmit() { CalculateGrade(); } // as it is
    void Reset(); // the last mark is taken back

private:
    const Template& ViewOf(const BaseQuestionData& data) const;
    void WriteHeader(const BaseQuestionData& question);
    Routine OpenQuestions();
    const QuestionBase* NextQuestion() const;
    void CheckForComplete();
    void CalculateGrade();
    void DisplayGrade(int correctAnswers);
    Routine WaitToMarkPaper(int correctAnswers, int correctlyMarked, float markingWait);
    void PlayTutorial(std::string state);
    void LetOnlyMark(int questionID);

    Resource<Template> m_imageQuestionTemplate, m_textQuestionTemplate, m_missingLetterTemplate,
        m_drawingQuestionTemplate;
    Ref<SceneObject> m_questionTransform; // the questions go below it
    Ref<Canvas> m_canvas;
    Ref<Button> m_debugSubmit; // grades it at once; whoever tests the game lets it be seen
    Ref<Button> m_resetButton;
    Ref<UIAnimator> m_gradeAnimator;
    Ref<MarkingPencil> m_pencil;
    Ref<Label> m_title, m_studentName;
    Ref<SceneObject> m_ftueObject;
    Ref<UIAnimator> m_ftueAnimator;
    Ref<SceneObject> m_ftuePencilPlace; // goes where the pencil is to go

    Ref<Student> m_student; // who has written it
    std::vector<Ref<QuestionBase>> m_questions;
    bool m_isShowingFTUE = false;
    bool m_isGraded = false;

    BOOST_DESCRIBE_CLASS(Paper, (PaperBase), (OnSubmit, Reset), (),
                         (m_imageQuestionTemplate, m_textQuestionTemplate, m_missingLetterTemplate,
                          m_drawingQuestionTemplate, m_questionTransform, m_canvas, m_debugSubmit, m_resetButton,
                          m_gradeAnimator, m_pencil, m_title, m_studentName, m_ftueObject, m_ftueAnimator,
                          m_ftuePencilPlace))
};
