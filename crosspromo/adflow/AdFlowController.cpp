/*
 * Plays the creatives of one cross-promotion ad in order and tells the listener once how it ended.
 * DisplayAd prepares the canvas and MoveToNextCreative starts one creative after another until
 * none is left. Events of the renderer, the buttons, the timers and the store overlay then decide
 * whether the ad moves on, opens the store or ends. All endings go through CompleteAdFlow, after
 * which this object may be gone, so callers must not touch it any more.
 */
#include "crosspromo/adflow/AdFlowController.h"

#include "boot/QXConfig.h"
#include "crosspromo/adflow/Html5CreativeRenderer.h"
#include "crosspromo/XPromoLog.h"
#include "engine/scene/Time.h"
#include "engine/ui/CountdownButton.h"
#include "engine/window/OpenUrl.h"
#include "settings/FirebaseCoreSettingsManager.h"

namespace {

void LogSequence(const std::string& text)
{
    LogXPromo({"CreativeSequenceManager"}, text);
}

std::string NameOf(const CampaignCreatives& creative)
{
    return creative.asset_type + " (stage_type: " + creative.stage_type + ")";
}

} // namespace

void AdFlowController::DisplayAd(const CrossPromoAdInfo& adInfo, INativePlatformHandler& platform, Listener listener)
{
    m_adInfo = adInfo;
    m_nativePlatformHandler = &platform;
    m_listener = std::move(listener);
    // OnDestroyed takes this subscription back.
    platform.OnStoreOverlayDismissed += {this, &AdFlowController::OnStoreOverlayDismissed};
    const std::vector<CampaignCreatives>& creatives = adInfo.campaign.campaignAd->creatives;
    for (const CampaignCreatives& creative : creatives)
        LogSequence("Added creative to sequence: " + NameOf(creative));
    LogSequence("Initialised with " + std::to_string(creatives.size()) + " creative(s) in sequence");
    // Without attribution the handler stays null; impressions are then not tracked, and clicks
    // open the store without a link.
    if (QXConfig::Appsflyer().m_enableAppsflyer)
        m_attributionHandler = new CrossPromoAdAttributionHandler(adInfo);
    // The creatives get their containers from the canvas, so none can start before it. An ad
    // without creatives fails in MoveToNextCreative, as none was shown.
    if (m_uiManager.CreateAdCanvas())
        MoveToNextCreative();
    else
        CompleteAdFlow("Failed to create ad canvas");
}

void AdFlowController::OnFrame()
{
    // The timers move first, so the countdowns below show the time of this frame.
    m_timerManager.UpdateTimers();
    m_uiManager.UpdateCountdown(m_timerManager);
    CountdownButton* const close = m_currentRenderer ? m_currentRenderer->GetCloseButton() : nullptr;
    // Once no time remains, the button is left as OnTimerCompleted set it.
    if (close && m_timerManager.GetTimeRemaining(TimerType::CLOSE) > 0)
        close->Show(m_timerManager.GetTimeRemaining(TimerType::CLOSE),
                    m_timerManager.GetTimerProgress(TimerType::CLOSE));
}

void AdFlowController::OnDestroyed()
{
    m_nativePlatformHandler->OnStoreOverlayDismissed -= {this, &AdFlowController::OnStoreOverlayDismissed};
    // A flow that has ended has already cleaned up in CompleteAdFlow; one destroyed in the middle
    // has to take its canvas down now.
    if (!m_flowTerminated)
        m_uiManager.DestroyNow();
}

std::string AdFlowController::GetProgressString() const
{
    // The index is advanced before a creative is shown, so it reads as a count from one: 2/3
    // during the second of three.
    return std::to_string(m_nextCreative) + "/" + std::to_string(m_adInfo->campaign.campaignAd->creatives.size());
}

