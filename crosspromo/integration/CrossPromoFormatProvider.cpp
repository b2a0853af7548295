/*
 * Keeps one full screen ad of its kind loaded, and turns the cross promotion events of that kind
 * into those that the rest of the game listens to. LoadAd begins a fresh impression record and
 * asks the handler; the answer comes back through HandleLoaded or HandleFailedToLoad. ShowAd uses
 * the ad up, and HandleFinished or HandleShowFailed ends in Finish, which loads the next. These
 * steps share the record, the loaded flag and the location, so their order matters.
 */
#include "crosspromo/integration/CrossPromoFormatProvider.h"

#include "ads/vocabulary/AdEvents.h"
#include "boot/QXConfig.h"
#include "crosspromo/campaigns/CampaignManager.h"
#include "crosspromo/integration/AdsProviderCrossPromo.h"
#include "crosspromo/XPromoLog.h"

#include <boost/algorithm/string/case_conv.hpp>

using Events = AdsProviderEvents;

// The events and the handler's kind are held by reference, and a provider in turn only refers to
// its Kind, which must therefore outlive it.
const CrossPromoFormatProvider::Kind CrossPromoFormatProvider::Interstitials{
    "CrossPromoInterstitialsProvider", "interstitial", InterstitialAdEvents, LoadingAndShowingHandler::Interstitials};
const CrossPromoFormatProvider::Kind CrossPromoFormatProvider::RewardedVideos{
    "CrossPromoRewardedVideosProvider", "rewarded video", RewardVideoEvents, LoadingAndShowingHandler::RewardedVideos};

// The one list of events and their handlers. The constructor adds with it and the destructor
// removes with it, so an event entered here is covered in both.
void CrossPromoFormatProvider::ForEachEvent(auto&& change)
{
    using Self = CrossPromoFormatProvider;
    CrossPromoEvents::Format& events = m_kind.handler.events;
    change(events.OnAdLoaded, &Self::HandleLoaded);
    change(events.OnAdFailedToLoad, &Self::HandleFailedToLoad);
    change(events.OnAdStarted, &Self::HandleStarted);
    change(events.OnAdClicked, &Self::HandleClicked);
    change(events.OnAdSkipped, &Self::HandleSkipped);
    change(events.OnAdFinished, &Self::HandleFinished);
    change(events.OnAdShowFailed, &Self::HandleShowFailed);
}

CrossPromoFormatProvider::CrossPromoFormatProvider(const Kind& kind, const AdsProviderCrossPromo& owner,
                                                   CampaignManager& campaigns)
    : m_kind(kind)
    , m_adsProvider(owner)
    , m_campaignManager(campaigns)
    , m_handler(kind.handler)
    , m_pendingImpressionData(std::in_place)
{
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    Log("initialised");
}

