#include "minigames/common/ClassMiniGame.h"

#include "game/people/CharacterSelectionManager.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/GameplayEvents.h"

void ClassMiniGame::SetUp()
{
    AddStartScreen();
    m_spawnedController = ControllerTemplate()->Instantiate(m_parent.Get())->Get<ClassController>();
    CameraManager::Instance()->ActivateCamera(m_camera);
    m_spawnedController->SetUp();
}

void ClassMiniGame::AddStartScreen()
{
    GameManager::Instance()->AddStartScreen(m_kind);
}

void ClassMiniGame::Started()
{
    m_spawnedController->StartMiniGame();
}

void ClassMiniGame::ForceComplete()
{
    m_spawnedController->Finish();
}

void ClassMiniGame::Finished()
{
    GameplayEvents::MiniGameFinished.Raise(Kind());
}

int ClassMiniGame::SectionsPerGame() const
{
    return m_spawnedController ? m_spawnedController->Sections() : 0;
}

void ClassMiniGame::Clean()
{
    if (m_spawnedController) {
        m_spawnedController->CleanUp();
        m_spawnedController->Owner()->Destroy();
    }
    m_spawnedController = nullptr;
    CharacterSelectionManager::ShowTeacher();
}
