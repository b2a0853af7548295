/*
 * Takes a running game back to the home screen after cloud data was restored. The event itself
 * only sets a flag; OnFrame then looks each frame whether both managers exist and are not
 * temporary, and runs TriggerReload once they do. The one instance survives scene loads, so a
 * queued reload isn't lost while scenes change.
 */
#include "game/day/ReloadMainSceneOnCloudDataLoaded.h"

#include "boot/AudioAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "game/day/MiniGameManager.h"
#include "game/stage/CameraManager.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/ClassScreens.h"
#include "game/vocabulary/GameplayEvents.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"

namespace {

void LogReload(const std::string& text)
{
    SocialPlatformsUtils::Log("ReloadMainSceneOnCloudDataLoaded :: " + text);
}

const char* Text(bool value)
{
    return value ? "True" : "False";
}

} // namespace

void ReloadMainSceneOnCloudDataLoaded::OnCreated()
{
    // A further copy, as when the scene is loaded again, removes its own object and leaves the
    // first in charge.
    if (s_instance) {
        Owner()->Destroy();
        return;
    }
    s_instance = this;
    Owner()->SurviveSceneLoads();
}

void ReloadMainSceneOnCloudDataLoaded::OnEnabled()
{
    // Only the kept instance listens, or a surplus copy would queue a reload of its own.
    if (s_instance == this)
        SocialPlatformEvents::OnCloudDataRestored += {this, &ReloadMainSceneOnCloudDataLoaded::QueueReload};
}

void ReloadMainSceneOnCloudDataLoaded::OnDisabled()
{
    SocialPlatformEvents::OnCloudDataRestored -= {this, &ReloadMainSceneOnCloudDataLoaded::QueueReload};
}

void ReloadMainSceneOnCloudDataLoaded::QueueReload()
{
    // Several restores before the managers are ready end up in this one flag and cause a single
    // reload.
    m_hasPendingReload = true;
    // Due at once, so the first frame that has to wait logs; after that it is one line a second.
    m_nextReadinessLogTime = Time::RealSinceStart();
    LogReload("QueueReload - Reload queued from 'OnCloudDataLoaded', waiting for GameManager and MiniGameManager "
              "readiness.");
}

void ReloadMainSceneOnCloudDataLoaded::OnFrame()
{
    if (!m_hasPendingReload)
        return;
    const bool isReady = GameManager::Exist() && !GameManager::IsTemporary() && MiniGameManager::Exist()
        && !MiniGameManager::IsTemporary();
    if (isReady) {
        // Cleared before the reload, so that a restore announced while it runs stays queued for a
        // later frame.
        m_hasPendingReload = false;
        TriggerReload();
    } else if (Time::RealSinceStart() >= m_nextReadinessLogTime) {
        LogReload(std::string("TryProcessPendingReload - Waiting for readiness. GameManager.Exist=")
                  + Text(GameManager::Exist()) + ", MiniGameManager.Exist=" + Text(MiniGameManager::Exist()));
        m_nextReadinessLogTime = Time::RealSinceStart() + 1;
    }
}

void ReloadMainSceneOnCloudDataLoaded::TriggerReload()
{
    for (const int channel : {AudioAccess::CHANNEL_SFX, AudioAccess::CHANNEL_PROJECT_1, AudioAccess::CHANNEL_PROJECT_2})
        Riredara::Audio->Stop(channel); // steps and motors, which somebody would have ended later
    // WageManager drops the wages on offer at this event, so it comes before the progress is
    // loaded anew.
    GameplayEvents::RestartedGame.Raise();
    GameManager::Instance()->StopShowingHomeScreen = false; // the next day begins at home, too
    LogReload("TriggerReload - GameManager found, StopShowingHomeScreen reset to false.");
    auto* const home =
        dynamic_cast<HomeScreenBase*>(GameScreenManager::ReplaceAllScreens(GameScreenManager::HOME_SCREEN));
    if (!home)
        return;
    home->Config(true);
    MiniGameManager::Instance()->ReloadFromCurrentProgress();
    if (CameraManager::Exist())
        CameraManager::Instance()->Cut(); // on its way from the class it would pass an empty floor
    LogReload("TriggerReload - HomeScreen displayed and MiniGameManager progress reloaded successfully.");
}
