#pragma once

#include "ads/providers/AdsProviderBase.h"

#include <map>

// A provider that has the ads it is given, and remembers what it was asked.
class TestProvider : public AdsProviderBase {
public:
    explicit TestProvider(std::string name)
        : m_name(std::move(name))
    {
    }

    std::string GetProviderName() const override { return m_name; }
    bool IsInitialized() const override { return isInitialized; }
    std::optional<CoreMediatorImpressionData> GetCoreImpressionData(AdFormat format) const override
    {
        const auto ad = ads.find(format);
        return ad == ads.end() ? std::nullopt : std::optional(ad->second);
    }
    void SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& told) override
    {
        competitors[format] = told;
    }
    void ClearInterstitial() override { }
    void SetBannersVisible(bool) override { }
    float GetBannerHeight() const override { return 0; }

    bool isInitialized = true;
    std::map<AdFormat, CoreMediatorImpressionData> ads;
    std::map<AdFormat, CoreCompetitorImpressionData> competitors;

private:
    const std::string m_name;
};
