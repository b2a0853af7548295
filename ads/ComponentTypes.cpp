/*
 * Names to ListComponents, in one call, the component classes of the simulated ads and of the ads'
 * own pop-ups and icons; a class missing from the list isn't told.
 */
#include "ads/ComponentTypes.h"

#include "ads/fakeads/FakeAdsNative.h"
#include "ads/fakeads/FakeAdView.h"
#include "ads/ui/AdBreakBannerPopup.h"
#include "ads/ui/AdBreakFullScreenPopup.h"
#include "ads/ui/AndroidAdIcon.h"
#include "ads/ui/BannerBackgroundScaler.h"
#include "ads/ui/ClearAdPopUp.h"
#include "ads/ui/RewardAdBlocker.h"
#include "engine/fields/ComponentTypes.h"

void ListAdsComponents()
{
    ListComponents<FakeAdView, FakeNativeAdView, AdBreakBannerPopup, AdBreakFullScreenPopup, AndroidAdIcon,
                   BannerBackgroundScaler, ClearAdPopUp, RewardAdBlocker>();
}