CrossPromoFormatProvider::~CrossPromoFormatProvider()
{
    Log("Disposing");
    // The events belong to the kind and not to this object: a handler left in them would be called
    // on a destroyed provider.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

void CrossPromoFormatProvider::Log(const std::string& text) const
{
    LogXPromo({m_kind.name}, text);
}

void CrossPromoFormatProvider::LogEvent(const char* what) const
{
    Log(m_kind.handler.ad + " ad " + what + " event received");
}

void CrossPromoFormatProvider::LoadAd()
{
    if (m_isAdLoaded) {
        Log("Ad already loaded");
        return;
    }
    Log("Loading " + m_kind.ad + " ad");
    // Each request gets a new record, and the last one is gone with its ids. What is still to be
    // reported of the old ad must be sent before.
    m_pendingImpressionData.emplace().StartLoad();
    m_kind.tells.onLoad.Raise(m_adsProvider, m_kind.tells.word, m_pendingImpressionData->GetAdRequestUniqueID());
    m_handler.LoadAd(m_campaignManager.GetCampaign(m_kind.tells.adFormat));
}

// LoadAd looks for itself whether an ad has come in the meantime; a late retry then does nothing
// but log.
Routine CrossPromoFormatProvider::LoadAdAfter(double seconds)
{
    co_await Seconds(seconds);
    LoadAd();
}

void CrossPromoFormatProvider::ClearCurrentAd()
{
    Log("Clearing current " + m_kind.ad + " ad and auto-loading next");
    m_handler.ClearAd();
    // With the flag still set, LoadAd below would turn back at once.
    m_isAdLoaded = false;
    m_retryAttempt = 0;
    m_currentAdLocation.clear();
    LoadAd();
}

void CrossPromoFormatProvider::ShowAd(const std::string& location)
{
    Log("Showing " + m_kind.ad + " ad for location: " + location);
    LogXPromo({"CrossPromoManager"},
              "Showing " + boost::to_lower_copy(m_kind.handler.ad) + " ad for location: " + location);
    m_currentAdLocation = location;
    m_pendingImpressionData->SetAdLocation(location);
    // Used up from here on: IsAdReady says no, and the LoadAd in Finish isn't turned away.
    m_isAdLoaded = false;
    AdEvents::OnFullscreenAdStartedEvent.Raise(m_adsProvider.GetProviderName());
    m_handler.ShowAd(m_pendingImpressionData->GetAdUniqueID());
}

void CrossPromoFormatProvider::Finish()
{
    AdEvents::OnFullscreenAdFinishedEvent.Raise(m_kind.tells.adType);
    LoadAd();
}

void CrossPromoFormatProvider::HandleLoaded(const CrossPromoAdInfo& ad)
{
    LogEvent("loaded");
    m_pendingImpressionData->AdLoaded(ad);
    // Set before onLoaded is raised, so that a listener that asks IsAdReady gets a yes.
    m_isAdLoaded = true;
    m_retryAttempt = 0;
    m_kind.tells.onLoaded.Raise(m_adsProvider);
}

void CrossPromoFormatProvider::HandleFailedToLoad()
{
    constexpr int MostDoublings = 6;
    LogEvent("failed to load");
    m_kind.tells.onLoadFailed.Raise(m_adsProvider, "", 0, m_pendingImpressionData->GetAdRequestUniqueID());
    // The failure is counted first: attempts 1, 2 and 3 wait 2, 4 and 8 seconds, the sixth and
    // later ones 64. The count itself goes on growing until an ad loads or is cleared.
    const int delay = 1 << std::min(MostDoublings, ++m_retryAttempt);
    Log("Retrying ad load in " + std::to_string(delay) + "s (attempt " + std::to_string(m_retryAttempt) + ")");
    m_routines.Run(LoadAdAfter(delay));
}

void CrossPromoFormatProvider::HandleStarted(const CrossPromoAdInfo& ad)
{
    LogEvent("show started");
    m_pendingImpressionData->AdPaid(ad);
    // Only the revenue reports depend on analytics; onStarted is raised either way.
    if (QXConfig::Analytics().m_enabled) {
        m_adsProvider.SendCustomImpressionData(*m_pendingImpressionData, "paid");
        if (const auto paid = m_adsProvider.GetCoreImpressionData(m_kind.tells.adFormat))
            AdEvents::OnMediatorRevenuePaidEvent.Raise(*paid);
        m_kind.tells.onPaid.Raise();
    }
    m_kind.tells.onStarted.Raise({.adUnitIdentifier = ad.adUnitId, .location = m_currentAdLocation, .cost = 0.0f});
}

void CrossPromoFormatProvider::HandleClicked(const CrossPromoAdInfo&)
{
    LogEvent("clicked");
    m_kind.tells.onClicked.Raise(m_currentAdLocation);
}

void CrossPromoFormatProvider::HandleSkipped(const CrossPromoAdInfo&)
{
    LogEvent("skipped");
    Events::OnRewardedVideoAdSkippedEvent.Raise();
}

void CrossPromoFormatProvider::HandleFinished(const CrossPromoAdInfo&)
{
    LogEvent("finished");
    if (m_kind.tells.adFormat == AdFormat::REWARD) {
        Events::OnRewardedVideoAdRewardedEvent.Raise();
    } else {
        Events::OnInterstitialAdShowSucceededEvent.Raise();
        Events::OnInterstitialAdFinishedEvent.Raise("");
    }
    Finish();
}

void CrossPromoFormatProvider::HandleShowFailed(int code, const std::string& error)
{
    Log(m_kind.handler.ad + " ad failed to show: " + error);
    // Must come before Finish, whose LoadAd replaces the record that is reported here.
    if (QXConfig::Analytics().m_enabled)
        m_adsProvider.SendCustomImpressionData(*m_pendingImpressionData, "error");
    if (m_kind.tells.adFormat == AdFormat::REWARD)
        Events::OnRewardedVideoAdShowFailedEvent.Raise(code, error);
    else
        Events::OnInterstitialAdShowFailedEvent.Raise(error);
    Finish();
}
