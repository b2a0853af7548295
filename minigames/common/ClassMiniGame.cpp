/*
 * Stands between the day, which knows a class only as a MiniGame, and the controller that plays
 * it. SetUp makes the controller from its template, Started begins it, and Clean destroys it. In
 * between, each MinigameProgressMade adds one section to the count that Finished looks at. If no
 * controller could be made, SectionsPerGame is 0 and Started goes straight to the curtain.
 */
#include "minigames/common/ClassMiniGame.h"

#include "engine/scene/Guard.h"
#include "game/day/MiniGameManager.h"
#include "game/people/CharacterSelectionManager.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"

void ClassMiniGame::OnCreated()
{
    GameplayEvents::MinigameProgressMade += {this, &ClassMiniGame::CountProgress};
}

void ClassMiniGame::SetUp()
{
    m_kind = MiniGameManager::Instance()->GetCurrentMiniGame();
    // Needs m_kind, so it comes after the line above.
    AddStartScreen();
    const auto makeController = [this] {
        m_spawnedController = ControllerTemplate()->Instantiate<ClassController>(m_parent.Get());
    };
    // If this fails there is no controller to set up, but the start screen and the camera are
    // there all the same.
    const bool isThere = Guard(*this, makeController);
    if (m_camera)
        CameraManager::Instance()->ActivateCamera(*m_camera);
    else
        Debugger::Error(Owner()->Path() + " names no m_camera, so the player looks on from afar");
    if (isThere)
        Guard(*m_spawnedController, [this] { m_spawnedController->SetUp(); });
}

void ClassMiniGame::AddStartScreen()
{
    GameManager::Instance()->AddStartScreen(m_kind);
}

void ClassMiniGame::Started()
{
    m_progressMade = 0;
    if (m_spawnedController)
        m_spawnedController->Begin();
    else
        ClassController::LeaveBehindCurtain();
}

void ClassMiniGame::ForceComplete()
{
    if (!m_spawnedController || !m_spawnedController->CanBeForcedToEnd())
        return;
    // Filled up so that Finished doesn't report an empty bar: an exam with 3 sections and none
    // done counts as 3.
    m_progressMade = SectionsPerGame(); // nobody expects more
    m_spawnedController->Finish();
}

void ClassMiniGame::Finished()
{
    // Without a controller SectionsPerGame is 0, so the pointer is not followed.
    if (m_progressMade == 0 && SectionsPerGame() > 0 && !m_spawnedController->MayEndWithoutProgress())
        Debugger::Error("The class " + NameOf(m_kind)
                        + " is over, and its progress bar is still empty: it has raised no "
                          "MinigameProgressMade");
    GameplayEvents::MiniGameFinished.Raise(m_kind);
}

int ClassMiniGame::SectionsPerGame() const
{
    return m_spawnedController ? m_spawnedController->Sections() : 0;
}

void ClassMiniGame::Clean()
{
    CharacterSelectionManager::ShowTeacher(); // whom the class may put back where he was
    if (m_spawnedController) {
        Guard(*this, [this] { m_spawnedController->CleanUp(); }); // or the next class would never come
        m_spawnedController->Owner()->Destroy();
    }
    // From here on SectionsPerGame gives 0 and ForceComplete does nothing, until the next SetUp.
    m_spawnedController = nullptr;
}
