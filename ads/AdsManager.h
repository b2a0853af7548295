#pragma once

#include "ads/AdSystemInterstitials.h"
#include "ads/AdSystemRewardVideos.h"
#include "boot/AdsAccess.h"

#include <memory>

// The ads of the game: a system for each format, and the providers behind them. Which provider serves what stands in
// the remote settings, so nothing is loaded before the loading screen has gone.
class AdsManager : public AdsAccess {
public:
    using Providers = std::vector<std::unique_ptr<AdsProviderBase>>;

    // All providers that there are, in a fixed order; only those in use are ever initialised.
    explicit AdsManager(Providers projectProviders);
    ~AdsManager() override;
    AdsManager(const AdsManager&) = delete;
    AdsManager& operator=(const AdsManager&) = delete;

    bool CanShowInterstitialAd(const std::string& location) override;
    void ShowInterstitialAd(const std::string& location, Callback<> finished, bool skipCoolDown) override;
    void ShowRewardAd(const std::string& location, Callback<VideoResult> finished) override;
    bool IsAdShowing() const override { return AdSystemBase::IsAdShowing(); }

    std::string GetWaterfallStatus() const override;
    void DoOnApplicationPause(bool isPaused) override;

private:
    Routine UpdateProviders();
    void InitialiseAdSystems();
    std::vector<AdsProviderBase*> GetAdSystemProviders(const AdSystemBase& system);
    void AddProviderToUse(AdsProviderBase& provider);
    void SendActiveMediatorsAnalyticsEvent() const;
    void SetConsent(bool canTrack);
    void SetConsentOf(AdsProviderBase& provider) const;

    const Providers m_projectProviders;
    std::vector<AdsProviderBase*> m_providersToUse;
    AdSystemInterstitials m_intsSystem;
    AdSystemRewardVideos m_rvsSystem;
    const std::vector<AdSystemBase*> m_adSystems{&m_intsSystem, &m_rvsSystem};
    bool m_canTrack = false;
    RoutineHandle m_updates;
};
