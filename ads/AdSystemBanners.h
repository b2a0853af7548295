#pragma once

#include "ads/AdSystemBase.h"
#include "engine/scene/SceneObject.h"

#include <optional>

// Keeps a banner at the edge of the screen while the game wants one. Every now and then another provider may have a
// better one; what fails to load is tried again after longer and longer waits.
class AdSystemBanners : public AdSystemBase {
public:
    AdSystemBanners()
        : AdSystemBase(Banners)
    {
    }
    ~AdSystemBanners() override;

    void Initialise(const std::vector<AdsProviderBase*>& providers) override;
    void SetAdsEnabled(bool enabled) override;

    // Whether the game wants banners. While a full-screen ad is under way nothing changes, and the wish is dropped.
    void EnableBannerAds(bool enabled);
    bool AdsEnabled() const { return m_adsEnabled && m_bannerAdsEnabled; }
    void SetBannersVisible(bool visible);
    void SetBannersBackgroundVisible(bool visible);
    float GetBannerHeight() const { return m_visible ? m_maxBannersHeight : 0; } // pixels, there or not

    void SetBannerSize(BannerSize size);
    void SetBannerPosition(BannerPosition position);
    void SetBannerBackgroundColor(const glm::vec4& colour);

private:
    static constexpr double FIRST_RELOAD_TIME = 10;

    void ForEachEvent(auto&& change);
    void TellProviders(auto method, auto... args) const;

    void LoadBanner();
    void SelectWaterfallWinner();
    void DestroyBanner();
    void StartBannerCoroutine();
    Routine ReloadBanner();
    void ShowBannerBackground();

    using Text = const std::string&;
    void HandleLoaded();
    void HandleLoadFailed(Text error, int code, Text requestId);
    void HandleClicked();
    void HandleScreenPresented();
    void HandleScreenDismissed();
    void HandleFullscreenAdStarted(Text providerName);
    void HandleFullscreenAdFinished(AdType type);

    bool m_initialised = false;
    bool m_bannerAdsEnabled = false;
    bool m_bannerLoadingOrShowing = false;
    bool m_bannerLoaded = false;
    bool m_visible = true;
    bool m_showBannerBackground = true;
    bool m_bannerHiddenOnAdPlayed = false; // beneath the ad of another provider
    double m_adReloadTime = FIRST_RELOAD_TIME; // seconds
    float m_maxBannersHeight = 0;
    Ref<SceneObject> m_bannerBackground;
    RoutineHandle m_bannerLoadCoroutine;
};
