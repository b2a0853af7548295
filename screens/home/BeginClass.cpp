/*
 * Goes on to a class or to the choice of a lesson, both by way of Begin.
 */
#include "screens/home/BeginClass.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "game/day/GameLevelManager.h"
#include "game/startup/GameplaySessionTracker.h"
#include "game/vocabulary/GameplayEvents.h"
#include "game/vocabulary/GameScreenManager.h"
#include "toolkit/popups/NetworkSettingsManager.h"

namespace {

void Begin(GameScreenManager::ScreenID screen, const Event<>& event)
{
    // Asked before anything changes, so a refusal leaves screen, pips and session bucket as they
    // were.
    if (!Riredara::Core->network->CheckCanPlay())
        return;
    // Before the event, so that its listeners run after the change of screen was asked for.
    GameScreenManager::ReplaceScreen(screen);
    event.Raise();
    GameLevelManager::Instance()->TryRemovePips();
    GameplaySessionTracker::UpdateBucket("start_screen_reboot");
}

} // namespace

void BeginClass()
{
    Begin(GameScreenManager::GAME_SCREEN, GameplayEvents::GameStarted);
}

void BeginLessonChoice()
{
    Begin(GameScreenManager::LEVEL_SELECT, GameplayEvents::ClassroomSelectionStarted);
}
