#pragma once

#include "ads/vocabulary/AdsProviderEvents.h"

#include <boost/json/fwd.hpp>
#include <glm/vec4.hpp>

#include <bitset>

class SceneObject;

enum class BannerPosition { TOP = 1, BOTTOM };
enum class BannerSize { REGULAR = 1, LARGE, RECTANGULAR, SMART };

// Somebody who loads and shows ads: a mediation service, or the publisher's own campaigns. The remote settings say by
// name who serves which format, and the ad systems never look behind this class. What happens to its ads a provider
// tells through AdsProviderEvents and, where others than the ad systems care, AdEvents.
//
// Making one has no effect. It is initialised once, if any format wants it, and dealt its formats right after that; who
// has to wait for a service looks at them when that answers. What a provider doesn't serve it need not override.
//
//     class AdsProviderCrossPromo : public AdsProviderBase { ... };
//
// One line in game/TovaloInitialiser.cpp makes a new provider known.
class AdsProviderBase {
public:
    AdsProviderBase() = default;
    virtual ~AdsProviderBase() = default;
    AdsProviderBase(const AdsProviderBase&) = delete;
    AdsProviderBase& operator=(const AdsProviderBase&) = delete;

    virtual std::string GetProviderName() const = 0;
    virtual void Init() { }
    virtual bool IsInitialized() const = 0; // its service has answered

    // Names are compared to the letter, and nobody has none.
    static bool DoProvidersNamesMatch(const AdsProviderBase* firstProvider, const AdsProviderBase* secondProvider);

    void Deal(AdFormat format) { m_formats.set(static_cast<std::size_t>(format)); }
    // The ad that is loaded or showing.
    virtual std::optional<CoreMediatorImpressionData> GetCoreImpressionData(AdFormat format) const = 0;
    // What the others would have paid in the place of that ad.
    virtual void SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors) = 0;

    // The same for whoever means one format.
    void DealInterstial() { Deal(AdFormat::INTERSTITIAL); }
    void DealRewards() { Deal(AdFormat::REWARD); }
    void DealBanners() { Deal(AdFormat::BANNER); }
    void DealNatives() { Deal(AdFormat::NATIVE); }
    void DealAppOpen() { Deal(AdFormat::APPOPEN); }
    auto GetCoreInterstitialImpressionData() const { return GetCoreImpressionData(AdFormat::INTERSTITIAL); }
    auto GetCoreRewardImpressionData() const { return GetCoreImpressionData(AdFormat::REWARD); }
    auto GetCoreBannerImpressionData() const { return GetCoreImpressionData(AdFormat::BANNER); }
    auto GetCoreNativeImpressionData() const { return GetCoreImpressionData(AdFormat::NATIVE); }
    auto GetCoreAppOpenImpressionData() const { return GetCoreImpressionData(AdFormat::APPOPEN); }
    using Competitors = const CoreCompetitorImpressionData&;
    void SetCompetitorDataInterstitial(Competitors data) { SetCompetitorData(AdFormat::INTERSTITIAL, data); }
    void SetCompetitorDataRewarded(Competitors data) { SetCompetitorData(AdFormat::REWARD, data); }
    void SetCompetitorDataBanner(Competitors data) { SetCompetitorData(AdFormat::BANNER, data); }
    void SetCompetitorDataNative(Competitors data) { SetCompetitorData(AdFormat::NATIVE, data); }
    void SetCompetitorDataAppOpen(Competitors data) { SetCompetitorData(AdFormat::APPOPEN, data); }

    // Full-screen ads. The callback comes once the ad was asked to show itself, and not at all if there is none.
    virtual bool IsForcedOverMediators() const { return false; }
    virtual bool IsInterstitialPlacementCapped(const std::string& /*location*/) const { return false; }
    virtual bool IsInterstitialReady() const { return true; }
    virtual void ShowInterstitial(const std::string& /*location*/, Callback<> /*adShowCalled*/) { }
    virtual void ClearInterstitial() = 0; // it hangs: away with it, and load another
    virtual int GetWaterfallIndex() const { return -1; } // of the ad unit that shows the next one
    virtual bool IsRewardedVideoAvailable(const std::string& /*location*/) const { return true; }
    virtual void ClearRewardedVideo() { }
    virtual void ShowRewardedVideo(const std::string& /*location*/, Callback<> /*adShowCalled*/) { }
    virtual bool TryShowOpenAd(const std::string& /*location*/) { return false; }

    virtual void LoadBanner() { }
    virtual void DestroyBanner() { }
    virtual void SetBannersVisible(bool visible) = 0;
    virtual float GetBannerHeight() const = 0; // pixels
    virtual void SetBannerPosition(BannerPosition) { }
    virtual void SetBannerSize(BannerSize) { }
    virtual void SetBannerBackgroundColor(const glm::vec4&) { }

    // A native ad fills a part of the game's own screen.
    virtual bool IsNativeReady() const { return false; }
    virtual bool IsNativeAdAvailable(const std::string& /*location*/) const { return false; }
    virtual void LoadNativeAd() { }
    virtual void ShowNativeAd(const std::string& /*location*/, SceneObject& /*view*/, Callback<> /*adShowCalled*/) { }
    virtual void DestroyNative() { }

    // With the ads manager, as long as the provider is in use.
    virtual void OnEnable() { }
    virtual void OnDisable() { }
    virtual void SetConsent(bool /*consented*/) { } // to being tracked
    virtual void OnApplicationPause(bool /*isPaused*/) { }
    virtual void Update(float /*seconds*/) { } // every frame, in the player's time

    // What it holds in store, for whoever looks into a problem.
    virtual boost::json::object GetWaterfallStatusData() const;

protected:
    bool IsProviding(AdFormat format) const { return m_formats[static_cast<std::size_t>(format)]; }
    bool IsProvidingInterstitials() const { return IsProviding(AdFormat::INTERSTITIAL); }
    bool IsProvidingRewardVideo() const { return IsProviding(AdFormat::REWARD); }
    bool IsProvidingBanner() const { return IsProviding(AdFormat::BANNER); }
    bool IsProvidingNative() const { return IsProviding(AdFormat::NATIVE); }
    bool IsProvidingAppOpen() const { return IsProviding(AdFormat::APPOPEN); }

private:
    std::bitset<static_cast<std::size_t>(AdFormat::APPOPEN) + 1> m_formats;
};
