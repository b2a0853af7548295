/*
 * Holds one loaded ad of a kind and takes it through its showing, telling of the steps by the
 * events of m_kind. LoadAd fills m_loadedAd, ShowAd copies it into m_currentAdInfo and puts an
 * AdFlowController on a new display, and the controller's answers come back to the OnAd methods.
 * An ad that was shown to its end is used up, while one that failed stays loaded and can be tried
 * again.
 */
#include "crosspromo/adflow/LoadingAndShowingHandler.h"

#include "crosspromo/XPromoLog.h"

#include <boost/algorithm/string/case_conv.hpp>

const LoadingAndShowingHandler::Kind LoadingAndShowingHandler::Interstitials{
    "InterstitialLoadingHandler", "Interstitial", "InterstitialAdDisplay", CrossPromoEvents::Interstitial};
const LoadingAndShowingHandler::Kind LoadingAndShowingHandler::RewardedVideos{
    "RewardedLoadingHandler", "Rewarded", "RewardedAdDisplay", CrossPromoEvents::Rewarded};

void LoadingAndShowingHandler::Log(const char* what) const
{
    LogXPromo({m_kind.name, "CrossPromoEvents"}, m_kind.ad + " ad " + what);
}

void LoadingAndShowingHandler::LoadAd(std::optional<CrossPromoAd> campaign)
{
    LogXPromo({"CrossPromoManager", "AdLoadAndShowManager", m_kind.name},
              "Loading " + boost::to_lower_copy(m_kind.ad) + " ad");
    LogXPromo({"CrossPromoManager"}, "Started loading " + boost::to_lower_copy(m_kind.ad) + " ad");
    // A campaign without creatives counts as none. An ad loaded earlier then stays in m_loadedAd.
    if (campaign && !campaign->campaignAd->creatives.empty()) {
        Log("loaded");
        m_loadedAd = std::move(campaign);
        m_kind.events.OnAdLoaded.Raise(CrossPromoAdInfo(*m_loadedAd));
    } else { // which is no error: there are players for whom there is none yet
        Log("failed to load: No campaign or creatives available");
        m_kind.events.OnAdFailedToLoad.Raise();
    }
}

void LoadingAndShowingHandler::ShowAd(const std::string& adUniqueId)
{
    LogXPromo({"AdLoadAndShowManager", m_kind.name}, "Showing " + boost::to_lower_copy(m_kind.ad) + " ad");
    if (!m_loadedAd) {
        OnAdFailedToShow("No campaign available");
        return;
    }
    Log("started");
    m_currentAdInfo.emplace(*m_loadedAd).adUnitId = adUniqueId;
    // Raised before DisplayAd, which may answer inside the call: the end must not be told before
    // the start.
    m_kind.events.OnAdStarted.Raise(*m_currentAdInfo);
    m_display = SceneObject::Create(m_kind.displayName);
    m_display->SurviveSceneLoads();
    LogXPromo({m_kind.name}, m_kind.ad + " ad shown");
    m_display->Add<AdFlowController>()->DisplayAd(*m_currentAdInfo, *m_nativePlatformHandler,
                                                  {.shown = {this, &LoadingAndShowingHandler::OnAdShown},
                                                   .failedToShow = {this, &LoadingAndShowingHandler::OnAdFailedToShow},
                                                   .clicked = {this, &LoadingAndShowingHandler::OnAdClicked}});
}

void LoadingAndShowingHandler::OnAdShown()
{
    // Kinds are told apart by address, so m_kind has to be one of the two constants itself; a copy
    // would not be recognised.
    if (&m_kind == &RewardedVideos)
        LogXPromo("[RewardedLoadingHandler] Rewarded ad rewarded");
    LogXPromo({m_kind.name}, m_kind.ad + " ad closed");
    LogXPromo({"CrossPromoEvents"}, m_kind.ad + " ad finished");
    // Cleared before the event, so that a listener may load the next ad at once without losing it
    // here.
    m_loadedAd.reset();
    DestroyDisplay();
    // A copy is passed, because a ShowAd from a listener would replace m_currentAdInfo during the
    // event.
    m_kind.events.OnAdFinished.Raise(CrossPromoAdInfo(*m_currentAdInfo));
}

void LoadingAndShowingHandler::OnAdFailedToShow(const std::string& error)
{
    Debugger::Error("[" + std::string(m_kind.name) + "] " + m_kind.ad + " ad failed to show: " + error);
    const char* const code = &m_kind == &RewardedVideos ? " (-1)" : "";
    Debugger::Error("[CrossPromoEvents] " + m_kind.ad + " ad show failed: " + error + code);
    DestroyDisplay();
    m_kind.events.OnAdShowFailed.Raise(-1, error);
}

void LoadingAndShowingHandler::OnAdClicked()
{
    Log("clicked");
    m_kind.events.OnAdClicked.Raise(*m_currentAdInfo);
}

void LoadingAndShowingHandler::DestroyDisplay()
{
    if (m_display)
        m_display->DestroyNow();
}

// Also takes an ad off the screen that is still running; none of m_kind's events is raised here.
void LoadingAndShowingHandler::ClearAd()
{
    m_loadedAd.reset();
    DestroyDisplay();
}
