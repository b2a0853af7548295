/*
 * Loads and shows native ads through the provider that the waterfall gives. ShowNativeAd keeps the
 * caller's callback and hands the view to the provider, whose static events then drive the
 * handlers: a finished ad or a failed load answers the callback. Loading goes its own way beside
 * this: a failed load, a destroyed ad or a missing provider leads to a new try after three
 * seconds. Initialise has to come first, or ShowNativeAd does nothing.
 */
#include "ads/AdSystemNative.h"

#include "ads/AdsLog.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoroutineHelper.h"
#include "boot/Riredara.h"
#include "engine/scene/Guard.h"

using Events = AdsProviderEvents;

// Initialise and the destructor both go through this one list, so an event added here is also
// taken off again.
void AdSystemNative::ForEachEvent(auto&& change)
{
    change(Events::OnNativeAdLoadFailedEvent, &AdSystemNative::HandleLoadFailed);
    change(Events::OnNativeAdShowSucceededEvent, &AdSystemNative::HandleShowSucceeded);
    change(Events::OnNativeAdClickedEvent, &AdSystemNative::HandleClicked);
    change(Events::OnNativeAdStartedEvent, &AdSystemNative::HandleStarted);
    change(Events::OnNativeAdFinishedEvent, &AdSystemNative::HandleFinished);
}

AdSystemNative::~AdSystemNative()
{
    // The events are static and outlive this object: a handler left on them would run on freed
    // memory. The waiting reload uses this object too, so it has to stop as well.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    m_reload.Stop();
}

void AdSystemNative::Initialise(const std::vector<AdsProviderBase*>& providers)
{
    InitialiseProviders(providers);
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    m_initialised = true;
}

void AdSystemNative::SetAdsEnabled(bool enabled)
{
    m_adsEnabled = enabled;
    if (enabled)
        return;
    LogAds("SetAdsEnabled() destroy native ad");
    DestroyNativeAd();
}

void AdSystemNative::EnableNativeAds(bool enabled)
{
    LogAds("Enable Native() enabled: " + Print(m_nativeAdsEnabled) + " set to: " + Print(enabled));
    // The exchange stores the new value and gives back the old one, so a call that changes nothing
    // doesn't load again.
    if (std::exchange(m_nativeAdsEnabled, enabled) != enabled)
        LoadNative();
}

void AdSystemNative::LoadNative()
{
    // Without this, a reload still waiting would load a second time soon after. Before Initialise
    // a missing provider is not retried.
    m_reload.Stop();
    m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
    if (m_currentProviderInUse)
        m_currentProviderInUse->LoadNativeAd();
    else if (m_initialised)
        RestartReloadDelay();
}

void AdSystemNative::RestartReloadDelay()
{
    // One wait at most: a new one replaces the old. After a failed load at 0 s and a destroyed ad
    // at 2 s, the next load comes at 5 s, not at 3 s.
    m_reload.Stop();
    m_reload = CoroutineHelper::Run(ReloadNative());
}

Routine AdSystemNative::ReloadNative()
{
    co_await RealSeconds(3);
    LogAds("Native:: Loading new ad ");
    LoadNative();
}

void AdSystemNative::DestroyNativeAd()
{
    LogAds("Destroy Native ad()");
    if (m_currentProviderInUse)
        m_currentProviderInUse->DestroyNative();
    RestartReloadDelay();
}

void AdSystemNative::ShowNativeAd(const std::string& location, SceneObject& view, Callback<> onFinish)
{
    if (!m_initialised)
        return;
    LogAds("try show native() location: " + location);
    Debugger::Assert(!m_adCallback, "try show native() another native is playing. This should not happen.");
    m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
    // Stored before the check below because CallCallback answers from the member. With ads
    // disabled the caller goes on at once, and no provider is asked.
    m_adCallback = std::move(onFinish);
    if (!m_adsEnabled) {
        CallCallback();
        return;
    }
    m_currentAdLocation = location;
    if (m_currentProviderInUse) {
        m_currentProviderInUse->ShowNativeAd(location, view, {});
        return;
    }
    LogAds("No fill for native ads");
    Riredara::Analytics->AddEvent(AdNoFillSchema(m_kind.word, "", "NO_FILL", location));
}

void AdSystemNative::CallCallback()
{
    // The member is emptied before the call, so the callback may ask for another ad and store a
    // new callback without losing it.
    Guard("the answer to a native ad", [&] { std::exchange(m_adCallback, {})(); });
}

void AdSystemNative::HandleLoadFailed(Text error)
{
    LogAds("Native Ad - load fail event error: " + error);
    CallCallback();
    LogAds("Native Ad - show fail event  isXPromoAd: False error: " + error);
    AdEvents::AdFailedShow.Raise();
    RestartReloadDelay();
}

void AdSystemNative::HandleShowSucceeded() const
{
    LogAds("Native Ad - show success event");
}

void AdSystemNative::HandleClicked() const
{
    LogAds("Native Ad - clicked event  isXPromoAd: False location: " + m_currentAdLocation);
    SendUlveraAdEvent(AdInteraction::CLICKED);
}

void AdSystemNative::HandleStarted() const
{
    LogAds("Native Ad - started event isXPromoAd: False");
}

void AdSystemNative::HandleFinished(Text)
{
    SendUlveraAdEvent(AdInteraction::COMPLETED);
    CallCallback();
    AdEvents::AdShown.Raise(m_currentAdLocation);
}
