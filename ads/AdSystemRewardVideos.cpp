/*
 * Runs a rewarded video from request to answer. ShowRewardAd stores the callback and asks the
 * provider; from there the provider's events take over, and HandleRewarded, HandleSkipped and
 * HandleShowFailed end the request. With no ad ready, a RewardAdBlocker may hold the request open
 * while a load or a retry brings one. A ClearAdWatch stands by for an ad that never reports its
 * end. The paths that end a stored request meet in CallRewardCallback, which tidies up and empties
 * m_adCallback, so a late second event has nobody left to answer.
 */
#include "ads/AdSystemRewardVideos.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/Riredara.h"
#include "engine/scene/Guard.h"
#include "savedata/SdkBuckets.h"

// Subscribing and unsubscribing share this list, so each handler that Initialise adds is removed
// by the destructor.
void AdSystemRewardVideos::ForEachEvent(auto&& change)
{
    using Self = AdSystemRewardVideos;
    change(AdsProviderEvents::OnRewardedAdLoadEvent, &Self::HandleLoadRequested);
    change(AdsProviderEvents::OnRewardedVideoAdLoadedEvent, &Self::HandleLoaded);
    change(AdsProviderEvents::OnRewardedAdLoadFailedEvent, &Self::HandleLoadFailed);
    change(AdsProviderEvents::OnRewardedVideoAdStartedEvent, &Self::HandleStarted);
    change(AdsProviderEvents::OnRewardedVideoAdShowFailedEvent, &Self::HandleShowFailed);
    change(AdsProviderEvents::OnRewardedVideoAdClickedEvent, &Self::HandleClicked);
    change(AdsProviderEvents::OnRewardedVideoAdRewardedEvent, &Self::HandleRewarded);
    change(AdsProviderEvents::OnRewardedVideoAdSkippedEvent, &Self::HandleSkipped);
    change(AdsProviderEvents::OnRewardedAdPaidEvent, &Self::HandlePaid);
}

