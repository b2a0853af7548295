#pragma once

#include "crosspromo/adflow/AdFlowController.h"
#include "crosspromo/integration/CrossPromoEvents.h"

// Holds the next ad of one format, and shows it. What comes of either it tells through CrossPromoEvents.
class LoadingAndShowingHandler {
public:
    struct Kind {
        const char* name; // in the log
        std::string ad; // as it is called there
        const char* displayName; // of the object that an ad is on
        CrossPromoEvents::Format& events;
    };
    static const Kind Interstitials, RewardedVideos;

    explicit LoadingAndShowingHandler(const Kind& kind)
        : m_kind(kind)
    {
    }
    ~LoadingAndShowingHandler() { DestroyDisplay(); }
    LoadingAndShowingHandler(const LoadingAndShowingHandler&) = delete;
    LoadingAndShowingHandler& operator=(const LoadingAndShowingHandler&) = delete;

    // One that can't be shown doesn't take the place of one that can.
    void LoadAd(std::optional<CrossPromoAd> campaign);
    bool IsAdReady() const { return m_loadedAd.has_value(); }
    void ShowAd(const std::string& adUniqueId);
    void ClearAd(); // from the screen, too

private:
    void OnAdShown();
    void OnAdFailedToShow(const std::string& error);
    void OnAdClicked();
    void DestroyDisplay();
    void Log(const char* what) const; // has become of the ad

    const Kind& m_kind;
    const std::unique_ptr<INativePlatformHandler> m_nativePlatformHandler = INativePlatformHandler::Create();
    std::optional<CrossPromoAd> m_loadedAd;
    std::optional<CrossPromoAdInfo> m_currentAdInfo; // of the last that was shown
    Ref<SceneObject> m_display;
};
