/*
 * Opens the publishing link of the current settings, and does nothing while there are no settings
 * or the link is empty.
 */
#include "game/widgets/PublishingBanner.h"

#include "engine/window/OpenUrl.h"
#include "settings/FirebaseCoreSettingsManager.h"

void PublishingBanner::Open()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    if (settings && !settings->links.publishingLink.empty())
        OpenUrl(settings->links.publishingLink);
}
