#pragma once

#include "ads/mediation/MAXFullScreenProvider.h"

// The service may tell of the reward shortly after the end of the video: whoever gets none by then has left it.
class MAXRewardVideosProvider : public MAXFullScreenProvider {
public:
    explicit MAXRewardVideosProvider(MAXService& max);
    ~MAXRewardVideosProvider() override;

private:
    void TellDisplayed() override { m_isAdRewarded = false; } // that was a late one for the ad before
    void TellShowFailed(const Error& error) override;
    void HandleHidden(const AdInfo& ad) override;
    void HandleRewardReceived(const AdInfo& ad);
    Routine WaitBeforeSkippingAd();
    void Finish(const Event<>& result);

    bool m_isAdRewarded = false;
    RoutineHandle m_skipAdCoroutine; // runs between the end and the decision
};
