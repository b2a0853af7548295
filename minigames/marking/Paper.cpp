/*
 * Takes a paper from its questions to its grade. InitPaper builds the questions and keeps them
 * closed, ShowPaper presents them, and PaperMarkStart opens them for marking. Each change of a
 * mark comes in through QuestionCompleted, which moves pencil, eraser and tutorial on. When no
 * question is left without a mark, the paper is graded once, and after a pause CheckPaper reports
 * the numbers to whoever runs the class.
 */
#include "minigames/marking/Paper.h"

#include "boot/AudioAccess.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Reply.h"
#include "game/analytics/GameAnalytics.h"
#include "game/people/Student.h"
#include "game/questions/QuestionsManager.h"
#include "game/records/GameAssets.h"
#include "game/stage/CameraManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "minigames/marking/GuessingManager.h"
#include "minigames/marking/MarkingEvents.h"
#include "minigames/questions/AnswerBox.h"
#include "toolkit/Tovalo.h"
#include "toolkit/widgets/Presence.h"

#include <algorithm>

namespace {

constexpr int Nothing = -1; // instead of a question's number

} // namespace

void Paper::OnStarted()
{
    m_debugSubmit->OnClicked += {this, &Paper::OnSubmit};
}

void Paper::InitPaper(bool showFTUE, QuestionType questionType,
                      const std::vector<const BaseQuestionData*>& ftueQuestions)
{
    QuestionsManager& bank = *QuestionsManager::Instance();
    const int amount = questionType == QuestionType::DRAWING ? 1 : 3;
    QuestionsManager::Questions questions = ftueQuestions;
    // Questions passed in by the caller take precedence; the bank is asked only if there are none.
    if (questions.empty())
        questions = showFTUE ? bank.GetFTUEQuestions(questionType, amount) : bank.GetQuestions(questionType, amount);
    m_isShowingFTUE = showFTUE;
    if (showFTUE)
        m_ftueObject->SetActive(true);
    for (const BaseQuestionData* const data : questions) {
        SceneObject* const view = ViewOf(*data).Instantiate(m_questionTransform.Get());
        // The index, taken before the question is added, is the number by which QuestionCompleted
        // finds it again. Only the third question counts as the bottom one, so a drawing paper
        // with its single question has none.
        const int index = static_cast<int>(m_questions.size());
        m_questions.emplace_back(view->Get<QuestionBase>());
        m_questions.back()->InitQuestion(*data, index == 2, index, this);
        if (showFTUE)
            m_questions.back()->GetAnswerBox().LeaveTeaching();
    }
    if (!questions.empty())
        WriteHeader(*questions.front());
    // Nothing equals no index, so every question is closed until OpenQuestions.
    LetOnlyMark(Nothing); // while the student holds it
    m_canvas->Owner()->SetActive(false);
}

void Paper::WriteHeader(const BaseQuestionData& question)
{
    m_title->SetText(Tovalo::GetLocalisedText("CatagoryTitle." + NameOf(*question.Category())));
    // The student is looked up among the parents and kept, so this has to run while the paper
    // still hangs below its student; SeeMark needs the reference later.
    m_student = Owner()->GetInParents<Student>();
    if (m_student) {
        const std::string& name = m_student->Owner()->Name();
        // Cuts off what follows a bracket: "Mia(Clone)" becomes "Mia". Without a bracket, find
        // returns npos and the whole name stays.
        m_studentName->SetText(name.substr(0, name.find('(')));
    }
}

const Template& Paper::ViewOf(const BaseQuestionData& data) const
{
    if (dynamic_cast<const MissingLetterData*>(&data))
        return *m_missingLetterTemplate.Get();
    if (dynamic_cast<const ImageTextQuestionData*>(&data))
        return *m_imageQuestionTemplate.Get();
    if (dynamic_cast<const DrawingQuestionData*>(&data))
        return *m_drawingQuestionTemplate.Get();
    // Whatever matches none of the casts above is shown as a plain text question.
    return *m_textQuestionTemplate.Get();
}

void Paper::EnableCanvas()
{
    m_canvas->Owner()->SetActive(true);
}

