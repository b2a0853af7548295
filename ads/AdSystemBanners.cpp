/*
 * Keeps one banner alive across the providers of the waterfall. LoadBanner() is where the paths
 * meet: it picks the winner and either asks it for a banner or leaves the next try to the
 * ReloadBanner() coroutine, which waits and calls it again. Provider events come in through the
 * Handle methods, which update the flags that LoadBanner() reads and start the next wait.
 * Full-screen ads share s_isAdShowing with this class and hold loading back while it is set.
 * Nothing is loaded before Initialise() has run.
 */
#include "ads/AdSystemBanners.h"

#include "ads/AdsLog.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/CoroutineHelper.h"
#include "boot/PrefabTypes.h"
#include "boot/Riredara.h"
#include "engine/content/Template.h"

using Events = AdsProviderEvents;

// The one list of events and their handlers. Initialise() subscribes with it and the destructor
// unsubscribes with it, so a pair added here is covered on both sides.
void AdSystemBanners::ForEachEvent(auto&& change)
{
    using Self = AdSystemBanners;
    change(Events::OnBannerAdLoadedEvent, &Self::HandleLoaded);
    change(Events::OnBannerAdLoadFailedEvent, &Self::HandleLoadFailed);
    change(Events::OnBannerAdClickedEvent, &Self::HandleClicked);
    change(Events::OnBannerAdScreenPresentedEvent, &Self::HandleScreenPresented);
    change(Events::OnBannerAdScreenDismissedEvent, &Self::HandleScreenDismissed);
    change(AdEvents::OnFullscreenAdStartedEvent, &Self::HandleFullscreenAdStarted);
    change(AdEvents::OnFullscreenAdFinishedEvent, &Self::HandleFullscreenAdFinished);
}

AdSystemBanners::~AdSystemBanners()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
    m_bannerLoadCoroutine.Stop();
}

// Goes to every provider in the waterfall, not just the current one, so a provider that wins later
// already has the same size, position and colour. The arguments are copied, since each provider
// gets them in turn.
void AdSystemBanners::TellProviders(auto method, auto... args) const
{
    for (AdsProviderBase* const provider : m_providersWaterfall.GetListOfProviders())
        (provider->*method)(args...);
}

void AdSystemBanners::Initialise(const std::vector<AdsProviderBase*>& providers)
{
    InitialiseProviders(providers);
    // The tallest banner of all providers counts, so the height the game leaves free stays the
    // same when the winner changes. With heights of 50 and 90 it is 90. It has to be known before
    // the event below, whose listeners may ask for it.
    for (const AdsProviderBase* const provider : m_providersWaterfall.GetListOfProviders())
        m_maxBannersHeight = std::max(m_maxBannersHeight, provider->GetBannerHeight());
    AdEvents::OnBannersStatusChangedEvent.Raise();
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    // Must come before LoadBanner(), which returns at once while this is false.
    m_initialised = true;
    LoadBanner();
}

void AdSystemBanners::LoadBanner()
{
    LogAds("LoadBanner() adsEnabled: " + Print(m_adsEnabled) + " bannerAdsEnabled: " + Print(m_bannerAdsEnabled)
           + " initialised: " + Print(m_initialised) + " visible: " + Print(m_visible));
    // No wait is started here. Initialise() and SetBannersVisible(true) call LoadBanner() again
    // once the missing condition holds.
    if (!m_initialised || !m_visible)
        return;
    if (!AdsEnabled()) {
        DestroyBanner();
        return;
    }
    LogAds("LoadBanner() bannerLoadingOrShowing: " + Print(m_bannerLoadingOrShowing));
    // Has to come before the test below: a change of winner clears m_bannerLoadingOrShowing, and
    // so the new provider is asked in this same call.
    SelectWaterfallWinner();
    if (!m_bannerLoadingOrShowing && m_currentProviderInUse && !s_isAdShowing) {
        LogAds("LoadBanner() try load banner");
        m_bannerLoadingOrShowing = true;
        // m_bannerLoaded still stands from an earlier banner, so the background can be shown while
        // the next one is on its way.
        if (m_bannerLoaded)
            ShowBannerBackground();
        m_currentProviderInUse->LoadBanner();
    } else {
        StartBannerCoroutine();
    }
}

