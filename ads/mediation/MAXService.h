#pragma once

#include "ads/mediation/MAXImpressionDataWrapper.h"
#include "ads/providers/AdsProviderBase.h"
#include "platform/HeaderBidding.h"
#include "settings/AdSettings.h"

#include <memory>

// What the providers of all formats share: the mediation service with the bids for it, and what others are told of its
// ads.
class MAXService {
public:
    MAXService(std::unique_ptr<MediationService> service, std::unique_ptr<HeaderBidding> bidding,
               const AdsProviderBase& provider)
        : m_service(std::move(service))
        , m_bidding(std::move(bidding))
        , m_provider(provider)
    {
    }

    MediationService& Mediation() const { return *m_service; }
    HeaderBidding& Bidding() const { return *m_bidding; }
    const AdsProviderBase& Provider() const { return m_provider; } // as the ad systems know it

    static QXGameSettings::AdsAPSPlatform GetBiddingSettings();
    // Passes on to the service what comes of it, and calls back in any case.
    void RequestBid(const HeaderBidding::Request& request, const std::string& adUnit, Callback<> answered);

    // Of an ad that is loaded.
    CoreMediatorImpressionData GetCoreImpressionData(const MAXImpressionDataWrapper& ad, AdFormat format) const;
    void SendCustomImpressionData(MAXImpressionDataWrapper& ad, const char* type, bool sendInstantly) const;

private:
    const std::unique_ptr<MediationService> m_service;
    const std::unique_ptr<HeaderBidding> m_bidding;
    const AdsProviderBase& m_provider;
};
