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

    void Deal(AdFormat format) { m_formats.set(static_cast<std::size_t>(format)); }

    // The ad that is loaded or showing.
    virtual std::optional<CoreMediatorImpressionData> GetCoreImpressionData(AdFormat format) const = 0;
    // What the others would have paid in the place of that ad.
    virtual void SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors) = 0;

    // Full-screen ads. The callback comes once the ad was asked to show itself, and not at all if there is none.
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
    virtual void LoadNativeAd() { }
    virtual void ShowNativeAd(const std::string& /*location*/, SceneObject& /*view*/, Callback<> /*adShowCalled*/) { }
    virtual void DestroyNative() { }

    virtual void SetConsent(bool /*consented*/) { } // to being tracked
    virtual void OnApplicationPause(bool /*isPaused*/) { }
    virtual void Update(float /*seconds*/) { } // every frame, in the player's time

    // What it holds in store, for whoever looks into a problem.
    virtual boost::json::object GetWaterfallStatusData() const;

protected:
    bool IsProviding(AdFormat format) const { return m_formats[static_cast<std::size_t>(format)]; }

private:
    std::bitset<static_cast<std::size_t>(AdFormat::APPOPEN) + 1> m_formats;
};
