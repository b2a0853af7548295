#pragma once

#include "ads/providers/AdsProviderWaterfall.h"
#include "analytics/vocabulary/AdSchema.h"
#include "settings/AdSettings.h"

// What the systems of all formats have in common: the providers of the format, the place in the game and the provider
// of the current ad, and what analytics hears of it.
class AdSystemBase {
public:
    // What is different, as data.
    struct Kind {
        AdFormat format;
        const char* systemName;
        const char* word; // for the format, where events name it
        std::vector<std::string> QXGameSettings::AdsPlacementProviderWaterfall::*providers;
        AdSchema (*schema)(const std::string& mediator, const std::string& location);
    };
    static const Kind Interstitials, RewardVideos, Banners, Native, AppOpen;

    virtual ~AdSystemBase() { s_isAdShowing = false; }
    AdSystemBase(const AdSystemBase&) = delete;
    AdSystemBase& operator=(const AdSystemBase&) = delete;

    const char* SystemName() const { return m_kind.systemName; }
    // The names of those who serve the format, best first, as the settings have them.
    std::vector<std::string> GetProvidersWaterfall() const;
    // When the loading is over, and those settings are there.
    virtual void Initialise(const std::vector<AdsProviderBase*>& providers) = 0;
    virtual void SetAdsEnabled(bool enabled) { m_adsEnabled = enabled; }

    // From when an ad is asked to show until it tells how that went; no two at a time. Some providers tell so when the
    // ad appears, others when it goes: whoever wants to know whether something covers the screen asks in vain.
    static bool IsAdShowing() { return s_isAdShowing; }

protected:
    enum class AdInteraction { REQUESTED, DOWNLOADED, TRIGGERED, SHOWN, CLICKED, REWARDED, SKIPPED, COMPLETED, FAILED };

    explicit AdSystemBase(const Kind& kind)
        : m_kind(kind)
        , m_providersWaterfall(kind.format)
    {
    }

    void InitialiseProviders(const std::vector<AdsProviderBase*>& providers);

    std::string GetMediatorName() const;
    std::string GetAdUnitIdentifier() const;
    std::optional<CoreMediatorImpressionData> GetImpression() const; // of the provider in use
    // As analytics events take it, for as long as the event is made.
    static const CoreMediatorImpressionData* Pointer(const std::optional<CoreMediatorImpressionData>& ad)
    {
        return ad ? &*ad : nullptr;
    }

    // A provider asks for an ad.
    void TakeLoadRequest(const AdsProviderBase& provider, const std::string& format, const std::string& requestId);

    void SendUlveraAdEvent(AdInteraction interaction, int waterfallChosen = 0, bool isNoFill = false) const;
    // An ad has begun. Phones like to end a game that lies behind one, so what the player has by now is kept first.
    static void TellStart();
    // Tells everybody why nothing was shown.
    void SetRejectionCause() const;
    // Why no ad could be shown, whatever the rest of the program thinks; empty if there is no such reason.
    std::string TryGetConnectivityOrMediatorNoShowReason() const;

    static std::string GenerateUniqueAdId(); // of requests and opportunities

    inline static bool s_isAdShowing = false;

    const Kind& m_kind;
    AdsProviderWaterfall m_providersWaterfall;
    AdsProviderBase* m_currentProviderInUse = nullptr;
    const AdsProviderBase* m_providerInUseForAdLoad = nullptr; // the last that asked for an ad or got one
    bool m_adsEnabled = true;
    std::string m_currentAdLocation;
    std::string m_currentRequestId;
    std::string m_currentAdOpportunityId;
    std::int64_t m_requestStartTime = 0;
    std::string m_rejectionCauseMediator; // why the provider refused the ad
    std::string m_rejectionCauseSystem; // why we did
};
