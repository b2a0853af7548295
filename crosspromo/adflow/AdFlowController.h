#pragma once

#include "crosspromo/adflow/AdFlowUIManager.h"
#include "crosspromo/adflow/CreativeRendererBase.h"
#include "crosspromo/attribution/CrossPromoAdAttributionHandler.h"
#include "crosspromo/attribution/NativePlatformHandler.h"

// One ad on the screen, from its first creative to its end. Each stays until the player skips or closes it; what can't
// be shown is passed over. To skip is no crime: an ad for a reward is watched all the same. One of which nothing could
// be shown has failed.
//
// Nobody asks for the store by tapping twice: what comes up takes no taps for a moment, and one click is one way there.
class AdFlowController : public Component {
public:
    struct Listener {
        Callback<> shown; // it is over
        Callback<const std::string&> failedToShow;
        Callback<> clicked; // it goes on
    };

    // The answer may come inside the call.
    void DisplayAd(const CrossPromoAdInfo& adInfo, INativePlatformHandler& platform, Listener listener);

    void OnFrame() override;
    void OnDestroyed() override;

private:
    void MoveToNextCreative();
    bool DisplayCreative(const CampaignCreatives& creative);
    void LeaveCreative();
    void InitialiseCreativeTimers(const CampaignCreatives& creative);
    void ShowUIButtons();
    void OnTimerCompleted(TimerType type);
    void ClickByItself();
    std::string GetProgressString() const;
    bool IsTooEarly() const; // for a tap to be meant
    bool IsNewClick();

    void OnCreativeShown();
    void OnCreativeFailed(const std::string& error);
    void OnCreativeClicked();
    void OnCreativeFinished(bool shouldShowStoreOverlay);
    void OnSkipPressed();
    void OnClosePressed();
    void OnInfoPressed();
    void OnStoreOverlayDismissed();

    void TriggerClick(bool isAutoClick);
    void OpenStore(bool isAutoClick, const std::string& link);
    void ShowSmartBanner(bool isShown);
    void CompleteAdFlow(const std::string& error = "");

    std::optional<CrossPromoAdInfo> m_adInfo;
    INativePlatformHandler* m_nativePlatformHandler = nullptr;
    Listener m_listener;
    Keep<CrossPromoAdAttributionHandler> m_attributionHandler; // null where nobody counts
    AdTimerManager m_timerManager{[this](TimerType type) { OnTimerCompleted(type); }};
    AdFlowUIManager m_uiManager;

    std::size_t m_nextCreative = 0;
    Ref<CreativeRendererBase> m_currentRenderer;
    double m_creativeStart = 0; // as Time::RealSinceStart
    double m_lastClick = -1000;
    bool m_isExitMissing = false; // of this creative
    bool m_hasShownCreative = false; // any of them
    bool m_hasFinishedCreative = false; // this one, by itself
    bool m_isSmartBannerShown = false;
    bool m_flowTerminated = false;
};