void Paper::ShowPaper()
{
    Riredara::Audio->PlayOneShotSFX(Sounds().paperSwoosh);
    if (m_isShowingFTUE) {
        if (AnswerBox::UsesSelectionButtons())
            m_questions[0]->GetAnswerBox().ShowOnlyTickButton();
        PlayTutorial("PaperFTUE-01");
    }
    for (const Ref<QuestionBase>& question : m_questions)
        question->OnShow();
    m_pencil->Owner()->SetActive(true);
    CheckForComplete(); // one without questions is
    StartRoutine(OpenQuestions());
}

Routine Paper::OpenQuestions()
{
    // Marks are accepted only after this event. In the tutorial just the first question opens
    // then, and QuestionCompleted opens the others one by one.
    Reply<> lies(GameplayEvents::PaperMarkStart);
    co_await lies;
    for (std::size_t i = 0; i < m_questions.size(); ++i)
        m_questions[i]->SetBlocksRaycasts(i == 0 || !m_isShowingFTUE);
}

void Paper::PlayTutorial(std::string state)
{
    // With buttons the state "PaperFTUE-01" becomes "PaperFTUE-01-WithButtons". The third step and
    // the outro have no such variant and are played directly.
    if (AnswerBox::UsesSelectionButtons())
        state += "-WithButtons";
    m_ftueAnimator->PlayAnimation(state);
}

void Paper::LetOnlyMark(int questionID)
{
    for (std::size_t i = 0; i < m_questions.size(); ++i)
        m_questions[i]->SetBlocksRaycasts(static_cast<int>(i) == questionID);
}

void Paper::QuestionCompleted(int questionID)
{
    // Grading and the wiping of the ink afterwards may change answers too; they must not start the
    // paper again.
    if (m_isGraded)
        return;
    // Comes before the check for NOT_SET, because a mark taken back also moves the pencil and may
    // hide the eraser. After the last mark this grades the paper, and the lines below still run
    // for that mark.
    CheckForComplete();
    const QuestionBase& question = *m_questions[questionID];
    if (question.CurrentAnswer() == QuestionBase::Answers::NOT_SET)
        return;
    if (m_student)
        m_student->SeeMark(question.CheckMark());
    if (!m_isShowingFTUE)
        return;
    if (questionID == 0) {
        if (AnswerBox::UsesSelectionButtons())
            m_questions[1]->GetAnswerBox().ShowOnlyCrossButton();
        PlayTutorial("PaperFTUE-02");
        LetOnlyMark(1);
    } else if (questionID == 1) {
        m_ftueAnimator->PlayAnimation("PaperFTUE-03");
        LetOnlyMark(2);
    } else
        m_ftueAnimator->PlayAnimation("PaperFTUE-03-Outro");
}

void Paper::OnPointerDown(PointerEvent&)
{
    // A press on the paper itself marks nothing; it points to the answer that is due.
    const QuestionBase* const next = NextQuestion();
    if (m_isGraded || !next)
        return;
    Riredara::Audio->PlaySFX(Sounds().menuNeutral);
    next->GetAnswerBox().ShowHow();
}

// That has no mark yet; null if all have one.
const QuestionBase* Paper::NextQuestion() const
{
    // Searches from the top, so an earlier question whose mark was taken back is next again,
    // before the later ones.
    const auto next = std::ranges::find(m_questions, QuestionBase::Answers::NOT_SET,
                                        [](const Ref<QuestionBase>& question) { return question->CurrentAnswer(); });
    return next == m_questions.end() ? nullptr : next->Get();
}

