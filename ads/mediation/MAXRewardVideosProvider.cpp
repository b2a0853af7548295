#include "ads/mediation/MAXRewardVideosProvider.h"

#include "ads/mediation/AdsProviderMAX.h"
#include "ads/vocabulary/AdEvents.h"

namespace {

using Events = AdsProviderEvents;

const MAXFullScreenProvider::Kind RewardVideos{.tells = RewardVideoEvents,
                                               .name = "Reward video",
                                               .format = MediationService::Format::RewardedVideo,
                                               .events = &MediationService::rewardedVideos,
                                               .units = &QXGameSettings::AdsMAXWaterfallPlatform::reward,
                                               .slot = &QXGameSettings::AdsAPSPlatform::rewardKey,
                                               .bid = {.width = 320, .height = 480, .isVideo = true}};

} // namespace

MAXRewardVideosProvider::MAXRewardVideosProvider(AdsProviderMAX& owner)
    : MAXFullScreenProvider(owner, RewardVideos)
{
    owner.Service().rewardedVideos.rewardReceived += {this, &MAXRewardVideosProvider::HandleRewardReceived};
}

MAXRewardVideosProvider::~MAXRewardVideosProvider()
{
    m_adsProvider.Service().rewardedVideos.rewardReceived -= {this, &MAXRewardVideosProvider::HandleRewardReceived};
}

void MAXRewardVideosProvider::TellShowFailed(const Error& error)
{
    Events::OnRewardedVideoAdShowFailedEvent.Raise(error.code, error.message);
    m_adsProvider.SendCustomImpressionData(CurrentImpressionData(), "error", false);
}

void MAXRewardVideosProvider::HandleHidden(const AdInfo&)
{
    if (m_isAdRewarded)
        Finish(Events::OnRewardedVideoAdRewardedEvent);
    else
        m_skipAdCoroutine = m_routines.Run(WaitBeforeSkippingAd());
}

void MAXRewardVideosProvider::HandleRewardReceived(const AdInfo&)
{
    m_isAdRewarded = true;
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
    m_skipAdCoroutine.Stop();
    m_isAdRewarded = false;
    result.Raise();
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    FinishAttempt();
}
