/*
 * Shows an app open ad at some starts of the game. TryShowOpenAd turns a request away unless the
 * system is initialised, the location passes its random draw and the boot count fits the rules.
 * After that the provider's events lead through the ad's life, and the handlers pass them on to
 * analytics and to the caller's callbacks. The flag s_isAdShowing is set while the ad is up and
 * cleared when it closes or fails.
 */
#include "ads/AdSystemOpen.h"

#include "ads/AdsLog.h"
#include "ads/AdsSettings.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/AdsAccess.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "savedata/SdkBuckets.h"

using Events = AdsProviderEvents;

// The single list of events and handlers, used with += and -= alike, so that the two can't drift
// apart.
void AdSystemOpen::ForEachEvent(auto&& change)
{
    change(Events::OnAppOpenClosedEvent, &AdSystemOpen::HandleClosed);
    change(Events::OnAppOpenDisplayEvent, &AdSystemOpen::HandleDisplayed);
    change(Events::OnAppOpenFailedEvent, &AdSystemOpen::HandleFailed);
    change(Events::OnAppOpenClickedEvent, &AdSystemOpen::HandleClicked);
    change(Events::OnAppOpenLoadEvent, &AdSystemOpen::HandleLoaded);
    change(Events::OnAppOpenRequestedEvent, &AdSystemOpen::HandleRequested);
}