void Paper::CheckForComplete()
{
    const QuestionBase* const next = NextQuestion();
    // At most one box is the next one; with all marked, next is null and matches none.
    for (const Ref<QuestionBase>& question : m_questions)
        question->GetAnswerBox().SetIsNext(question.Get() == next);
    if (!next) {
        CalculateGrade();
        return;
    }
    // In the tutorial the pencil waits at a place of its own, except for the bottom question,
    // where it goes to the answer as usual.
    const bool isTaught = m_isShowingFTUE && !next->IsBottomQuestion();
    m_pencil->WaitAt(isTaught ? m_ftuePencilPlace.Get() : next->GetAnswerBox().PencilPlace());
    const bool hasMark = std::ranges::any_of(m_questions, [](const Ref<QuestionBase>& question) {
        return question->CurrentAnswer() != QuestionBase::Answers::NOT_SET;
    });
    Presence& eraser = Presence::Of(*m_resetButton->Owner());
    // In the tutorial nobody could mark again what was taken back.
    if (hasMark && !m_isShowingFTUE && !AnswerBox::UsesSelectionButtons())
        eraser.Show();
    else
        eraser.Hide();
}

void Paper::Reset()
{
    Riredara::Audio->PlaySFX(Sounds().menuNeutral);
    // GuessingManager listens to this and restarts the recognizer that was drawn on last, which
    // sets its question back to NOT_SET.
    GameplayEvents::ClearPressed.Raise();
    ProjectAnalyticsHandler::UndoUsed();
}

void Paper::CalculateGrade()
{
    if (m_isGraded)
        return;
    // Set before anything is raised or displayed, so that a mark reported meanwhile can't lead to
    // a second grading.
    m_isGraded = true;
    Presence::Of(*m_resetButton->Owner()).Hide();
    m_pencil->WaitAt(nullptr);
    GameplayEvents::PaperMarkEnded.Raise();

    int correctAnswers = 0, correctlyMarked = 0;
    float markingWait = 0;
    for (const Ref<QuestionBase>& question : m_questions) {
        question->SetBlocksRaycasts(false);
        // Two separate tallies: correctlyMarked judges the player, correctAnswers goes into the
        // grade.
        if (question->CheckCorrectnessOfMarking())
            ++correctlyMarked;
        else
            markingWait = 0.25f;
        question->DisplayMarking(markingWait);
        correctAnswers += question->CheckMark();
    }
    const GameplaySettings& settings = GameplaySettings::Instance();
    if (settings.showGrades)
        DisplayGrade(correctAnswers);
    if (correctlyMarked == static_cast<int>(m_questions.size()))
        Riredara::Haptics->Trigger(HapticType::MEDIUM);
    else {
        if (settings.enableCameraShake)
            CameraManager::Instance()->TriggerShake(0.25f);
        Riredara::Haptics->TriggerBurst({.amount = 2, .timeBetween = 0.3f, .type = HapticType::HEAVY});
    }
    StartRoutine(WaitToMarkPaper(correctAnswers, correctlyMarked, markingWait));
}

void Paper::DisplayGrade(int correctAnswers)
{
    constexpr const char* Grades[] = {"Grade-F", "Grade-D", "Grade-B", "Grade-A"};
    // Integer division yields an index from 0 to 3. With three questions each right answer is one
    // grade; with a single one it is F or A. An empty paper gets F instead of a division by zero.
    const int share = m_questions.empty() ? 0 : 3 * correctAnswers / static_cast<int>(m_questions.size());
    m_gradeAnimator->PlayAnimation(Grades[share]);
}

Routine Paper::WaitToMarkPaper(int correctAnswers, int correctlyMarked, float markingWait)
{
    const int total = static_cast<int>(m_questions.size());
    const GameplaySettings& settings = GameplaySettings::Instance();
    // The pauses add up: with camera shake, a wrong mark and grades shown, CheckPaper comes after
    // 0 + 0.25 + 1 = 1.25 seconds.
    co_await Seconds(settings.enableCameraShake ? 0 : 0.25f);
    GameplayEvents::PaperMarked.Raise(correctlyMarked == total);
    co_await Seconds(markingWait);
    co_await Seconds(settings.showGrades ? 1 : 1.75f);
    m_pencil->Owner()->SetActive(false);
    // MarkingController reads these by position, so their order must stay as it is.
    GameplayEvents::CheckPaper.Raise(correctAnswers, correctlyMarked, total);
    // Empties the undo list as well; otherwise taking back a mark on the next paper could reach
    // into this one.
    GuessingManager::Instance()->ResetDrawingAreas();
    GameplayEvents::UpdateGameScreenUI.Raise();
}
