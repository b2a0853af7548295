/*
 * Shows interstitials and sees to it that the game goes on afterwards. TryToShow() asks the
 * cool-down manager for a verdict, then refuses, opens the ad break pop-up or goes straight to
 * ShowInterstitialAd(). From there the provider's events take over, and HandleFinished(),
 * HandleShowFailed() or ClearInterstitialAd() leads to CallInterstitialCallback(), which gives the
 * waiting game its answer. s_isAdShowing must be cleared before that call, or the watch over the
 * ad keeps running. A finished ad may be followed by one more, and the first ad that is ready
 * early after boot may become a splash ad.
 */
#include "ads/AdSystemInterstitials.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoroutineHelper.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "engine/scene/Guard.h"
#include "progress/GameCoreEvents.h"
#include "savedata/SdkBuckets.h"

namespace {

constexpr const char* SPLASH_LOCATION = "splash_interstitial";

} // namespace

// Used for subscribing and unsubscribing alike, so that both cover the same handlers.
void AdSystemInterstitials::ForEachEvent(auto&& change)
{
    using Self = AdSystemInterstitials;
    change(GameCoreEvents::GameStageStarted, &Self::OnGameStarted);
    change(AdsProviderEvents::OnInterstitialAdLoadEvent, &Self::HandleLoadRequested);
    change(AdsProviderEvents::OnInterstitialAdReadyEvent, &Self::HandleReady);
    change(AdsProviderEvents::OnInterstitialAdLoadFailedEvent, &Self::HandleLoadFailed);
    change(AdsProviderEvents::OnInterstitialAdShowSucceededEvent, &Self::HandleShowSucceeded);
    change(AdsProviderEvents::OnInterstitialAdShowFailedEvent, &Self::HandleShowFailed);
    change(AdsProviderEvents::OnInterstitialAdClickedEvent, &Self::HandleClicked);
    change(AdsProviderEvents::OnInterstitialAdStartedEvent, &Self::HandleStarted);
    change(AdsProviderEvents::OnInterstitialAdFinishedEvent, &Self::HandleFinished);
    change(AdsProviderEvents::OnInterstitialAdPaidEvent, &Self::HandlePaid);
}

AdSystemInterstitials::~AdSystemInterstitials()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    // The coroutine works on this object and must not go on after it.
    m_consecutiveAd.Stop();
}

void AdSystemInterstitials::Initialise(const std::vector<AdsProviderBase*>& providers)
{
    // Has to exist before m_initialised is set, as that flag is what lets the other methods use
    // the manager.
    m_adsCoolDownManager.emplace();
    InitialiseProviders(providers);
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    m_initialised = true;
}

// Answers for the rules only, not for whether a provider has an ad ready. A yes can still end in
// NO_FILL when the ad is asked for.
bool AdSystemInterstitials::CanShowInterstitial(const std::string& location, bool skipCoolDown) const
{
    return m_initialised && m_adsEnabled
        && m_adsCoolDownManager->CanShowInterstitialAtLocation({.location = location, .skipCoolDown = skipCoolDown})
               .IsAllowed();
}

void AdSystemInterstitials::TryToShowInterstitial(const std::string& location, Callback<> onFinish, bool skipCoolDown)
{
    Debugger::Assert(!location.empty(),
                     "TryToShowInterstitial() - must pass a location string when showing a interstitial ad");
    // TryToShow() deals with both cases below in its own way: with an ad showing it refuses as
    // AD_SHOWING_ALREADY, and a callback still waiting is answered before the new one takes its
    // place.
    Debugger::Assert(!s_isAdShowing,
                     "TryToShowInterstitial() another ad is playing. This should not happen. Check if "
                     "an ad is already showing before showing another ad.");
    Debugger::Assert(!m_adCallback, "TryToShowInterstitial() another interstitial is playing. This should not happen.");
    TryToShow(location, std::move(onFinish), skipCoolDown, false);
}

