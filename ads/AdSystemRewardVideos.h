#pragma once

#include "ads/AdSystemBase.h"
#include "ads/ui/ClearAdPopUp.h"
#include "ads/ui/RewardAdBlocker.h"
#include "boot/AdsAccess.h"

// Shows a video to a player who wants the reward for it, and tells how it went: once for each request, whatever the ad
// does. Where none is ready, the game waits a little behind a RewardAdBlocker.
class AdSystemRewardVideos : public AdSystemBase {
public:
    AdSystemRewardVideos()
        : AdSystemBase(RewardVideos)
    {
    }
    ~AdSystemRewardVideos() override;

    void Initialise(const std::vector<AdsProviderBase*>& providers) override;
    void ShowRewardAd(const std::string& location, Callback<VideoResult> onFinish);

private:
    static constexpr int NO_INTERNET = 520; // an error's code

    void ForEachEvent(auto&& change);

    bool TryShowProviderAd();
    void CallRewardCallback(VideoResult result);
    void Fail(VideoResult result);

    void ShowBlocker();
    void RemoveRewardAdBlocker();
    void RetryRewardVideo();
    void KillRewardAdBlocker();
    void ClearRVAd();

    using Provider = const AdsProviderBase&;
    using Text = const std::string&;
    void HandleLoadRequested(Provider provider, Text format, Text requestId);
    void HandleLoaded(Provider provider);
    void HandleLoadFailed(Provider provider, Text error, int code, Text requestId);
    void HandleStarted(const CoreAdImpressionData& ad);
    void HandleSkipped();
    void HandleRewarded();
    void HandleShowFailed(int code, Text error);
    void HandleClicked(Text location);
    void HandlePaid();

    bool m_initialised = false;
    Callback<VideoResult> m_adCallback;
    Ref<RewardAdBlocker> m_rewardAdBlocker;
    ClearAdWatch m_clearAdWatch{"ClearRVPopUp"};
};