void AdFlowController::MoveToNextCreative()
{
    LeaveCreative();
    const std::vector<CampaignCreatives>& creatives = m_adInfo->campaign.campaignAd->creatives;
    // A creative that cannot start is skipped and the next one is tried in the same call.
    while (m_nextCreative < creatives.size()) {
        if (m_nextCreative > 0)
            LogSequence("Moving from creative " + std::to_string(m_nextCreative) + " to next");
        // Advancing before the attempt keeps a failing creative from being tried again. From here
        // on the current creative is at m_nextCreative - 1.
        const CampaignCreatives& creative = creatives[m_nextCreative++];
        LogSequence("Requesting creative " + GetProgressString() + ": " + NameOf(creative));
        if (DisplayCreative(creative))
            return;
        Debugger::Error("[AdFlowController] Failed to create renderer for " + creative.asset_type);
    }
    LogSequence("All creatives completed");
    LogXPromo("[AdFlowController] All creatives completed, closing ad");
    // An empty text means success. One creative that was really shown is enough, even if others
    // failed.
    CompleteAdFlow(m_hasShownCreative ? "" : "None of its creatives could be shown");
}

bool AdFlowController::DisplayCreative(const CampaignCreatives& creative)
{
    LogXPromo("[AdFlowController] Displaying creative " + GetProgressString() + ": " + creative.asset_type);
    SceneObject* const container = m_uiManager.CreateCreativeContainer();
    if (!container)
        return false;
    CreativeRendererBase& renderer = CreateCreativeRenderer(creative, *container);
    renderer.Initialise(m_adInfo->campaign, creative);
    // The events are connected before StartRendering, so that none raised while it starts is lost.
    renderer.OnCreativeShown += {this, &AdFlowController::OnCreativeShown};
    renderer.OnCreativeFailed += {this, &AdFlowController::OnCreativeFailed};
    renderer.OnCreativeClicked += {this, &AdFlowController::OnCreativeClicked};
    renderer.OnCreativeFinished += {this, &AdFlowController::OnCreativeFinished};
    renderer.OnSkipPressed += {this, &AdFlowController::OnSkipPressed};
    renderer.OnClosePressed += {this, &AdFlowController::OnClosePressed};
    renderer.OnInfoPressed += {this, &AdFlowController::OnInfoPressed};
    if (!renderer.StartRendering())
        return false;
    // Set only once rendering has started, and before the banner and the timers, which ask the
    // current renderer.
    m_currentRenderer = &renderer;
    m_hasFinishedCreative = false;
    m_creativeStart = Time::RealSinceStart();
    ShowSmartBanner(renderer.SupportsSmartBanner());
    InitialiseCreativeTimers(creative);
    return true;
}

void AdFlowController::LeaveCreative()
{
    // The member is cleared first, so whatever StopRendering sets off finds no current renderer.
    if (CreativeRendererBase* const left = std::exchange(m_currentRenderer, nullptr).Get())
        left->StopRendering();
    // Otherwise a timer of the old creative could run out during the next one.
    m_timerManager.ResetTimers();
    m_uiManager.HideExit();
}

// An end card counts until it can be closed and until it goes to the store; all else until the player may go on, which
// for a reward is later.
void AdFlowController::InitialiseCreativeTimers(const CampaignCreatives& creative)
{
    const CrossPromoAd& ad = m_adInfo->campaign;
    // The index already points past this creative, so with three creatives it is 3 during the
    // last.
    const bool isLast = m_nextCreative == ad.campaignAd->creatives.size();
    const auto seconds = [&](TimerType type) {
        return static_cast<float>(ad.GetTimerValue(type, creative.creative_id));
    };
    if (creative.IsEndCard()) {
        ShowUIButtons();
        if (CountdownButton* const close = m_currentRenderer->GetCloseButton())
            close->Lock();
        // The arguments are the seconds for skip, close and auto-click; an end card has no skip
        // timer.
        m_timerManager.InitialiseTimers(0, seconds(TimerType::CLOSE), seconds(TimerType::AUTO_CLICK));
        // With no wait, the close button is unlocked at once, or the ad ends if the card has none.
        // That can destroy this object, so only the return follows.
        if (seconds(TimerType::CLOSE) <= 0)
            OnTimerCompleted(TimerType::CLOSE);
        return;
    }
    // A reward ad takes its wait from the CLOSE value, but the wait still runs as the skip timer.
    const float skip = seconds(ad.adType == AdFormat::REWARD ? TimerType::CLOSE : TimerType::SKIP);
    m_timerManager.InitialiseTimers(skip, 0, 0);
    m_isExitMissing = false;
    if (auto* const page = dynamic_cast<Html5CreativeRenderer*>(m_currentRenderer.Get())) {
        // The page is told the time and whether its button skips or closes, so no exit button is
        // requested for it. m_isExitMissing stays false, and the end of the timer does not leave
        // the page by itself.
        page->SetTimer(isLast ? TimerType::CLOSE : TimerType::SKIP, skip);
        return;
    }
    ShowUIButtons();
    m_isExitMissing = !m_uiManager.ShowExit(isLast);
    // With no wait, the exit is enabled at once, or the next creative starts if the exit is
    // missing.
    if (skip <= 0)
        OnTimerCompleted(TimerType::SKIP);
}