AdSystemRewardVideos::~AdSystemRewardVideos()
{
    // The events are static; a handler left behind would be called on a destroyed object.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

void AdSystemRewardVideos::Initialise(const std::vector<AdsProviderBase*>& providers)
{
    InitialiseProviders(providers);
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    m_initialised = true;
}

void AdSystemRewardVideos::ShowRewardAd(const std::string& location, Callback<VideoResult> onFinish)
{
    Debugger::Assert(!location.empty(), "ShowRewardAd() - must pass a location string when showing a reward ad");
    LogAds("ShowRewardAd: " + location);
    // This check stands before any member changes, so the location and the callback of the running
    // ad stay as they are.
    if (s_isAdShowing) { // the one that comes keeps its reward, whatever else is tapped meanwhile
        onFinish(VideoResult::Skipped);
        return;
    }
    m_currentAdLocation = location;
    m_currentAdOpportunityId = GenerateUniqueAdId();
    if (!m_initialised) {
        LogAds("ShowRewardAd() reward system is not initialised yet");
        onFinish(VideoResult::Failed);
        return;
    }
    // A request may still be waiting behind the blocker. Its callback is taken out here and
    // answered with Skipped at the end: if A waits and B comes, B takes over the member and A
    // still gets its one answer.
    const Callback<VideoResult> replaced = std::exchange(m_adCallback, std::move(onFinish));
    m_rejectionCauseMediator.clear();
    m_rejectionCauseSystem.clear();
    m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
    // The connectivity reason is taken before the attempt and wins in the report. Only when it is
    // empty does the cause noted during the attempt take its place.
    std::string noShowContext = TryGetConnectivityOrMediatorNoShowReason();

    const bool isShown = TryShowProviderAd();
    if (!isShown) {
        LogAds("ShowRewardAd() no fill");
        SetRejectionCause();
        ShowBlocker();
    }
    if (noShowContext.empty())
        noShowContext = m_rejectionCauseMediator;
    Riredara::Analytics->LogEvent(
        AdPlacementReachedEvent(Pointer(GetImpression()), location, isShown, noShowContext, m_kind.word));
    // With the blocker up, the answer is left to its callbacks or to a later event. Without it,
    // because the settings turn it off or the popup didn't come, nothing else would answer, so the
    // request fails here.
    if (!isShown && !m_rewardAdBlocker)
        CallRewardCallback(VideoResult::Failed);
    replaced(VideoResult::Skipped);
}

// True means that the provider was asked, not that the video has begun: a failure can still come
// through HandleShowFailed. False leaves the blocker and the watch untouched.
bool AdSystemRewardVideos::TryShowProviderAd()
{
    if (!m_currentProviderInUse || !m_currentProviderInUse->IsRewardedVideoAvailable(m_currentAdLocation)) {
        m_rejectionCauseMediator = "NO_FILL";
        return false;
    }
    SendUlveraAdEvent(AdInteraction::TRIGGERED);
    RemoveRewardAdBlocker();
    m_clearAdWatch.Start({this, &AdSystemRewardVideos::ClearRVAd});
    s_isAdShowing = true; // the end may come before the call comes back
    m_currentProviderInUse->ShowRewardedVideo(m_currentAdLocation, [this] { SendUlveraAdEvent(AdInteraction::SHOWN); });
    return true;
}

void AdSystemRewardVideos::CallRewardCallback(VideoResult result)
{
    // All this comes before the answer, because the callback may ask for the next ad at once. With
    // s_isAdShowing still set, ShowRewardAd would turn that one away as Skipped.
    m_clearAdWatch.Stop();
    RemoveRewardAdBlocker();
    s_isAdShowing = false;
    if (!m_adCallback)
        return;
    LogAds("Rewarded Ad - the game goes on, result: " + std::to_string(static_cast<int>(result)));
    const SaveDataManager::Step reward; // saved as soon as the game has given it
    // Emptied before the call, so a callback stored by a new request from inside the game's code
    // isn't wiped out afterwards.
    Guard("the answer to a rewarded ad", [&] { std::exchange(m_adCallback, {})(result); });
}

void AdSystemRewardVideos::Fail(VideoResult result)
{
    CallRewardCallback(result);
    AdEvents::AdFailedShow.Raise();
}

void AdSystemRewardVideos::ShowBlocker()
{
    // At most one blocker exists at a time. If the method returns early or the popup can't be
    // made, m_rewardAdBlocker stays null, which ShowRewardAd takes as the sign to fail the request
    // itself.
    RemoveRewardAdBlocker();
    const auto settings = CurrentAdsSettings();
    if (!settings || !settings->rewardAds.rewardAdBlockerSettings.enabled)
        return;
    m_rewardAdBlocker = PopUpBase::ShowPopup<RewardAdBlocker>(PrefabTypes::RewardAdBlocker, {}, false);
    if (m_rewardAdBlocker)
        m_rewardAdBlocker->Init({this, &AdSystemRewardVideos::RetryRewardVideo},
                                {this, &AdSystemRewardVideos::KillRewardAdBlocker});
}

void AdSystemRewardVideos::RemoveRewardAdBlocker()
{
    if (!m_rewardAdBlocker)
        return;
    LogAds("RemoveRewardAdBlocker()");
    m_rewardAdBlocker->Owner()->Destroy();
    m_rewardAdBlocker = nullptr;
}

// Called by the blocker. If there is still no ad, nothing changes and the blocker goes on waiting.
// Otherwise it stays up until HandleStarted removes it, and the watch isn't started here but in
// HandleStarted or KillRewardAdBlocker.
void AdSystemRewardVideos::RetryRewardVideo()
{
    LogAds("RetryRewardVideo() location: " + m_currentAdLocation);
    m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
    if (!m_currentProviderInUse || !m_currentProviderInUse->IsRewardedVideoAvailable(m_currentAdLocation))
        return;
    s_isAdShowing = true;
    m_currentProviderInUse->ShowRewardedVideo(m_currentAdLocation, {});
}

void AdSystemRewardVideos::KillRewardAdBlocker()
{
    LogAds("KillRewardAdBlocker()");
    if (s_isAdShowing) // it only takes long to begin, and nobody can play on until then
        m_clearAdWatch.Start({this, &AdSystemRewardVideos::ClearRVAd});
    else
        Fail(VideoResult::Failed);
}

// It isn't the player's fault that the ad never said how it ended.
void AdSystemRewardVideos::ClearRVAd()
{
    // The provider drops the hanging ad first, since the answer may lead straight to a new
    // request. The game then gets Finished, while AdFailedShow is still raised for the other
    // listeners.
    if (m_currentProviderInUse)
        m_currentProviderInUse->ClearRewardedVideo();
    Fail(VideoResult::Finished);
}

void AdSystemRewardVideos::HandleLoadRequested(Provider provider, Text format, Text requestId)
{
    LogAds("Rewarded Ad - load requested event");
    TakeLoadRequest(provider, format, requestId);
}

void AdSystemRewardVideos::HandleLoaded(Provider provider)
{
    LogAds("Rewarded Ad - loaded event");
    m_providerInUseForAdLoad = &provider;
    SendUlveraAdEvent(AdInteraction::DOWNLOADED);
    if (m_rewardAdBlocker && !s_isAdShowing) { // or it would ask for a second one while the first begins
        LogAds("Rewarded Ad - load event, reward ad blocker on.");
        m_rewardAdBlocker->AdLoaded();
        // The blocker may have been removed during AdLoaded(), through the callbacks it was given,
        // so the reference is tested again before use.
        if (m_rewardAdBlocker && m_rewardAdBlocker->IsFinished()) {
            LogAds("Rewarded Ad - loaded event, rewardAdBlocker finished so removing.");
            m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
            if (!TryShowProviderAd())
                Fail(VideoResult::Failed);
        } else {
            LogAds("Rewarded Ad - load event failed, rewardAdBlocker not finished so no ending.");
        }
    }
    // The provider that sent the event is asked for the data, as the one in use may be another.
    Riredara::Analytics->LogEvent(AdLoadedEvent(Pointer(provider.GetCoreImpressionData(m_kind.format))));
}

// A failed load ends no request: it only goes to analytics, and whoever waits behind the blocker
// goes on waiting.
void AdSystemRewardVideos::HandleLoadFailed(Provider provider, Text, int code, Text requestId)
{
    Riredara::Analytics->LogEvent(AdMediatorNoResponse(provider.GetProviderName(), m_kind.word, requestId, code));
}

void AdSystemRewardVideos::HandleStarted(const CoreAdImpressionData&)
{
    LogAds("Rewarded Ad - started event ");
    TellStart();
    // After a retry the blocker is still up, and it has to go now that the video really runs.
    RemoveRewardAdBlocker();
    if (!m_clearAdWatch.IsRunning()) // one that the blocker has asked for may hang like any other
        m_clearAdWatch.Start({this, &AdSystemRewardVideos::ClearRVAd});
}

// The game pays nothing for it, but the player has seen an ad.
void AdSystemRewardVideos::HandleSkipped()
{
    LogAds("Rewarded Ad - skipped event ");
    BucketUseStats::IncrementAndSetRewardsWatched(1);
    SendUlveraAdEvent(AdInteraction::SKIPPED);
    // A copy, because the callback may start another request, which overwrites m_currentAdLocation
    // before the events below are raised.
    const std::string location = m_currentAdLocation;
    CallRewardCallback(VideoResult::Skipped);
    AdEvents::RewardAdShown.Raise(location);
    AdEvents::AdShown.Raise(location);
}

void AdSystemRewardVideos::HandleRewarded()
{
    LogAds("Rewarded Ad - rewarded event ");
    SendUlveraAdEvent(AdInteraction::REWARDED);
    const std::string location = m_currentAdLocation;
    // Location and impression are kept from before the answer, so the completed event at the end
    // still describes this ad if the callback asks for a new one.
    const auto ad = GetImpression();
    // Listeners run before the player is paid. An exception from one of them is reported and goes
    // no further, so the reward below is still given.
    try {
        BucketUseStats::IncrementAndSetRewardsWatched(1);
        AdEvents::RewardAdShown.Raise(location);
        AdEvents::AdShown.Raise(location);
    } catch (const std::exception& error) {
        Debugger::Exception(
            std::runtime_error(std::string("Rewarded Ad - Reward exception in game code: ") + error.what()));
    }
    SendUlveraAdEvent(AdInteraction::COMPLETED);
    CallRewardCallback(VideoResult::Finished);
    Riredara::Analytics->LogEventImmediate(AdCompletedEvent(Pointer(ad), location));
}

void AdSystemRewardVideos::HandleShowFailed(int code, Text error)
{
    LogAds("Rewarded Ad - failed errorCode: " + std::to_string(code) + ", desc: " + error);
    // Cleared first, so that the blocker may try again, and so that KillRewardAdBlocker fails the
    // request instead of waiting for an ad that won't come.
    s_isAdShowing = false;
    SendUlveraAdEvent(AdInteraction::FAILED);
    // Error 520 ends the request at once with FailedNoInternet, even with the blocker up. For
    // other codes an unfinished blocker keeps the request open; a finished or missing one lets it
    // fail.
    if (code == NO_INTERNET) {
        LogAds("Rewarded Ad - Failed, killing blocker as no internet.");
    } else if (m_rewardAdBlocker) {
        LogAds("Rewarded Ad - Failed, reward ad blocker on.");
        m_rewardAdBlocker->AdShowFailed();
        // Tested again because AdShowFailed() may have led to the blocker's removal.
        if (m_rewardAdBlocker && !m_rewardAdBlocker->IsFinished()) {
            LogAds("Rewarded Ad - Failed, rewardAdBlocker not finished so no ending.");
            return;
        }
        LogAds("Rewarded Ad - Failed, rewardAdBlocker finished so removing.");
    }
    LogAds("Reward Video Show Failed - " + error);
    Fail(code == NO_INTERNET ? VideoResult::FailedNoInternet : VideoResult::Failed);
}

void AdSystemRewardVideos::HandleClicked(Text location)
{
    LogAds("Rewarded Ad - clicked " + location);
    SendUlveraAdEvent(AdInteraction::CLICKED);
    Riredara::Analytics->LogEventImmediate(AdClickedEvent(Pointer(GetImpression()), m_currentAdLocation));
}

void AdSystemRewardVideos::HandlePaid()
{
    Riredara::Analytics->LogEventImmediate(AdPaidEvent(Pointer(GetImpression()), m_currentAdLocation));
}