// Keeps the current provider while the winner has the same name. Otherwise the old banner is
// hidden and the loading flag cleared, so that LoadBanner() asks the new one. Without a winner the
// current provider becomes null, and LoadBanner() falls back to waiting.
void AdSystemBanners::SelectWaterfallWinner()
{
    AdsProviderBase* const winner = m_providersWaterfall.GetCurrentProviderInUse();
    if (winner && AdsProviderBase::DoProvidersNamesMatch(winner, m_currentProviderInUse))
        return;
    if (m_bannerLoadingOrShowing && m_currentProviderInUse)
        m_currentProviderInUse->SetBannersVisible(false);
    m_bannerLoadingOrShowing = false;
    m_currentProviderInUse = winner;
}

void AdSystemBanners::StartBannerCoroutine()
{
    // One wait at a time, and none begins under a full-screen ad; HandleFullscreenAdFinished()
    // starts it again.
    if (!m_bannerLoadCoroutine.IsRunning() && !s_isAdShowing)
        m_bannerLoadCoroutine = CoroutineHelper::Run(ReloadBanner());
}

Routine AdSystemBanners::ReloadBanner()
{
    LogAds("Wait LoadBanner() - reloadTime: " + std::to_string(m_adReloadTime));
    co_await RealSeconds(m_adReloadTime);
    // A full-screen ad sets the flag before its started event stops this coroutine, so the wait
    // may run out in between.
    co_await Until([] { return !s_isAdShowing; });
    // Doubled before LoadBanner(), so a wait that follows from it is already the longer one: 10,
    // 20, 40 seconds, until HandleLoaded() goes back to 10. A coroutine stopped during its wait
    // doesn't get here and leaves the time as it was.
    m_adReloadTime *= 2;
    LoadBanner();
}

void AdSystemBanners::DestroyBanner()
{
    LogAds("DestroyBanner()");
    TellProviders(&AdsProviderBase::DestroyBanner);
    // With both flags down, the next LoadBanner() may ask for a banner again. The background is
    // only switched off and kept for later.
    m_bannerLoadingOrShowing = m_bannerLoaded = false;
    if (m_bannerBackground)
        m_bannerBackground->SetActive(false);
}

void AdSystemBanners::SetAdsEnabled(bool enabled)
{
    m_adsEnabled = enabled;
    if (enabled) {
        // The banner comes back after a wait of m_adReloadTime, not at once.
        StartBannerCoroutine();
    } else {
        LogAds("SetAdsEnabled() destroyBanner");
        DestroyBanner();
    }
    AdEvents::OnBannersStatusChangedEvent.Raise();
}

void AdSystemBanners::EnableBannerAds(bool enabled)
{
    LogAds("EnableBannerAds() enabled: " + Print(m_bannerAdsEnabled) + " set to: " + Print(enabled));
    if (enabled != m_bannerAdsEnabled && !s_isAdShowing) {
        m_bannerAdsEnabled = enabled;
        // Serves both directions: when banners have just been switched off, LoadBanner() finds
        // AdsEnabled() false and destroys what is there.
        LoadBanner();
    }
    AdEvents::OnBannersStatusChangedEvent.Raise();
}

void AdSystemBanners::SetBannersVisible(bool visible)
{
    if (std::exchange(m_visible, visible) == visible)
        return;
    if (m_bannerBackground)
        m_bannerBackground->SetActive(visible);
    TellProviders(&AdsProviderBase::SetBannersVisible, visible);
    AdEvents::OnBannersStatusChangedEvent.Raise();
    // A hidden banner stays loaded; the providers were only told not to show it.
    if (!visible)
        return;
    // Comes before the test of m_bannerLoaded, because LoadBanner() may destroy the banner and
    // clear that flag.
    LoadBanner();
    if (m_bannerLoaded)
        ShowBannerBackground();
}

// Switching it off destroys the object and unloads its prefab. Switching it on only records the
// wish: the background appears with the next call of ShowBannerBackground().
void AdSystemBanners::SetBannersBackgroundVisible(bool visible)
{
    m_showBannerBackground = visible;
    if (visible || !m_bannerBackground)
        return;
    m_bannerBackground->Destroy();
    m_bannerBackground = nullptr;
    PrefabTypes::BannerBackground.Unload();
}

void AdSystemBanners::ShowBannerBackground()
{
    if (!m_showBannerBackground)
        return;
    // Made at first need and then reused. It survives scene loads, as the banner isn't tied to a
    // scene either.
    if (!m_bannerBackground) {
        const Template* const prefab = PrefabTypes::BannerBackground.LoadPrefab();
        if (!prefab) {
            Debugger::Error("Banner background is missing");
            return;
        }
        m_bannerBackground = prefab->Instantiate();
        m_bannerBackground->SurviveSceneLoads();
    }
    m_bannerBackground->SetActive(m_bannerAdsEnabled && m_visible);
    LogAds("Banner Background Active");
}