void AdFlowController::ShowUIButtons()
{
    // The buttons lead to the same handlers as the renderer's own events, so both obey the same
    // checks against early taps.
    m_uiManager.ShowUIButtons({.skip = {this, &AdFlowController::OnSkipPressed},
                               .close = {this, &AdFlowController::OnClosePressed},
                               .info = {this, &AdFlowController::OnInfoPressed}});
}

// Where the button is missing that the player waits for, the ad goes on without him.
void AdFlowController::OnTimerCompleted(TimerType type)
{
    CountdownButton* const close = m_currentRenderer->GetCloseButton();
    if (type == TimerType::AUTO_CLICK) {
        ClickByItself();
    } else if (type == TimerType::SKIP) {
        m_uiManager.EnableExit();
        if (m_isExitMissing)
            MoveToNextCreative();
    } else if (close) {
        close->Unlock();
        LogXPromo("[EndCardCreativeRenderer] Close button enabled");
    } else {
        // An end card without a close button ends the ad when its time is up.
        CompleteAdFlow();
    }
}

void AdFlowController::ClickByItself()
{
    LogXPromo("[AdFlowController] Auto-click timer completed");
    // The renderer has the last word, for example when the player has already touched the card.
    if (!m_currentRenderer->AutoClickAllowed()) {
        Debugger::Warning("[AdFlowController] Auto-click timer completed but conditions not met (end card state, user "
                          "interaction, or timer already stopped)");
        return;
    }
    LogXPromo("[AdFlowController] Auto-clicking end card GET button - triggering store open");
    TriggerClick(true);
}

bool AdFlowController::IsTooEarly() const
{
    constexpr double DoubleTap = 0.5; // seconds
    // The second tap of a double tap that left the last creative must not hit the new one: a tap
    // 0.3 seconds after the start is ignored, one after 0.6 seconds counts.
    return Time::RealSinceStart() - m_creativeStart < DoubleTap;
}

void AdFlowController::OnCreativeShown()
{
    m_hasShownCreative = true;
    // The index is already one past the creative that is shown, hence the minus one.
    if (m_attributionHandler)
        m_attributionHandler->TrackImpression(m_adInfo->campaign.campaignAd->creatives[m_nextCreative - 1]);
}

void AdFlowController::OnCreativeFailed(const std::string& error)
{
    Debugger::Error("[AdFlowController] Creative " + GetProgressString() + " failed: " + error);
    // A creative that fails after its start is left like one that was skipped; the ad counts as
    // failed only if none was ever shown.
    MoveToNextCreative();
}

void AdFlowController::OnCreativeClicked()
{
    if (IsTooEarly())
        return;
    // The player has clicked, so the card must not click again by itself. A tap that came too
    // early leaves that timer running.
    m_timerManager.StopAutoClickTimer();
    TriggerClick(false);
}

void AdFlowController::OnSkipPressed()
{
    if (!IsTooEarly())
        MoveToNextCreative();
}

