/*
 * Opens the pencil class by itself: SetUp() starts a routine that waits a second, removes the pips
 * and raises the two starting events, the first of which brings up the hint text.
 */
#include "minigames/pencil/SharpeningPencilMiniGame.h"

#include "game/analytics/GameAnalytics.h"
#include "game/day/GameLevelManager.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "minigames/pencil/PencilEvents.h"

void SharpeningPencilMiniGame::SetUp()
{
    ClassMiniGame::SetUp();
    m_begin = StartRoutine(Begin());
}

void SharpeningPencilMiniGame::AddStartScreen()
{
    GameScreenManager::ReplaceAllScreens(GameScreenManager::GAME_SCREEN);
}

Routine SharpeningPencilMiniGame::Begin()
{
    co_await Seconds(1);
    GameLevelManager::Instance()->TryRemovePips();
    GameplayEvents::PencilMiniGameStarted.Raise();
    GameplayEvents::GameStarted.Raise();
}

void SharpeningPencilMiniGame::Clean()
{
    // Stopped first, or a class cleared away within that second would still start.
    m_begin.Stop();
    ProjectAnalyticsHandler::SendGameOverEvent(MiniGameTypes::PENCIL_SHARPENING);
    GameLevelManager::Instance()->ShowPips(0);
    ClassMiniGame::Clean();
}
