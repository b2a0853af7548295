/*
 * Gives the screen manager its canvas, starts session tracking, counts the boot and puts up the
 * screen that a class begins with. The settings are fetched once in Init, and AddStartScreen reads
 * them, so it must not run earlier. Both overloads share one path; the one with a title only adds
 * to its result.
 */
#include "game/startup/GameManager.h"

#include "engine/ui/Pointers.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/startup/GameplaySessionTracker.h"
#include "game/startup/Milestones.h"
#include "game/vocabulary/ClassScreens.h"
#include "settings/SettingsDocument.h"

void GameManager::Init()
{
    ScreenManager::Instance()->SetRootCanvas(MainCanvas());
    GameplaySessionTracker::Init("start_screen_reboot");
    MilestoneAnalyticsEvents::SendMilestoneOnce(MilestoneAnalyticsEvents::MilestoneContext::FTUE_SESSION_START,
                                                "ftue_session");
    m_gameSetting = SettingsDocument<TilbaGameSettings>();
}

void GameManager::OnStarted()
{
    BucketGameplay::IncrementAndSetNumberOfGameBoots(1);
}

Screen* GameManager::AddStartScreen(GameScreenManager::ScreenID overdriveScreenID)
{
    const bool useToolbar = m_gameSetting->GeneralSettings.useToolbar;
    // With a toolbar, a first call for START_SCREEN yields HOME_SCREEN and a second one
    // START_SCREEN. The flag is set below even without a toolbar.
    const auto id = useToolbar && !StopShowingHomeScreen ? GameScreenManager::HOME_SCREEN : overdriveScreenID;
    StopShowingHomeScreen = true;

    ScreenManager& screens = *ScreenManager::Instance();
    Screen* screen = screens.GetCurrentScreen();
    // One that is on top already would be refused, and then nobody would configure it.
    if (!screen || GameScreenManager::GetScreenDir(id) != "Prefabs/Screens/" + screen->GetScreenName())
        screen = screen ? GameScreenManager::ReplaceScreen(id) : GameScreenManager::PushScreen(id);
    // Receives false when the home screen took the place of another that was asked for.
    if (auto* const home = dynamic_cast<HomeScreenBase*>(screen))
        home->Config(overdriveScreenID == GameScreenManager::HOME_SCREEN);
    return screen;
}

void GameManager::AddStartScreen(MiniGameTypes title)
{
    // If another kind of screen came up, the title is dropped.
    if (auto* const start = dynamic_cast<StartScreenBase*>(AddStartScreen(GameScreenManager::START_SCREEN)))
        start->OverrideTitleText(title);
}

bool GameManager::IsPointerOverUIElement()
{
    return Pointers::IsOverInterface();
}
