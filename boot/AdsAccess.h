#pragma once

#include "engine/core/Callback.h"

#include <glm/vec4.hpp>

#include <string>

class SceneObject;

// How a rewarded video ended. Only Finished earns the reward.
enum class VideoResult { Failed, FailedNoInternet, Skipped, Finished };

// Shows ads between two classes and for rewards.
//
// This class is what a program without ads has: nothing is shown, whoever waits for the end of an ad goes on at once,
// and rewards are given, unless there should be ads and they could not start. The ads manager derives from it.
class AdsAccess {
public:
    virtual ~AdsAccess() = default;

    virtual bool CanShowInterstitialAd(const std::string& /*location*/) { return false; }
    virtual void ShowInterstitialAd(const std::string& /*location*/, Callback<> finished, bool /*skipCoolDown*/ = false)
    {
        finished();
    }
    virtual void ShowRewardAd(const std::string& location, Callback<VideoResult> finished);
    // When the player comes back to the game. Nobody waits for this one: the callback comes only if an ad has come.
    virtual void ShowAppOpenAd(const std::string& /*location*/, Callback<> /*finished*/) { }
    // Fills a part of the game's own screen; the callback as above.
    virtual void ShowNativeAd(const std::string& /*location*/, SceneObject& /*view*/, Callback<> /*finished*/) { }
    // A full-screen ad is under way. It may be gone from the screen already, or not be there yet.
    virtual bool IsAdShowing() const { return false; }

    virtual void SetBannerAdsEnabled(bool) { }
    virtual bool GetBannerAdsEnabled() const { return false; }
    virtual void SetBannerAdsVisible(bool) { } // for a moment; its ad is kept
    virtual void SetBannerAdsBackgroundVisible(bool) { }
    virtual void SetBannerSizeToRegular() { }
    virtual void SetBannerSizeToRectangular() { }
    virtual void SetBannerBackgroundColor(const glm::vec4&) { }
    virtual float GetBannersHeight() const { return 0; } // pixels

    virtual std::string GetWaterfallStatus() const { return {}; } // of all providers, as JSON; empty without any

    virtual void CoreInitialisationCompleted() { } // everybody is there who decides about ads
    virtual void DoOnApplicationPause(bool /*paused*/) { }
};
