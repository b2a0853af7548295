#include "game/ComponentTypes.h"

#include "engine/fields/ComponentTypes.h"
#include "game/FakeSplashScreen.h"
#include "game/MAXBannerBackgroundCtrl.h"
#include "game/PublishingBanner.h"
#include "game/quality/FrameRateTracker.h"
#include "game/quality/GraphicsInfo.h"
#include "game/quality/QualityDataDownloader.h"
#include "game/quality/QualitySettingsManager.h"
#include "game/TovaloInitialiser.h"

void ListGameComponents()
{
    ListComponents<FakeSplashScreen>();
    ListComponents<MAXBannerBackgroundCtrl>();
    ListComponents<PublishingBanner>();
    ListComponents<TovaloInitialiser>();
    ListComponents<FrameRateTracker, GraphicsInfo, QualityDataDownloader, QualitySettingsManager>();
}
