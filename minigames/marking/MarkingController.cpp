/*
 * Runs a class in which students hand in papers one after another, and adds up how well the player
 * marked them. For each paper MarkNext waits until CheckPaper brings its numbers, has the teacher
 * hand it back, and updates the totals from which Result is built. If the class ends early, PackUp
 * returns the paper on the desk unmarked.
 */
#include "minigames/marking/MarkingController.h"

#include "engine/scene/Reply.h"
#include "game/day/MiniGameManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/people/StudentManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>

namespace {

constexpr int StudentsOfTutorial = 3;

Teacher* GetTeacher()
{
    return CharacterSelectionManager::Instance()->GetTeacher();
}

// The one that lies before the player; null if a child has it.
PaperBase* PaperOnDesk()
{
    const Teacher* const teacher = GetTeacher();
    return teacher ? teacher->Owner()->GetInChildren<PaperBase>(true) : nullptr;
}

MiniGameTypes CurrentKind()
{
    return MiniGameManager::Instance()->GetCurrentMiniGame();
}

} // namespace

int MarkingController::AmountOfStudents() const
{
    // The tutorial's fixed number applies only to image and text questions, and only until
    // CompletedFTUE has been recorded.
    if (CurrentKind() == MiniGameTypes::MARKING_IMAGE_TEXT && !BucketFTUE::SeenMarkingFtue())
        return StudentsOfTutorial;
    return std::max(1, GameManager::Instance()->GameSetting().MiniGameSettings.markThePaperStudents);
}

void MarkingController::HandIn(Student& first)
{
    first.ShowPaper();
}

Routine MarkingController::MarkNext()
{
    Reply<int, int, int> paper(GameplayEvents::CheckPaper);
    co_await paper;
    // The paper raises CheckPaper with the right answers, the correctly marked ones and the total,
    // in this order. With 3 questions of which 2 were marked correctly, mistakes is 1.
    const int answers = paper.Get<2>();
    const int mistakes = answers - paper.Get<1>();
    GameplayEvents::MinigameProgressMade.Raise();
    GameplayEvents::MinigameInteraction.Raise(CurrentKind(), ChoiceContext::NO_CHOICE, mistakes);
    if (Teacher* const teacher = GetTeacher())
        teacher->HandPaperBackToStudent({this, &MarkingController::ReturnPaper});
    if (CurrentKind() == MiniGameTypes::MARKING_DRAWING)
        GameplayEvents::DrawingMarked.Raise();
    ++m_papersMarked;
    m_totalAnswers += answers;
    // Adds one only for a paper without a single mistake.
    m_papersMarkedCorrectly += mistakes == 0;
    DifficultyManager::Instance()->UpdateDifficulty(mistakes, false);
}

void MarkingController::ReturnPaper()
{
    if (Student* const student = StudentManager::Instance()->GetCurrentStudent())
        student->ReceivePaper();
}

void MarkingController::ReturnUnmarked()
{
    if (Student* const student = StudentManager::Instance()->GetCurrentStudent())
        student->ReceivePaper(false);
}

void MarkingController::PackUp()
{
    // Once every section is marked, the last paper is already on its way back through MarkNext. A
    // paper on the desk also means that there is a teacher, so GetTeacher needs no check of its
    // own.
    if (m_papersMarked < Sections() && PaperOnDesk())
        GetTeacher()->HandPaperBackToStudent({this, &MarkingController::ReturnUnmarked});
}

ClassResult MarkingController::Result() const
{
    // Stays at least 1 even if the class ended before any paper was marked.
    return {.totalAnswers = std::max(1, m_totalAnswers),
            .papersCorrectlyMarked = m_papersMarkedCorrectly,
            .totalStudents = Sections(),
            .screenType = ScreenType::MARKING};
}

void MarkingController::CompletedFTUE()
{
    BucketFTUE::SetSeenMarkingFtue(true);
}

void MarkingController::CleanUp()
{
    // A paper on the desk hangs below the teacher, not below its student, so it is removed here by
    // itself.
    if (PaperBase* const paper = PaperOnDesk()) // its child goes without it
        paper->Owner()->Destroy();
    HandInController::CleanUp();
}