AdSystemOpen::~AdSystemOpen()
{
    // The static events live longer than this object and must not keep a pointer to it.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

void AdSystemOpen::Initialise(const std::vector<AdsProviderBase*>& providers)
{
    const auto settings = CurrentAdsSettings();
    // Without settings the system stays uninitialised, and TryShowOpenAd turns every request away.
    // Otherwise the rules are copied, so the checks below need no settings of their own.
    if (!settings)
        return;
    m_adsAppOpen = settings->appOpenAds;
    InitialiseProviders(providers);
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    m_initialised = true;
}

std::string AdSystemOpen::GetProviderName() const
{
    return m_currentProviderInUse ? m_currentProviderInUse->GetProviderName() : std::string();
}

bool AdSystemOpen::CanShowAdAtLocation(const std::string& name) const
{
    const auto location = std::ranges::find(m_adsAppOpen.locations, name, &QXGameSettings::OpenAdLocation::location);
    // An unknown location counts as forbidden. A known one draws a number from 0 to 1: with a
    // probability of 0.25 about one request in four passes, with 1 each does. Every call draws
    // again, so two calls in a row may give different answers.
    if (location == m_adsAppOpen.locations.end())
        LogAds("[AppOpen Ad] : location not found '" + name + "'");
    else if (location->canShow && Random::Between(0.0f, 1.0f) <= location->probability)
        return true;
    LogAds("[AppOpen Ad] : Cannot show ad at location '" + name + "'");
    return false;
}

bool AdSystemOpen::IsAllowedToShow() const
{
    Debugger::Assert(!s_isAdShowing, "[AppOpen Ad] : Other ad are running so not able to show the AppOpen this time..");
    const int boots = BucketUseStats::BootCount();
    const QXGameSettings::AdsAppOpen& rules = m_adsAppOpen;
    // Two ways lead to an ad: the very first boot, or every so many boots from a threshold on.
    // With showAfterXBoots 5 and showEveryXBoots 3, boots 6, 9 and 12 pass, but 5 doesn't, as 5 %
    // 3 is 2. A showEveryXBoots of 0 turns the second way off, and testing it first keeps the
    // remainder from dividing by zero.
    const bool isAllowed = (rules.showOnFirstBoot && boots == 1)
        || (rules.showEveryXBoots > 0 && boots >= rules.showAfterXBoots && boots % rules.showEveryXBoots == 0);
    LogAds("[AppOpen Ad] IsAllowedToShow() - s_isAdShowing: " + Print(s_isAdShowing)
           + ", currentBoot: " + std::to_string(boots) + ", showAfterXBoot: " + std::to_string(rules.showAfterXBoots)
           + ", allowedOnThisBoot : " + Print(isAllowed));
    return isAllowed && !s_isAdShowing;
}

void AdSystemOpen::TryShowOpenAd(const std::string& location, Callbacks callbacks)
{
    LogAds("[AppOpen Ad] : Trying to show open AD");
    if (!m_initialised || !CanShowAdAtLocation(location))
        return;
    if (!IsAllowedToShow()) {
        LogAds("[AppOpen Ad] : Boot count hasn't reached showAfterXBoot yet, or the showEveryXBoot condition isn't "
               "met. Please try again later.");
        return;
    }
    // Location and callbacks are set before the provider is asked, so a handler that runs during
    // that call already finds them.
    m_currentAdLocation = location;
    m_callbacks = std::move(callbacks);
    const bool isShown = m_currentProviderInUse && m_currentProviderInUse->TryShowOpenAd(location);
    s_isAdShowing = isShown;
    SendUlveraAdEvent(AdInteraction::TRIGGERED, 0, !isShown);
    const auto ad = GetImpression();
    // Only an ad that shows is reported as paid, while the placement event below goes out either
    // way and carries isShown.
    if (isShown)
        Riredara::Analytics->LogEventImmediate(AdPaidEvent(Pointer(ad), location));
    Riredara::Analytics->LogEventImmediate(
        AdPlacementReachedEvent(Pointer(ad), location, isShown, "unknown", m_kind.word));
}

void AdSystemOpen::HandleDisplayed()
{
    LogAds("[AppOpen Ad] : Displayed");
    // The old state has to be read before the banners go off. Read afterwards, it would be false,
    // and HandleClosed would never bring them back.
    m_bannerCheck = Riredara::Ads->GetBannerAdsEnabled();
    Riredara::Ads->SetBannerAdsEnabled(false);
    SendUlveraAdEvent(AdInteraction::SHOWN);
    m_callbacks.onDisplay();
}

void AdSystemOpen::HandleClosed()
{
    LogAds("[AppOpen Ad] : Closed ad");
    SendUlveraAdEvent(AdInteraction::COMPLETED);
    Riredara::Analytics->LogEventImmediate(AdCompletedEvent(Pointer(GetImpression()), m_currentAdLocation));
    // Cleared before the callback, so that the game may ask for another ad from inside it.
    s_isAdShowing = false;
    m_callbacks.onClosed();
    // The exchange also resets the note, so a second close event doesn't switch on banners that
    // were turned off meanwhile.
    if (std::exchange(m_bannerCheck, false))
        Riredara::Ads->SetBannerAdsEnabled(true);
}

void AdSystemOpen::HandleFailed(const std::string& error, int code)
{
    LogAds("[AppOpen Ad] : Failed to show ad with reason - " + error);
    Riredara::Analytics->LogEventImmediate(
        AdMediatorNoResponse(GetProviderName(), m_kind.word, m_currentRequestId, code));
    s_isAdShowing = false;
    // A failed ad ends through the same callback as a closed one, so the caller goes on but can't
    // tell the two apart.
    m_callbacks.onClosed();
}

void AdSystemOpen::HandleClicked()
{
    LogAds("[AppOpen Ad] : Ad Clicked");
    SendUlveraAdEvent(AdInteraction::CLICKED);
    Riredara::Analytics->LogEventImmediate(AdClickedEvent(Pointer(GetImpression()), m_currentAdLocation));
    m_callbacks.onAdClick();
}

void AdSystemOpen::HandleLoaded()
{
    LogAds("[AppOpen Ad] : Ad Loaded");
    SendUlveraAdEvent(AdInteraction::DOWNLOADED);
    Riredara::Analytics->LogEventImmediate(AdLoadedEvent(Pointer(GetImpression())));
    m_callbacks = {};
}

void AdSystemOpen::HandleRequested()
{
    LogAds("[AppOpen Ad] : Ad Requested");
    SendUlveraAdEvent(AdInteraction::REQUESTED);
    Riredara::Analytics->LogEventImmediate(AdRequestSentEvent(GetProviderName(), m_kind.word, m_currentRequestId));
}
