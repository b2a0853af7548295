#include "game/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "game/FakeSplashScreen.h"
#include "game/MAXBannerBackgroundCtrl.h"
#include "game/PublishingBanner.h"
#include "game/TovaloInitialiser.h"

void ListGameComponents()
{
    ListComponents<FakeSplashScreen>();
    ListComponents<MAXBannerBackgroundCtrl>();
    ListComponents<PublishingBanner>();
    ListComponents<TovaloInitialiser>();
}