void AdSystemInterstitials::TryToShow(const std::string& location, Callback<> onFinish, bool skipCoolDown,
                                      bool isConsecutiveAd)
{
    LogAds("TryToShowInterstitial: " + location);
    // Nothing can be shown or reported yet, so the game gets its answer at once.
    if (!m_initialised) {
        onFinish();
        return;
    }
    CallInterstitialCallback(); // whoever still waits goes on now
    m_currentAdLocation = location;
    // Each attempt gets its own id, refused ones included, since SetRejectionCause() reports it as
    // well.
    m_currentAdOpportunityId = GenerateUniqueAdId();
    // Chosen anew for each attempt. The handlers then go on using this provider, whatever the
    // waterfall would say by then.
    m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
    m_adCallback = std::move(onFinish);
    const bool isReady = m_currentProviderInUse && m_currentProviderInUse->IsInterstitialReady();
    // The local copy is for the event at the end. By then the ad may have begun or even ended, and
    // the member may hold newer data.
    const auto ad = m_currentImpressionData = GetImpression();
    LogAds("TryToShowInterstitial() adsEnabled: " + Print(m_adsEnabled) + " providerReady: " + Print(isReady)
           + " initialised: " + Print(m_initialised));

    // An empty rejection cause means allowed. This one stands if ads are disabled, and the manager
    // isn't asked at all.
    InterstitialVerdict verdict{"ADS_NOT_ENABLED"};
    if (m_adsEnabled)
        verdict = m_adsCoolDownManager->CanShowInterstitialAtLocation(
            {.location = location,
             .isConsecutiveAd = isConsecutiveAd,
             .impressionRevenue = isReady && ad ? ad->revenue.value_or(0) : 0,
             .isProviderNoFill = !isReady,
             .skipCoolDown = skipCoolDown});
    // Left over from an earlier attempt, and it would be reported with this one.
    m_rejectionCauseMediator.clear();
    // An ad already on its way outweighs the verdict.
    m_rejectionCauseSystem = s_isAdShowing ? "AD_SHOWING_ALREADY" : verdict.rejectionCause;
    const bool isAllowed = m_rejectionCauseSystem.empty();
    // For the event at the end only; it decides nothing. Airplane mode or an uninitialised
    // provider comes first, then NO_FILL if the rules allow an ad but none is ready, then the
    // cause of the refusal. An allowed and ready ad leaves it empty unless the first check found
    // something.
    std::string noShowContext = TryGetConnectivityOrMediatorNoShowReason();
    if (noShowContext.empty())
        noShowContext = isAllowed && !isReady ? "NO_FILL" : m_rejectionCauseSystem;

    // Set only now, because CallInterstitialCallback() above clears it. An ad that is itself the
    // second never brings a third, and a refused one doesn't draw for it.
    m_showConsecutiveAd = isAllowed && !isConsecutiveAd && CheckProbabilityForConsecutiveAd();
    if (!isAllowed) {
        SetRejectionCause();
        CallInterstitialCallback();
    } else if (verdict.canShowAdBreakPopup && isReady) {
        LogAds("[ad_break_popup] Trying to Show Ad Break PopUp");
        m_adBreakPopupManager.ShowAdBreakPopup({this, &AdSystemInterstitials::ShowInterstitialAd},
                                               {this, &AdSystemInterstitials::CallInterstitialCallback});
    } else {
        LogAds(verdict.canShowAdBreakPopup
                   ? "[ad_break_popup] There is no interstitial to show, Will not show Ad break popup"
                   : "[ad_break_popup] Ad break popup is disabled in game settings");
        ShowInterstitialAd();
    }
    Riredara::Analytics->LogEvent(
        AdPlacementReachedEvent(Pointer(ad), location, isAllowed && isReady, noShowContext, m_kind.word));
}

void AdSystemInterstitials::ShowInterstitialAd()
{
    // Readiness is checked again inside, since time may have passed with the pop-up open.
    if (TryShowProviderAd())
        return;
    // The rules allowed the ad, so m_rejectionCauseSystem is empty and the blame goes to the
    // mediator.
    m_rejectionCauseMediator = "NO_FILL";
    SetRejectionCause();
    CallInterstitialCallback();
}

bool AdSystemInterstitials::TryShowProviderAd()
{
    if (!m_currentProviderInUse || !m_currentProviderInUse->IsInterstitialReady())
        return false;
    SendUlveraAdEvent(AdInteraction::TRIGGERED);
    // Started before the provider is called, so that an ad which never reports its end can still
    // be cleared away.
    m_clearAdWatch.Start({this, &AdSystemInterstitials::ClearInterstitialAd});
    s_isAdShowing = true; // the end may come before the call comes back
    m_currentProviderInUse->ShowInterstitial(m_currentAdLocation, [this] {
        // SHOWN is sent from here and not from HandleShowSucceeded(), with the provider's place in
        // the waterfall as the stack count.
        SendUlveraAdEvent(AdInteraction::SHOWN, m_currentProviderInUse->GetWaterfallIndex());
    });
    return true;
}

