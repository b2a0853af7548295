#include "minigames/marking/MarkingMiniGame.h"

#include "engine/animation/Tween.h"
#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/ClassScreens.h"
#include "game/DifficultyManager.h"
#include "game/GameBuckets.h"
#include "game/GameLevelManager.h"
#include "game/GameManager.h"
#include "game/GameplayEvents.h"
#include "game/MiniGameManager.h"
#include "game/StudentManager.h"
#include "game/TilbaGameSettings.h"

#include <algorithm>

using Shot = CameraManager::GameplayCameras;

namespace {

constexpr int StudentsOfTutorial = 3;
constexpr float TimeToLookDown = 0.5f; // seconds
constexpr double TimeForLastReaction = 2.5;
constexpr double TimeForCamera = 2;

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

int AmountOfStudents()
{
    if (CurrentKind() == MiniGameTypes::MARKING_IMAGE_TEXT && !BucketFTUE::SeenMarkingFtue())
        return StudentsOfTutorial;
    return std::max(1, GameManager::Instance()->GameSetting().MiniGameSettings.markThePaperStudents);
}

void RememberTutorial()
{
    BucketFTUE::SetSeenMarkingFtue(true);
}

} // namespace

void MarkingMiniGame::OnCreated()
{
    GameplayEvents::CheckPaper += {this, &MarkingMiniGame::CheckPaper};
}

void MarkingMiniGame::OnDestroyed()
{
    GameplayEvents::CheckPaper -= {this, &MarkingMiniGame::CheckPaper};
    GameplayEvents::LevelCompleteScreenShowing -= {this, &MarkingMiniGame::LetTeacherReact};
}

void MarkingMiniGame::SetUp()
{
    AddStartScreen();
    GameplayEvents::LevelCompleteScreenShowing += {this, &MarkingMiniGame::LetTeacherReact};
    m_spawnedDesk = m_desks.Get()->Instantiate(m_deskParent.Get());

    // The camera looks straight ahead at who is waiting, until the class begins.
    CameraManager::Instance()->ActivateCamera(Shot::Paper);
    m_paperCamera = CameraManager::Instance()->GetCamera(Shot::Paper);
    m_paperCameraRotation = m_paperCamera->Owner()->Rotation();
    const glm::vec3 down = m_paperCamera->Owner()->EulerAngles();
    m_paperCamera->Owner()->SetEulerAngles({0, down.y, down.z});

    m_totalStudents = AmountOfStudents();
    StudentManager::Instance()->Spawn(m_totalStudents);
    if (Teacher* const teacher = GetTeacher()) {
        teacher->ClothesEnabled(false);
        teacher->Show();
        teacher->PlayRandomIdleStandAnimation({Teacher::TeacherStandIdleAnimStates::Idle02});
    }
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
}

void MarkingMiniGame::AddStartScreen()
{
    GameManager::Instance()->AddStartScreen(MiniGameTypes::MARKING_TEXT);
}

void MarkingMiniGame::Started()
{
    Tween::Rotation(m_paperCamera->Owner(), m_paperCameraRotation, TimeToLookDown).Ease(Easing::InOutSine);
    if (Student* const student = StudentManager::Instance()->GetCurrentStudent())
        student->ShowPaper();
}

int MarkingMiniGame::SectionsPerGame() const
{
    return StudentManager::Instance()->AmountOfStudents();
}

void MarkingMiniGame::CheckPaper(int /*correctAnswers*/, int correctlyMarkedAnswers, int totalAnswers)
{
    const MiniGameTypes kind = CurrentKind();
    const int mistakes = totalAnswers - correctlyMarkedAnswers;
    GameplayEvents::MinigameProgressMade.Raise();
    GameplayEvents::MinigameInteraction.Raise(kind, ChoiceContext::NO_CHOICE, mistakes);

    Student* const student = StudentManager::Instance()->GetCurrentStudent();
    if (m_isEnding || !student || std::ranges::find(m_markedStudents, student) != m_markedStudents.end())
        return;
    m_markedStudents.emplace_back(student);
    if (Teacher* const teacher = GetTeacher())
        teacher->HandPaperBackToStudent({this, &MarkingMiniGame::ReturnPaper});
    if (kind == MiniGameTypes::MARKING_DRAWING)
        GameplayEvents::DrawingMarked.Raise();
    m_totalAnswers += totalAnswers;
    m_papersMarkedCorrectly += mistakes == 0;
    DifficultyManager::Instance()->UpdateDifficulty(mistakes, false);
    if (static_cast<int>(m_markedStudents.size()) >= StudentManager::Instance()->AmountOfStudents())
        StartRoutine(EndSoon());
}

void MarkingMiniGame::ReturnPaper()
{
    if (!m_markedStudents.empty() && m_markedStudents.back())
        m_markedStudents.back()->ReceivePaper();
}

void MarkingMiniGame::ReturnPaperWithoutGrade()
{
    Student* const student = StudentManager::Instance()->GetCurrentStudent();
    if (m_isEnding && student) // not the first one of the next class
        student->ReceivePaper(false);
}

void MarkingMiniGame::ForceComplete()
{
    if (m_isEnding)
        return;
    if (PaperOnDesk())
        GetTeacher()->HandPaperBackToStudent({this, &MarkingMiniGame::ReturnPaperWithoutGrade});
    StartRoutine(EndSoon());
}

Routine MarkingMiniGame::EndSoon()
{
    m_isEnding = true;
    co_await Seconds(TimeForLastReaction);
    MiniGameManager::Instance()->FinishMiniGame();
}

void MarkingMiniGame::Finished()
{
    GameplayEvents::MiniGameFinished.Raise(CurrentKind());
    StartRoutine(ShowResults());
}

Routine MarkingMiniGame::ShowResults()
{
    CameraManager::Instance()->ActivateCamera(Shot::LevelComplete);
    if (Teacher* const teacher = GetTeacher()) {
        teacher->ClothesEnabled(true);
        teacher->GetUp();
    }
    co_await Seconds(TimeForCamera);
    GameplayEvents::CameraPanningFinished.Raise();
    GameLevelManager::Instance()->TryShowLevelCompleteScreen({.totalAnswers = std::max(1, m_totalAnswers),
                                                              .papersCorrectlyMarked = m_papersMarkedCorrectly,
                                                              .totalStudents = m_totalStudents,
                                                              .screenType = ScreenType::MARKING},
                                                             &RememberTutorial);
}

void MarkingMiniGame::LetTeacherReact()
{
    GameplayEvents::TeacherReact.Raise(static_cast<float>(m_papersMarkedCorrectly)
                                       / static_cast<float>(std::max(1, m_totalStudents)));
}

void MarkingMiniGame::Clean()
{
    StopRoutines();
    GameplayEvents::LevelCompleteScreenShowing -= {this, &MarkingMiniGame::LetTeacherReact};
    if (m_paperCamera) {
        Tween::KillAllOf(m_paperCamera->Owner());
        m_paperCamera->Owner()->SetRotation(m_paperCameraRotation);
    }
    m_paperCamera = nullptr;
    if (Teacher* const teacher = GetTeacher())
        teacher->PlayRandomIdleStandAnimation();
    if (PaperBase* const paper = PaperOnDesk()) // its child goes without it
        paper->Owner()->Destroy();
    if (m_spawnedDesk)
        m_spawnedDesk->Destroy();
    m_spawnedDesk = nullptr;
    StudentManager::Instance()->DestroyStudents();
    m_markedStudents.clear();
    m_totalStudents = m_totalAnswers = m_papersMarkedCorrectly = 0;
    m_isEnding = false;
}
