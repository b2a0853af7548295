/*
 * Sets up the shared full-screen provider for reward videos and decides whether a video ends as
 * rewarded or as skipped. The service reports the reward and the end separately, in either order.
 * m_isAdRewarded remembers a reward that comes first, and m_skipAdCoroutine marks an end that
 * still waits for one. Both ways meet in Finish, which raises the result and lets the base go on.
 */
#include "ads/mediation/MAXRewardVideosProvider.h"

#include "ads/AdsLog.h"
#include "ads/vocabulary/AdEvents.h"

namespace {

using Events = AdsProviderEvents;

const MAXFullScreenProvider::Kind RewardVideos{.tells = RewardVideoEvents,
                                               .log = {.ad = "MAX - Reward video ad",
                                                       .fate = "MAX - Reward video ad",
                                                       .loaded = "MAX - Reward ad",
                                                       .load = "MAX - Rewarded video",
                                                       .show = "MAX Reward"},
                                               .name = "Reward ad",
                                               .format = MediationService::Format::RewardedVideo,
                                               .events = &MediationService::rewardedVideos,
                                               .units = &QXGameSettings::AdsMAXWaterfallPlatform::reward,
                                               .slot = &QXGameSettings::AdsAPSPlatform::rewardKey,
                                               .bid = {.width = 320, .height = 480, .isVideo = true}};

} // namespace

MAXRewardVideosProvider::MAXRewardVideosProvider(MAXService& max)
    : MAXFullScreenProvider(max, RewardVideos)
{
    LogAds("MAX - Initialising reward videos ad system");
    // The subscription holds a plain pointer to this object, so the destructor has to remove the
    // same pair.
    max.Mediation().rewardedVideos.rewardReceived += {this, &MAXRewardVideosProvider::HandleRewardReceived};
}

MAXRewardVideosProvider::~MAXRewardVideosProvider()
{
    m_max.Mediation().rewardedVideos.rewardReceived -= {this, &MAXRewardVideosProvider::HandleRewardReceived};
}

void MAXRewardVideosProvider::TellShowFailed(const Error& error)
{
    Events::OnRewardedVideoAdShowFailedEvent.Raise(error.code, error.message);
    // If the current record holds no ad, SendCustomImpressionData logs an error and sends nothing.
    m_max.SendCustomImpressionData(CurrentImpressionData(), "error", false);
}

void MAXRewardVideosProvider::HandleHidden(const AdInfo& ad)
{
    LogAds("MAX - Reward video ad hidden, network: " + ad.networkName + " isAdRewarded: " + Print(m_isAdRewarded));
    // Another ad is awaited by now; going on would finish that one's attempt with the result of
    // this one.
    if (IsLate(ad))
        return;
    if (m_isAdRewarded)
        Finish(Events::OnRewardedVideoAdRewardedEvent);
    else
        m_skipAdCoroutine = m_routines.Run(WaitBeforeSkippingAd());
}

void MAXRewardVideosProvider::HandleRewardReceived(const AdInfo& ad)
{
    LogAds("MAX - Reward video ad rewarded, network: " + ad.networkName);
    m_isAdRewarded = true;
    // The video has ended already and only the reward was missing. With the end at 0 s, a reward
    // at 0.3 s finds the routine running and finishes as rewarded; one at 0.7 s comes after the
    // skip was raised and only sets the flag, which TellDisplayed clears.
    if (m_skipAdCoroutine.IsRunning())
        Finish(Events::OnRewardedVideoAdRewardedEvent);
}

Routine MAXRewardVideosProvider::WaitBeforeSkippingAd()
{
    co_await RealSeconds(0.5); // somebody waits for the answer, even where the game stands still
    Finish(Events::OnRewardedVideoAdSkippedEvent);
}

void MAXRewardVideosProvider::Finish(const Event<>& result)
{
    // Keeps a waiting routine from raising the skip after a reward has settled the matter.
    m_skipAdCoroutine.Stop();
    // Cleared before the events, so that the next video has to earn its own reward.
    m_isAdRewarded = false;
    result.Raise();
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    FinishAttempt();
}
