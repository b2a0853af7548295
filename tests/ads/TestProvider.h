/*
 * Stands in for a real ad provider in the ad tests. A test fills ads through Load, and the ready
 * checks and the impression data are answered from that map. Calls that would reach an SDK are
 * only written to asked, in order, and no provider event is raised here, so the test must raise
 * each one itself.
 */
#pragma once

#include "ads/providers/AdsProviderBase.h"

#include <map>

// A provider that has the ads it is given, and remembers what it was asked. What becomes of its ads the test says.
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
        // No ad of this format gives an empty optional, which callers must tell apart from an ad
        // with zero revenue.
        const auto ad = ads.find(format);
        return ad == ads.end() ? std::nullopt : std::optional(ad->second);
    }
    void SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& told) override
    {
        competitors[format] = told;
    }

    bool IsInterstitialReady() const override { return ads.contains(AdFormat::INTERSTITIAL); }
    void ShowInterstitial(const std::string& location, Callback<> adShowCalled) override
    {
        Show("interstitial at " + location, adShowCalled);
    }
    void ClearInterstitial() override { asked.emplace_back("clear"); }
    bool IsRewardedVideoAvailable(const std::string&) const override { return ads.contains(AdFormat::REWARD); }
    void ShowRewardedVideo(const std::string& location, Callback<> adShowCalled) override
    {
        Show("video at " + location, adShowCalled);
    }

    void LoadBanner() override { asked.emplace_back("load banner"); }
    void DestroyBanner() override { asked.emplace_back("destroy banner"); }
    void SetBannersVisible(bool visible) override { asked.emplace_back(visible ? "show banners" : "hide banners"); }
    float GetBannerHeight() const override { return bannerHeight; }

    void LoadNativeAd() override { asked.emplace_back("load native"); }

    void Init() override { asked.emplace_back("init"); }
    void SetConsent(bool consented) override { asked.emplace_back(consented ? "may track" : "may not track"); }

    // Replaces an ad of the same format, so there is at most one for each. It tells nobody; a test
    // that needs the loaded event raises it afterwards.
    void Load(AdFormat format, double revenue = 0.01)
    {
        ads[format] = {.adFormat = format, .revenue = revenue, .mediatorName = m_name};
    }

    bool isInitialized = true;
    float bannerHeight = 0;
    std::map<AdFormat, CoreMediatorImpressionData> ads;
    std::map<AdFormat, CoreCompetitorImpressionData> competitors;
    std::vector<std::string> asked;
    // Shared by all instances and overwritten at each show. The text names the format and the
    // location, not the provider.
    inline static std::string lastShown; // by any of them
    Callback<> onShow; // inside the call that asks for the ad

private:
    // The ad stays in ads after it is shown, so a test that wants it used up has to clear the map.
    void Show(std::string what, const Callback<>& adShowCalled)
    {
        lastShown = what;
        asked.push_back(std::move(what));
        // onShow runs before adShowCalled, so an ad can start and even end before the caller hears
        // that the show was called.
        onShow();
        adShowCalled();
    }

    const std::string m_name;
};
