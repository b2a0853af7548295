/*
 * Reports whichever mini game is currently running as its kind.
 */
#include "minigames/marking/MarkingMiniGame.h"

#include "game/day/MiniGameManager.h"

MiniGameTypes MarkingMiniGame::Kind() const
{
    return MiniGameManager::Instance()->GetCurrentMiniGame();
}
