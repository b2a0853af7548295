#include "game/ComponentTypes.h"

#include "analytics/ComponentTypes.h"
#include "engine/fields/ComponentTypes.h"
#include "game/FakeSplashScreen.h"
#include "game/MAXBannerBackgroundCtrl.h"
#include "game/PublishingBanner.h"
#include "game/TovaloInitialiser.h"

void ListGameComponents()
{
    ListAnalyticsComponents();
    ListComponents<FakeSplashScreen>();
    ListComponents<MAXBannerBackgroundCtrl>();
    ListComponents<PublishingBanner>();
    ListComponents<TovaloInitialiser>();
}
