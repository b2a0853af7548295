/*
 * Brings the ask-the-class game into the room and takes it out again. SetUp adds the start screen,
 * turns to the class camera and spawns the controller from its template; Started and ForceComplete
 * just pass the call on to that controller, so SetUp must come first. Finished records the
 * tutorial as seen.
 */
#include "minigames/asktheclass/AskTheClassMiniGame.h"

#include "game/CameraManager.h"
#include "game/CharacterSelectionManager.h"
#include "game/GameBuckets.h"
#include "game/GameManager.h"
#include "game/GameplayEvents.h"
#include "game/questions/QuestionsManager.h"

void AskTheClassMiniGame::SetUp()
{
    AddStartScreen();
    CameraManager::Instance()->ActivateCamera(CameraManager::GameplayCameras::AskTheClass);
    m_spawnedController = ControllerTemplate()->Instantiate(m_parent.Get())->Get<AskTheClassMiniGameController>();
    CharacterSelectionManager::HideTeacher();
    GameplayEvents::ToggleClassroomCosmetics.Raise(true, {});
    QuestionsManager::Instance(); // reads all sheets here, where nobody waits for the answer to a tap
}

void AskTheClassMiniGame::AddStartScreen()
{
    GameManager::Instance()->AddStartScreen(MiniGameTypes::ASK_THE_CLASS);
}

void AskTheClassMiniGame::Started()
{
    m_spawnedController->StartMiniGame();
}

void AskTheClassMiniGame::ForceComplete()
{
    m_spawnedController->ForceComplete();
}

void AskTheClassMiniGame::Finished()
{
    BucketFTUE::SetSeenAskTheClassFtue(true);
}

void AskTheClassMiniGame::Clean()
{
    CharacterSelectionManager::ShowTeacher();
    // Cleaning up before a controller was spawned, or twice, does no harm, as the pointer is
    // cleared below.
    if (m_spawnedController)
        m_spawnedController->Owner()->Destroy();
    m_spawnedController = nullptr;
}
