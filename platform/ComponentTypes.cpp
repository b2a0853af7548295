/*
 * Adds the platform's own components to the engine's list of types.
 */
#include "platform/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "platform/VideoPlayer.h"
#include "platform/WebView.h"

void ListPlatformComponents()
{
    ListComponents<VideoPlayer, WebView>();
}
