/*
 * Finds the scanner class through the manager, reaches the X-ray camera under the spawned
 * controller, and counts each finished session, which IsHostageLevel later uses to decide when a
 * villain is due.
 */
#include "minigames/scan/ScanStudentsMiniGame.h"

#include "game/day/MiniGameManager.h"
#include "game/records/GameBuckets.h"

ScanStudentsMiniGame* ScanStudentsMiniGame::Instance()
{
    return dynamic_cast<ScanStudentsMiniGame*>(MiniGameManager::Instance()->ScanStudentsMiniGame());
}

Camera* ScanStudentsMiniGame::XRay() const
{
    return SpawnedController() ? SpawnedController()->Owner()->GetInChildren<Camera>(true) : nullptr;
}

void ScanStudentsMiniGame::Finished()
{
    ClassMiniGame::Finished();
    BucketGameplay::IncrementAndSetBodyScanMinigameSessionsComplete(1);
}