void AdSystemInterstitials::CallInterstitialCallback()
{
    if (!s_isAdShowing) // or else that one has still to tell its end
        m_clearAdWatch.Stop();
    m_adBreakPopupManager.CloseCurrentPopup();
    m_showConsecutiveAd = false; // it would come in the middle of the game
    if (!m_adCallback)
        return;
    LogAds("Interstitial Ad - the game goes on");
    // The member is emptied before the call. The callback may ask for another ad, whose own
    // callback then isn't lost, and a second call finds nothing left to answer.
    Guard("the answer to an interstitial", [&] { std::exchange(m_adCallback, {})(); });
}

void AdSystemInterstitials::ClearInterstitialAd()
{
    // Comes first, or CallInterstitialCallback() would leave the watch running.
    s_isAdShowing = false;
    CallInterstitialCallback();
    AdEvents::AdFailedShow.Raise(); // or the game would stay silent
    if (m_currentProviderInUse)
        m_currentProviderInUse->ClearInterstitial();
}

bool AdSystemInterstitials::CheckProbabilityForConsecutiveAd() const
{
    const auto settings = CurrentAdsSettings();
    if (!settings || !settings->interstitial.enableDoubleIntSystem)
        return false;
    LogAds("DoubleInt - enableDoubleIntSystem: True");
    const auto& locations = settings->interstitial.locations;
    // The configured text has to contain the current location, not the other way round: an entry
    // "level_end_win" matches the location "level_end". The first match decides, even if a later
    // entry fits better. Without a match there is no second ad.
    const auto location = std::ranges::find_if(
        locations, [&](const auto& each) { return each.location.find(m_currentAdLocation) != std::string::npos; });
    const bool showConsecutiveAd = location != locations.end() && Random::Chance(location->probability);
    LogAds("DoubleInt - TryToShowInterstitial() m_showConsecutiveAd: " + Print(showConsecutiveAd));
    return showConsecutiveAd;
}

// In the next frame: only then has the provider put the first one away.
Routine AdSystemInterstitials::ShowConsecutiveAd(std::string location, Callback<> onFinish)
{
    co_await NextFrame();
    // The cool-down isn't skipped, but the manager is told that this is a consecutive ad. From
    // here TryToShow() has the callback and answers it even if the second ad is refused. Both
    // parameters are taken by value, as the coroutine outlives the call in HandleFinished().
    TryToShow(location, onFinish, false, true);
}

bool AdSystemInterstitials::CanShowSplashAd() const
{
    const auto settings = CurrentAdsSettings();
    if (m_isSplashAdShowAttempted || m_isGameStarted || s_isAdShowing || !settings)
        return false;
    const QXGameSettings::AdsInterstitialSplashSettings& splash = settings->interstitial.splashSettings;
    const int boots = BucketUseStats::BootCount();
    LogAds("SPLASH - showEveryXBoots: " + std::to_string(splash.showEveryXBoots)
           + " - startShowingAfterBoots: " + std::to_string(splash.startShowingAfterBoots)
           + " - Current Boot: " + std::to_string(boots) + " - Is GameStarted: " + Print(m_isGameStarted));
    // Zero or less in either setting turns splash ads off, and testing that first also keeps the
    // remainder from dividing by zero. With a start of 3 and an interval of 2, boots 4, 6 and 8
    // qualify; boot 3 doesn't, as it leaves a remainder of 1.
    if (splash.showEveryXBoots <= 0 || splash.startShowingAfterBoots <= 0 || boots < splash.startShowingAfterBoots
        || boots % splash.showEveryXBoots != 0 || !CanShowInterstitial(SPLASH_LOCATION, true))
        return false;
    // Asks the waterfall directly, because m_currentProviderInUse may still be the choice of an
    // earlier moment; TryToShow() will make the same fresh choice.
    const AdsProviderBase* const provider = m_providersWaterfall.GetCurrentProviderInUse();
    return provider && provider->IsInterstitialReady();
}

void AdSystemInterstitials::TryShowSplashAd()
{
    if (!CanShowSplashAd())
        return;
    LogAds("SPLASH - Try show splash ad");
    // Set before the attempt, so one that fails isn't repeated at the next ready event.
    m_isSplashAdShowAttempted = true;
    // Nobody waits for a splash ad, hence the empty callback, which CallInterstitialCallback()
    // passes over.
    TryToShowInterstitial(SPLASH_LOCATION, {}, true);
}

void AdSystemInterstitials::OnGameStarted(int, bool)
{
    m_isGameStarted = true;
    LogAds("SPLASH - Game has started. No Int on Splash will be shown. ");
    // The flag is never taken back, so one event is enough.
    GameCoreEvents::GameStageStarted -= {this, &AdSystemInterstitials::OnGameStarted};
}

