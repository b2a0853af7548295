/*
 * Turns both ways of sharing into one log message, in which an image appears as its path.
 */
#include "platform/Sharing.h"

#include "engine/core/Log.h"

void DesktopSharing::ShareText(const std::string& text)
{
    Log::Message("A phone would share now: " + text);
}

void DesktopSharing::ShareTextAndImage(const std::string& text, const std::filesystem::path& image)
{
    ShareText(text + " (with " + image.string() + ")");
}
