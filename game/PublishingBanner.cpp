/*
 * Opens the publishing link from the game settings, and does nothing while there are no settings
 * or the link is empty.
 */
#include "game/PublishingBanner.h"

#include "boot/Riredara.h"
#include "engine/window/OpenUrl.h"
#include "settings/FirebaseCoreSettingsManager.h"

void PublishingBanner::Open()
{
    const auto settings = Riredara::GameSettings ? Riredara::GameSettings->GetGameSettings() : nullptr;
    if (settings && !settings->links.publishingLink.empty())
        OpenUrl(settings->links.publishingLink);
}
