/*
 * Answers a screenshot by the player with an offer to share a picture of the game and a link, and
 * logs an analytics event. The picture is taken anew by the engine in a routine that waits for the
 * end of the frame.
 */
#include "analytics/sharing/NativeShareManager.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "boot/TextManager.h"
#include "engine/Engine.h"
#include "engine/storage/Files.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "settings/FirebaseCoreSettingsManager.h"

void NativeShareManager::Initialise(Sharing& sharing)
{
    // Has to come before the other methods, which use m_sharing without a check, as OnDestroyed
    // does too.
    m_sharing = &sharing;
    m_sharing->StartDetectingScreenshots({this, &NativeShareManager::OnScreenshotTaken});
}

void NativeShareManager::OnScreenshotTaken()
{
    Debugger::Log("Screenshot taken", SharedSystems::CORE);
    ShareScreenshot();
    const ProgressManager& progress = *Riredara::GameCore->progress;
    Riredara::Analytics->LogEvent(ScreenshotTakenEvent(progress.CurrentLevel(), progress.CurrentStage(),
                                                       Riredara::Core->useStats->GetAccumulativeSessionTime()));
}

void NativeShareManager::ShareScreenshot()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Without settings or a link nothing is shared, but OnScreenshotTaken still logs its event.
    if (settings && !settings->links.afScreenshotCampaignLink.empty())
        StartRoutine(TakeAndShare(settings->links.afScreenshotCampaignLink));
}

// Takes the link by value, for the routine goes on after the settings it came from may have been
// released.
Routine NativeShareManager::TakeAndShare(std::string link)
{
    const std::filesystem::path picture = Files::DataFolder() / "screenshot.png";
    Engine::TakePicture(picture);
    co_await EndOfFrame();
    // With an error code, file_size does not throw if the file is missing, so a failed size lookup
    // does not stop the sharing.
    std::error_code none;
    Debugger::Log("Wrote screenshot: " + picture.string() + " (" + std::to_string(file_size(picture, none)) + " bytes)",
                  SharedSystems::CORE);
    m_sharing->ShareTextAndImage(
        Riredara::Localisation->Get("ScreenshotListener.ShareText", "Check this game out: ") + link, picture);
}
