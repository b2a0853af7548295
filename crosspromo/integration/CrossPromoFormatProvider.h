#pragma once

#include "ads/OwnRoutines.h"
#include "ads/vocabulary/FullScreenAdEvents.h"
#include "crosspromo/adflow/LoadingAndShowingHandler.h"
#include "crosspromo/integration/CrossPromoImpressionDataWrapper.h"

class AdsProviderCrossPromo;
class CampaignManager;

// Has one ad of a format ready, and after each show another. Where there is none it asks again: after 2 seconds, 4, 8,
// and at last once a minute.
class CrossPromoFormatProvider {
public:
    // What the formats differ in.
    struct Kind {
        const char* name; // in the log
        std::string ad; // as it is called there
        const FullScreenAdEvents& tells;
        const LoadingAndShowingHandler::Kind& handler;
    };
    static const Kind Interstitials, RewardedVideos;

    CrossPromoFormatProvider(const Kind& kind, const AdsProviderCrossPromo& owner, CampaignManager& campaigns);
    ~CrossPromoFormatProvider();
    CrossPromoFormatProvider(const CrossPromoFormatProvider&) = delete;
    CrossPromoFormatProvider& operator=(const CrossPromoFormatProvider&) = delete;

    void LoadAd();
    bool IsAdReady() const { return m_isAdLoaded; }
    void ShowAd(const std::string& location);
    void ClearCurrentAd(); // it hangs

    CrossPromoImpressionDataWrapper& PendingImpressionData() { return *m_pendingImpressionData; }

private:
    void ForEachEvent(auto&& change);
    void Log(const std::string& text) const;
    void LogEvent(const char* what) const; // has become of the ad
    Routine LoadAdAfter(double seconds);
    void Finish();

    void HandleLoaded(const CrossPromoAdInfo& ad);
    void HandleFailedToLoad();
    void HandleStarted(const CrossPromoAdInfo& ad);
    void HandleClicked(const CrossPromoAdInfo& ad);
    void HandleSkipped(const CrossPromoAdInfo& ad);
    void HandleFinished(const CrossPromoAdInfo& ad);
    void HandleShowFailed(int code, const std::string& error);

    const Kind& m_kind;
    const AdsProviderCrossPromo& m_adsProvider;
    CampaignManager& m_campaignManager;
    LoadingAndShowingHandler m_handler;
    std::optional<CrossPromoImpressionDataWrapper> m_pendingImpressionData; // always there
    bool m_isAdLoaded = false;
    int m_retryAttempt = 0;
    std::string m_currentAdLocation;
    OwnRoutines m_routines;
};
