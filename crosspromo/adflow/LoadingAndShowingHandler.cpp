#include "crosspromo/adflow/LoadingAndShowingHandler.h"

#include "crosspromo/XPromoLog.h"

const LoadingAndShowingHandler::Kind LoadingAndShowingHandler::Interstitials{
    "InterstitialLoadingHandler", "InterstitialAdDisplay", CrossPromoEvents::Interstitial};
const LoadingAndShowingHandler::Kind LoadingAndShowingHandler::RewardedVideos{
    "RewardedLoadingHandler", "RewardedAdDisplay", CrossPromoEvents::Rewarded};

void LoadingAndShowingHandler::LoadAd(std::optional<CrossPromoAd> campaign)
{
    if (campaign && !campaign->campaignAd->creatives.empty()) {
        m_loadedAd = std::move(campaign);
        m_kind.events.OnAdLoaded.Raise(CrossPromoAdInfo(*m_loadedAd));
    } else {
        LogXPromo("[" + std::string(m_kind.name) + "] No campaign or creatives available");
        m_kind.events.OnAdFailedToLoad.Raise();
    }
}

void LoadingAndShowingHandler::ShowAd(const std::string& adUniqueId)
{
    if (!m_loadedAd) {
        m_kind.events.OnAdShowFailed.Raise(-1, "No campaign available");
        return;
    }
    m_currentAdInfo.emplace(*m_loadedAd).adUnitId = adUniqueId;
    m_kind.events.OnAdStarted.Raise(*m_currentAdInfo);
    m_display = SceneObject::Create(m_kind.displayName);
    m_display->SurviveSceneLoads();
    m_display->Add<AdFlowController>()->DisplayAd(*m_currentAdInfo, *m_nativePlatformHandler,
                                                  {.shown = {this, &LoadingAndShowingHandler::OnAdShown},
                                                   .failedToShow = {this, &LoadingAndShowingHandler::OnAdFailedToShow},
                                                   .clicked = {this, &LoadingAndShowingHandler::OnAdClicked}});
}

void LoadingAndShowingHandler::OnAdShown()
{
    m_loadedAd.reset();
    DestroyDisplay();
    m_kind.events.OnAdFinished.Raise(CrossPromoAdInfo(*m_currentAdInfo));
}

void LoadingAndShowingHandler::OnAdFailedToShow(const std::string& error)
{
    DestroyDisplay();
    m_kind.events.OnAdShowFailed.Raise(-1, error);
}

void LoadingAndShowingHandler::OnAdClicked()
{
    m_kind.events.OnAdClicked.Raise(*m_currentAdInfo);
}

void LoadingAndShowingHandler::DestroyDisplay()
{
    if (m_display)
        m_display->DestroyNow();
}

void LoadingAndShowingHandler::ClearAd()
{
    m_loadedAd.reset();
    DestroyDisplay();
}
