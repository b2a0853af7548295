#include "minigames/pencil/SharpeningPencilMiniGame.h"

#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/GameLevelManager.h"
#include "game/GameplayEvents.h"
#include "game/GameScreenManager.h"

void SharpeningPencilMiniGame::SetUp()
{
    m_miniGame = ControllerTemplate()->Instantiate(m_parent.Get())->Get<PencilMiniGameController>();
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::Pencil);
    CharacterSelectionManager::HideTeacher(); // who would stand in the picture
    GameScreenManager::ReplaceAllScreens(GameScreenManager::GAME_SCREEN);
    GameplayEvents::ToggleClassroomCosmetics.Raise(false, {ClassroomCosmeticType::PET});
    m_begin = StartRoutine(Begin());
}

Routine SharpeningPencilMiniGame::Begin()
{
    co_await Seconds(1);
    GameplayEvents::PencilMiniGameStarted.Raise();
    GameplayEvents::GameStarted.Raise();
    GameLevelManager::Instance()->TryRemovePips();
    m_miniGame->Started();
}

void SharpeningPencilMiniGame::Finished()
{
    GameplayEvents::MiniGameFinished.Raise(MiniGameTypes::PENCIL_SHARPENING);
}

void SharpeningPencilMiniGame::ForceComplete()
{
    Finished();
    m_miniGame->ForceComplete();
}

void SharpeningPencilMiniGame::Clean()
{
    m_begin.Stop();
    GameLevelManager::Instance()->ShowPips(0);
    CharacterSelectionManager::ShowTeacher();
    if (m_miniGame)
        m_miniGame->Owner()->Destroy();
    m_miniGame = nullptr;
}
