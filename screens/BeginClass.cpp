/*
 * Starts a class or the choice of a lesson by one shared path, which differs only in the screen
 * and the event.
 */
#include "screens/BeginClass.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "game/GameLevelManager.h"
#include "game/GameplayEvents.h"
#include "game/GameplaySessionTracker.h"
#include "game/GameScreenManager.h"
#include "toolkit/NetworkSettingsManager.h"

namespace {

bool Begin(GameScreenManager::ScreenID screen, const Event<>& event)
{
    // Tested before anything changes, so a false result leaves the screen alone and raises no
    // event.
    if (!Riredara::Core->network->CheckCanPlay())
        return false;
    GameScreenManager::ReplaceScreen(screen);
    // Listeners are called after the request for the new screen.
    event.Raise();
    GameLevelManager::Instance()->TryRemovePips();
    GameplaySessionTracker::UpdateBucket("start_screen_reboot");
    return true;
}

} // namespace

bool BeginClass()
{
    return Begin(GameScreenManager::GAME_SCREEN, GameplayEvents::GameStarted);
}

bool BeginLessonChoice()
{
    return Begin(GameScreenManager::LEVEL_SELECT, GameplayEvents::ClassroomSelectionStarted);
}