void AdSystemInterstitials::HandleLoadRequested(Provider provider, Text format, Text requestId)
{
    LogAds("Interstitial Ad - load requested event");
    TakeLoadRequest(provider, format, requestId);
}

void AdSystemInterstitials::HandleReady(Provider provider)
{
    LogAds("Interstitial Ad - ready event");
    // Set before the event is sent, which names this provider if none is in use.
    m_providerInUseForAdLoad = &provider;
    SendUlveraAdEvent(AdInteraction::DOWNLOADED);
    // Each ad that becomes ready is a chance for the splash ad, until one has been tried or the
    // game has started.
    TryShowSplashAd();
    Riredara::Analytics->LogEvent(AdLoadedEvent(Pointer(provider.GetCoreImpressionData(m_kind.format))));
}

// Nobody waits for it: who waits has an ad on the screen, or a pop-up before one.
void AdSystemInterstitials::HandleLoadFailed(Provider provider, Text error, int code, Text requestId)
{
    LogAds("Interstitial Ad - load fail event error: " + error);
    Riredara::Analytics->LogEvent(AdMediatorNoResponse(provider.GetProviderName(), m_kind.word, requestId, code));
}

void AdSystemInterstitials::HandleShowSucceeded()
{
    LogAds("Interstitial Ad - show success event");
    // The callback stays where it is: the game goes on only when the ad has finished, and the
    // watch runs until then.
    s_isAdShowing = false;
}

void AdSystemInterstitials::HandleShowFailed(Text error)
{
    // Cleared before the callback, so that the watch stops and the game may ask for another ad
    // from within it.
    s_isAdShowing = false;
    LogAds("Interstitial Ad - show fail event, error: " + error);
    CallInterstitialCallback();
    AdEvents::AdFailedShow.Raise();
}

const CoreMediatorImpressionData* AdSystemInterstitials::RefreshImpressionData()
{
    // Old data is kept if the provider has none any more, so late events can still describe the
    // ad. The pointer leads into the member, whose contents change with the next refresh or
    // attempt, and is null if there never was any data.
    if (auto ad = GetImpression())
        m_currentImpressionData = std::move(ad);
    return Pointer(m_currentImpressionData);
}

void AdSystemInterstitials::HandleClicked(Text)
{
    LogAds("Interstitial Ad - clicked event, location: " + m_currentAdLocation);
    SendUlveraAdEvent(AdInteraction::CLICKED);
    Riredara::Analytics->LogEventImmediate(AdClickedEvent(RefreshImpressionData(), m_currentAdLocation));
}

void AdSystemInterstitials::HandleStarted(const CoreAdImpressionData&)
{
    RefreshImpressionData();
    LogAds("Interstitial Ad - started event ");
    TellStart();
    if (!m_clearAdWatch.IsRunning()) // one that begins after the player has given up on it may hang, too
        m_clearAdWatch.Start({this, &AdSystemInterstitials::ClearInterstitialAd});
}

void AdSystemInterstitials::HandleFinished(Text)
{
    LogAds("Interstitial Ad - finished event ");
    s_isAdShowing = false; // whoever leaves the game in the moment in which one opens has never been shown it
    // A copy, since listeners or the callback may start another attempt that overwrites the
    // member.
    const std::string location = m_currentAdLocation;
    const CoreMediatorImpressionData* const ad = RefreshImpressionData();
    SendUlveraAdEvent(AdInteraction::COMPLETED);
    BucketUseStats::IncrementAndSetInterstitialsWatched(1);
    AdEvents::InterstitialAdShown.Raise(location);
    AdEvents::AdShown.Raise(location);
    m_adBreakPopupManager.CloseCurrentPopup();
    Riredara::Analytics->LogEventImmediate(AdCompletedEvent(ad, location));
    LogAds("DoubleInt - Try to show second interstitial: " + Print(m_showConsecutiveAd));
    // The callback moves into the coroutine and is answered after the second ad, not between the
    // two. The watch over the first ad is stopped by hand, as CallInterstitialCallback() isn't
    // reached on this path; the second gets its own in TryShowProviderAd().
    if (std::exchange(m_showConsecutiveAd, false)) {
        m_clearAdWatch.Stop();
        m_consecutiveAd = CoroutineHelper::Run(ShowConsecutiveAd(location, std::exchange(m_adCallback, {})));
    } else {
        CallInterstitialCallback();
    }
}

void AdSystemInterstitials::HandlePaid()
{
    Riredara::Analytics->LogEventImmediate(AdPaidEvent(RefreshImpressionData(), m_currentAdLocation));
}
