#include "minigames/marking/MarkingMiniGame.h"

#include "game/MiniGameManager.h"

MiniGameTypes MarkingMiniGame::Kind() const
{
    return MiniGameManager::Instance()->GetCurrentMiniGame();
}
