/*
 * Calls each room's own listing function in turn, from the engine up to the kit, so that one call
 * makes their component classes known. A new room needs its header and its call here.
 */
#include "kit/AllComponents.h"

#include "ads/ComponentTypes.h"
#include "analytics/ComponentTypes.h"
#include "engine/ComponentTypes.h"
#include "game/ComponentTypes.h"
#include "kit/ComponentTypes.h"
#include "minigames/ComponentTypes.h"
#include "platform/ComponentTypes.h"
#include "screens/ComponentTypes.h"
#include "toolkit/ComponentTypes.h"

void ListAllComponents()
{
    ListEngineComponents();
    ListPlatformComponents();
    ListToolkitComponents();
    ListAnalyticsComponents();
    ListAdsComponents();
    ListGameComponents();
    ListMinigameComponents();
    ListScreenComponents();
    ListKitComponents();
}