void AdSystemBanners::SetBannerSize(BannerSize size)
{
    TellProviders(&AdsProviderBase::SetBannerSize, size);
}

void AdSystemBanners::SetBannerPosition(BannerPosition position)
{
    TellProviders(&AdsProviderBase::SetBannerPosition, position);
}

void AdSystemBanners::SetBannerBackgroundColor(const glm::vec4& colour)
{
    TellProviders(&AdsProviderBase::SetBannerBackgroundColor, colour);
}

void AdSystemBanners::HandleLoaded()
{
    LogAds("Banner Ad - loaded event");
    m_bannerLoaded = true;
    m_adReloadTime = FIRST_RELOAD_TIME;
    StartBannerCoroutine();
    // The answer may come after things have changed. If ads were switched off, or another
    // provider's full-screen ad hid the banners, the new one is destroyed; if the game hid banners
    // meanwhile, it is kept but hidden.
    if (!AdsEnabled() || (s_isAdShowing && m_bannerHiddenOnAdPlayed))
        DestroyBanner();
    else if (m_visible)
        ShowBannerBackground();
    else
        TellProviders(&AdsProviderBase::SetBannersVisible, false);
    if (const auto ad = GetImpression())
        Riredara::Analytics->LogEvent(AdLoadedEvent(&*ad));
}

void AdSystemBanners::HandleLoadFailed(Text error, int code, Text requestId)
{
    LogAds("Banner Ad - load failed event " + error);
    StartBannerCoroutine();
    // Lets LoadBanner() ask again once the wait is over; with the flag up it would take the failed
    // banner for one still loading.
    m_bannerLoadingOrShowing = false;
    const AdsProviderBase* const provider =
        m_currentProviderInUse ? m_currentProviderInUse : m_providersWaterfall.GetCurrentProviderInUse();
    Riredara::Analytics->LogEvent(
        AdMediatorNoResponse(provider ? provider->GetProviderName() : "", m_kind.word, requestId, code));
}

void AdSystemBanners::HandleClicked()
{
    LogAds("Banner Ad - clicked event");
    SendUlveraAdEvent(AdInteraction::CLICKED);
    // The pointer leads into a temporary that lives until the end of this statement, so the event
    // has to be made within it.
    Riredara::Analytics->LogEventImmediate(AdClickedEvent(Pointer(GetImpression()), std::nullopt));
}

void AdSystemBanners::HandleScreenPresented()
{
    LogAds("Banner Ad - screen presented event");
    SendUlveraAdEvent(AdInteraction::SHOWN);
    if (const auto ad = GetImpression())
        Riredara::Analytics->LogEventImmediate(AdPaidEvent(&*ad, std::nullopt));
    else
        Debugger::Exception(std::runtime_error(
            std::string("Ad System Banners::ProviderAdScreenPresentedEvent - Impression Data is null.")
            + (m_currentProviderInUse ? "" : " Provider is null")));
}

void AdSystemBanners::HandleScreenDismissed()
{
    LogAds("Banner Ad - screen dismissed event");
    SendUlveraAdEvent(AdInteraction::COMPLETED);
    // The dismissed banner no longer counts, so the reload after the wait asks for a fresh one.
    m_bannerLoadingOrShowing = false;
    StartBannerCoroutine();
}

void AdSystemBanners::HandleFullscreenAdStarted(Text providerName)
{
    m_bannerLoadCoroutine.Stop();
    // Only an ad from another provider makes us hide the banners here. The reload is stopped in
    // either case.
    if (!m_currentProviderInUse || m_currentProviderInUse->GetProviderName() == providerName)
        return;
    m_bannerHiddenOnAdPlayed = true;
    TellProviders(&AdsProviderBase::SetBannersVisible, false);
}

void AdSystemBanners::HandleFullscreenAdFinished(AdType)
{
    if (!m_visible)
        return;
    // The order matters: while ads are disabled the exchange isn't reached, and
    // m_bannerHiddenOnAdPlayed keeps its value.
    if (AdsEnabled() && std::exchange(m_bannerHiddenOnAdPlayed, false))
        m_bannerLoadingOrShowing = false; // the next reload brings it back
    StartBannerCoroutine();
}
