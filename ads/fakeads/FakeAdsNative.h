#pragma once

#include "ads/fakeads/FakeAdsGUI.h"
#include "engine/ui/Image.h"

// Where a screen of the game has a place for a native ad. Nothing is seen of it before there is one.
class FakeNativeAdView : public Component {
public:
    void OnStarted() override { Owner()->SetActive(!m_nativeAd->Picture().empty()); }
    void UpdateNative(const std::string& picture)
    {
        m_nativeAd->SetPicture(picture);
        Owner()->SetActive(true);
    }

private:
    Ref<Image> m_nativeAd;

    BOOST_DESCRIBE_CLASS(FakeNativeAdView, (Component), (), (), (m_nativeAd))
};

// A picture within the game's own screen.
class FakeAdsNative : public FakeAdsGUI {
public:
    FakeAdsNative(const FakeAdsMediationSettings& settings, const std::string& adUnit);

    void ShowAd() override { } // it needs a view
    void ShowNative(FakeNativeAdView& view);
    void DestroyAd() override;
};
