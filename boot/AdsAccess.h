#pragma once

#include "engine/core/Callback.h"

#include <string>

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
    virtual bool IsAdShowing() const { return false; } // one that fills the screen

    virtual void SetBannerAdsEnabled(bool) { }
    virtual bool GetBannerAdsEnabled() const { return false; }
    virtual float GetBannersHeight() const { return 0; } // pixels

    virtual std::string GetWaterfallStatus() const { return {}; } // of all providers, as JSON; empty without any

    virtual void CoreInitialisationCompleted() { } // everybody is there who decides about ads
    virtual void DoOnApplicationPause(bool /*paused*/) { }
};