void AdFlowController::OnClosePressed()
{
    if (!IsTooEarly())
        CompleteAdFlow();
}

void AdFlowController::OnInfoPressed()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // IsNewClick stands last because it records the time of the click; a press refused by the
    // other conditions must not block a real click that follows.
    if (!IsTooEarly() && settings && !settings->xPromo.privacyURL.empty() && IsNewClick())
        OpenUrl(settings->xPromo.privacyURL);
}

void AdFlowController::OnCreativeFinished(bool shouldShowStoreOverlay)
{
    // Only the first report of an end counts for each creative. The flag is set even when no
    // overlay is wanted, and the click it causes counts as automatic.
    if (!std::exchange(m_hasFinishedCreative, true) && shouldShowStoreOverlay)
        TriggerClick(true);
}

void AdFlowController::OnStoreOverlayDismissed()
{
    // After a finished creative, closing the store moves the ad on. Otherwise the player returns
    // to the same creative, and the banner that TriggerClick removed comes back.
    if (m_hasFinishedCreative)
        MoveToNextCreative();
    else
        ShowSmartBanner(m_currentRenderer->SupportsSmartBanner());
}

// A second tap within a second belongs to the first.
bool AdFlowController::IsNewClick()
{
    constexpr double OneClick = 1; // seconds
    // Refused clicks are recorded too, so each is compared with the one just before it: of taps at
    // 10.0, 10.6 and 11.2 seconds only the first can count.
    const double before = std::exchange(m_lastClick, Time::RealSinceStart());
    return m_lastClick - before >= OneClick;
}

void AdFlowController::TriggerClick(bool isAutoClick)
{
    // A click is also dropped while an earlier one is still being attributed, so that one click
    // does not open the store twice.
    if (!IsNewClick() || (m_attributionHandler && m_attributionHandler->IsAttributionInProgress()))
        return;
    if (m_attributionHandler)
        m_attributionHandler->HandleClick(isAutoClick,
                                          [self = Keep<AdFlowController>(this), isAutoClick](const std::string& link) {
                                              self->OpenStore(isAutoClick, link);
                                          });
    else
        OpenStore(isAutoClick, "");
    ShowSmartBanner(false);
    // The listener hears of the click without waiting for the store to open.
    m_listener.clicked();
}

void AdFlowController::OpenStore(bool isAutoClick, const std::string& link)
{
    const std::string& storeId = m_adInfo->campaign.campaignDetails->target_store_id;
    if (storeId.empty())
        Debugger::Warning("[AdFlowController] No target store ID available");
    else if (m_nativePlatformHandler->SupportsNativeStore() || link.empty() || isAutoClick)
        m_nativePlatformHandler->ShowNativeStore(storeId, isAutoClick);
    else
        OpenUrl(link);
}

void AdFlowController::ShowSmartBanner(bool isShown)
{
    const std::string& storeId = m_adInfo->campaign.campaignDetails->target_store_id;
    isShown = isShown && !storeId.empty();
    // The platform is called only when the state changes, so callers may repeat themselves.
    // Without a store id the banner counts as hidden.
    if (std::exchange(m_isSmartBannerShown, isShown) == isShown)
        return;
    if (isShown)
        m_nativePlatformHandler->ShowSmartAppBanner(storeId);
    else
        m_nativePlatformHandler->DismissSmartAppBanner();
}

// The listener destroys this, so nothing may follow.
void AdFlowController::CompleteAdFlow(const std::string& error)
{
    // Several ways can lead here, such as a timer and a tap; the first one decides the result and
    // the rest do nothing.
    if (std::exchange(m_flowTerminated, true))
        return;
    LogXPromo(std::string("[AdFlowController] Ad flow completed - success: ") + (error.empty() ? "True" : "False"));
    // The banner and the canvas go before the listener is told, because the members may not be
    // used afterwards.
    ShowSmartBanner(false);
    m_uiManager.Cleanup();
    if (error.empty())
        m_listener.shown();
    else
        m_listener.failedToShow(error);
}
