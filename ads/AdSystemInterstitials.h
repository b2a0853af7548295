#pragma once

#include "ads/AdSystemBase.h"
#include "ads/pacing/AdsCoolDownManager.h"
#include "ads/ui/AdBreakPopupManager.h"
#include "ads/ui/ClearAdPopUp.h"

#include <optional>

// Puts an ad between two parts of the game, if that isn't one too many. Whoever asks goes on when the callback comes:
// once for each request, at once if there is no ad.
class AdSystemInterstitials : public AdSystemBase {
public:
    AdSystemInterstitials()
        : AdSystemBase(Interstitials)
    {
    }
    ~AdSystemInterstitials() override;

    void Initialise(const std::vector<AdsProviderBase*>& providers) override;

    // By the rules alone: nobody looks whether an ad is ready.
    bool CanShowInterstitial(const std::string& location, bool skipCoolDown) const;
    void TryToShowInterstitial(const std::string& location, Callback<> onFinish, bool skipCoolDown);

private:
    void ForEachEvent(auto&& change);

    void TryToShow(const std::string& location, Callback<> onFinish, bool skipCoolDown, bool isConsecutiveAd);
    void ShowInterstitialAd();
    bool TryShowProviderAd();
    void CallInterstitialCallback();
    void ClearInterstitialAd();
    bool CheckProbabilityForConsecutiveAd() const;
    Routine ShowConsecutiveAd(std::string location, Callback<> onFinish);

    bool CanShowSplashAd() const;
    void TryShowSplashAd();
    void OnGameStarted(int stage, bool hasStages);

    using Provider = const AdsProviderBase&;
    using Text = const std::string&;
    void HandleLoadRequested(Provider provider, Text format, Text requestId);
    void HandleReady(Provider provider);
    void HandleLoadFailed(Provider provider, Text error, int code, Text requestId);
    void HandleShowSucceeded();
    void HandleShowFailed(Text error);
    void HandleClicked(Text location);
    void HandleStarted(const CoreAdImpressionData& ad);
    void HandleFinished(Text adUnit);
    void HandlePaid();
    const CoreMediatorImpressionData* RefreshImpressionData();

    bool m_initialised = false;
    bool m_showConsecutiveAd = false; // right after the one that shows
    bool m_isGameStarted = false;
    bool m_isSplashAdShowAttempted = false;
    Callback<> m_adCallback;
    std::optional<AdsCoolDownManager> m_adsCoolDownManager;
    AdBreakPopupManager m_adBreakPopupManager;
    ClearAdWatch m_clearAdWatch{"ClearInterstitialClearPopUp"};
    RoutineHandle m_consecutiveAd;
    std::optional<CoreMediatorImpressionData> m_currentImpressionData; // as last seen
};
