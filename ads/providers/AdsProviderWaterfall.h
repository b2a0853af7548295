#pragma once

#include "ads/providers/AdsProviderBase.h"

#include <vector>

// Those who serve one format, in the order of the settings. Whoever has loaded the ad that earns most shows the next
// one, and is told what the others would have paid.
class AdsProviderWaterfall {
public:
    explicit AdsProviderWaterfall(AdFormat format)
        : m_format(format)
    {
    }

    // Of one name there is only one.
    void AddProviderToTheWaterfall(AdsProviderBase& provider);
    const std::vector<AdsProviderBase*>& GetListOfProviders() const { return m_listOfProviders; }

    // A provider that is alone is in use, loaded or not; among several it needs an ad with a known revenue. Null if
    // there is none.
    AdsProviderBase* GetCurrentProviderInUse() const;

    // How many characters may tell of an auction.
    static std::int64_t GetMediatorJsonMaxCount();

private:
    struct Bid {
        AdsProviderBase* provider = nullptr;
        std::optional<CoreMediatorImpressionData> ad;
    };

    static std::string GetAllCompetitorsJson(const std::vector<Bid>& bids);

    AdFormat m_format;
    std::vector<AdsProviderBase*> m_listOfProviders;
};
