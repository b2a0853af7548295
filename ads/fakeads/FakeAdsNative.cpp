/*
 * Gives a made-up native ad a place in a view of the game, and raises its events for showing,
 * payment and closing.
 */
#include "ads/fakeads/FakeAdsNative.h"

#include "engine/ui/Button.h"

namespace {

const FakeAdsGUI::Kind Native{
    "Native", FakeAdsEvents::OnFakeAdNative, &FakeAdsMediationSettings::nativeAdImpressionInfo,
    &FakeAdsMediationSettings::nativeAdLoadDelay, &FakeAdsMediationSettings::nativeAdNoFillRate};

} // namespace

FakeAdsNative::FakeAdsNative(const FakeAdsMediationSettings& settings, const std::string& adUnit)
    : FakeAdsGUI(Native, settings, adUnit)
{
}

void FakeAdsNative::ShowNative(FakeNativeAdView& view)
{
    if (!m_isFakeAdReady) {
        FailToShow();
        return;
    }
    m_isShowingAd = true;
    m_view = view.Owner();
    view.UpdateNative("FakeAds/FakeNativeAd");
    view.Get<Button>()->OnClicked += {this, &FakeAdsNative::OnClickedAd};
    m_kind.events.ShowSuccess.Raise(Info());
    m_kind.events.ImpressionReady.Raise(Info());
}

void FakeAdsNative::DestroyAd()
{
    // Without an ad on view this does nothing, so a second call raises no second Closed.
    if (!m_isShowingAd)
        return;
    m_view->DestroyNow();
    // Both flags fall before Closed is raised, so a listener finds no ad showing or ready.
    m_isFakeAdReady = m_isShowingAd = false;
    m_kind.events.Closed.Raise(Info());
}
