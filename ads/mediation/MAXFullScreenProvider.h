#pragma once

#include "ads/mediation/MAXService.h"
#include "ads/mediation/MAXWaterfall.h"
#include "ads/OwnRoutines.h"
#include "ads/vocabulary/FullScreenAdEvents.h"
#include "ads/vocabulary/FullScreenAdLifeCycle.h"

// Keeps every ad unit of a format loaded, shows the one that earns most, and tells the ad systems what the service
// reports of it. What fails to load is tried again, each time after a longer while.
class MAXFullScreenProvider : public FullScreenAdLifeCycle {
public:
    // How the lines of the log begin that tell of an ad, of what becomes of it, that it has loaded, that it is to, and
    // that it is to show.
    struct LogNames {
        std::string ad, fate, loaded, load, show;
    };
    // What interstitials and videos differ in.
    struct Kind {
        const FullScreenAdEvents& tells;
        LogNames log;
        const char* name; // of its ad units there
        MediationService::Format format;
        MediationService::Events MediationService::*events;
        MAXWaterfall::Units units;
        std::string QXGameSettings::AdsAPSPlatform::*slot; // of header bidding
        HeaderBidding::Request bid;
    };

    MAXFullScreenProvider(MAXService& max, const Kind& kind);
    virtual ~MAXFullScreenProvider();
    MAXFullScreenProvider(const MAXFullScreenProvider&) = delete;
    MAXFullScreenProvider& operator=(const MAXFullScreenProvider&) = delete;

    bool IsAdReady() const;
    void ShowAd(const std::string& placement);
    void ClearCurrentAd(); // it hangs
    void OnApplicationPause(bool isPaused);

    const MAXWaterfall& Waterfall() const { return m_waterfall; }
    // Of the ad that shows or was shown last; never null.
    MAXImpressionDataWrapper& CurrentImpressionData() const { return *m_currentImpressionData; }
    MAXImpressionDataWrapper* PendingImpressionData() const; // of the next one; null if there is none

protected:
    using AdInfo = MediationService::AdInfo;
    using Error = MediationService::Error;

    virtual void TellDisplayed() { }
    virtual void TellShowFailed(const Error& error) = 0;
    virtual void HandleHidden(const AdInfo& ad) = 0;

    // The player has given up on it, and waits for another one by now.
    bool IsLate(const AdInfo& ad) const { return !m_awaitedAdUnit.empty() && ad.adUnitIdentifier != m_awaitedAdUnit; }
    // The show is over, however it went; the next ad is loaded.
    void FinishAttempt();

    MAXService& m_max;
    OwnRoutines m_routines;

private:
    void ForEachEvent(auto&& change);
    void OnGameSettingsUpdated();
    void LoadAd();
    void LoadUnit(const std::string& adUnit);
    Routine LoadAdAfter(double seconds);
    void EnsureCurrentImpressionData(const AdInfo& ad);

    void HandleLoaded(const AdInfo& ad);
    void HandleLoadFailed(const std::string& adUnit, const Error& error);
    void HandleDisplayed(const AdInfo& ad);
    void HandleDisplayFailed(const AdInfo& ad, const Error& error);
    void HandleClicked(const AdInfo& ad);
    void HandleRevenuePaid(const AdInfo& ad);

    const Kind& m_kind;
    MAXWaterfall m_waterfall;
    std::shared_ptr<MAXImpressionDataWrapper> m_currentImpressionData;
    std::string m_currentAdLocation;
    std::string m_awaitedAdUnit; // the last to be asked for an ad, until that is over or the player gives up on it
    int m_retryAttempt = 0;
    bool m_isFirstApsLoad = true; // only that one goes through header bidding
};
