/*
 * Ties the ad systems to the providers they draw on and passes the game's requests to the right
 * system. Once loading completes, each system names its waterfall, the matching providers are set
 * up, and the system is initialised with them. From then on a routine updates the providers in use
 * every frame, and consent and pause changes are handed to them as well. A provider is in use once
 * it stands in m_providersToUse, the list that nearly all of this works from.
 */
#include "ads/AdsManager.h"

#include "ads/AdsLog.h"
#include "analytics/consent/GDPREvents.h"
#include "analytics/consent/GDPRManager.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreEvents.h"
#include "boot/CoroutineHelper.h"
#include "boot/Riredara.h"
#include "engine/fields/Json.h"
#include "engine/scene/Time.h"
#include "toolkit/loading/LoadingManager.h"

#include <boost/algorithm/string/join.hpp>
#include <boost/json.hpp>

// Without a GDPR manager tracking counts as not allowed, until SetConsent says otherwise.
AdsManager::AdsManager(AdsProviderChecker::Providers projectProviders)
    : m_providerChecker(std::move(projectProviders))
    , m_canTrack(Riredara::GDPR && Riredara::GDPR->CanTrack())
    , m_updates(CoroutineHelper::Run(UpdateProviders()))
{
    LogAds("CreateAdSystems()");
    LoadingManager::OnLoadingCompleted += {this, &AdsManager::InitialiseAdSystems};
    GDPREvents::GDPRCanTrackEvent += {this, &AdsManager::SetConsent};
}

AdsManager::~AdsManager()
{
    // Updates stop before the providers are disabled, so none is updated afterwards. The events
    // are static and must let go of this object too.
    m_updates.Stop();
    for (AdsProviderBase* const provider : m_providersToUse)
        provider->OnDisable();
    LoadingManager::OnLoadingCompleted -= {this, &AdsManager::InitialiseAdSystems};
    GDPREvents::GDPRCanTrackEvent -= {this, &AdsManager::SetConsent};
    CoreEvents::OnSessionChanged -= {this, &AdsManager::SendActiveMediatorsAnalyticsEvent};
}

Routine AdsManager::UpdateProviders()
{
    // Waiting a frame lets the constructor finish before SetAdsEnabled goes through the systems.
    // The loop below has nothing to do until InitialiseAdSystems has filled the list.
    co_await NextFrame();
    SetAdsEnabled(true);
    while (true) {
        co_await NextFrame();
        for (AdsProviderBase* const provider : m_providersToUse)
            provider->Update(Time::UnscaledDelta());
    }
}

void AdsManager::SetAdsEnabled(bool enabled)
{
    LogAds("SetAdsEnabled() enabled: " + Print(enabled));
    for (AdSystemBase* const system : m_adSystems)
        system->SetAdsEnabled(enabled);
}

void AdsManager::InitialiseAdSystems()
{
    LogAds("InitialiseAdSystems()");
    // Taken off at once, so that a later loading doesn't initialise the systems again and
    // subscribe their handlers twice.
    LoadingManager::OnLoadingCompleted -= {this, &AdsManager::InitialiseAdSystems};
    for (AdSystemBase* const system : m_adSystems)
        system->Initialise(GetAdSystemProviders(*system));
    // Has to follow the loop above, which fills the list of providers that this reports.
    SendActiveMediatorsAnalyticsEvent();
    CoreEvents::OnSessionChanged += {this, &AdsManager::SendActiveMediatorsAnalyticsEvent};
}

std::vector<AdsProviderBase*> AdsManager::GetAdSystemProviders(const AdSystemBase& system)
{
    const std::vector<std::string> names = system.GetProvidersWaterfall();
    if (names.empty())
        return {};
    LogAds(std::string(system.SystemName())
           + " System checking ad placement providers to use from waterfall: " + boost::join(names, ","));
    const std::vector<AdsProviderBase*> providers = m_providerChecker.GetAvailableProviders(names);
    for (AdsProviderBase* const provider : providers) {
        // Sets the provider up before the system receives it, so Initialise gets providers that
        // are ready to be asked.
        AddProviderToUse(*provider);
        LogAds(std::string(system.SystemName()) + " System set provider as: " + provider->GetProviderName());
    }
    return providers;
}

void AdsManager::AddProviderToUse(AdsProviderBase& provider)
{
    // One provider may stand in several waterfalls. If interstitials and rewarded videos both name
    // it, the first sets it up and the second finds it in the list.
    if (std::ranges::find(m_providersToUse, &provider) != m_providersToUse.end())
        return;
    m_providersToUse.push_back(&provider);
    provider.Init();
    provider.OnEnable();
    SetConsentOf(provider);
}

void AdsManager::SendActiveMediatorsAnalyticsEvent() const
{
    boost::json::object active;
    // A provider is in the list once or not at all, so the count is 1 or 0. With three project
    // providers and one in use, the event holds one 1 and two 0s.
    for (const auto& provider : m_providerChecker.GetAllProjectProviders())
        active[provider->GetProviderName()] = static_cast<int>(std::ranges::count(m_providersToUse, provider.get()));
    Riredara::Analytics->AddEvent(ActiveMediatorsSchema(WriteJson(active)));
}

void AdsManager::SetConsent(bool canTrack)
{
    LogAds("SetConsent() canTrack: " + Print(canTrack));
    // Kept as well as passed on, because providers added later get their consent from this member.
    m_canTrack = canTrack;
    for (AdsProviderBase* const provider : m_providersToUse)
        SetConsentOf(*provider);
}

void AdsManager::SetConsentOf(AdsProviderBase& provider) const
{
    // An exception from one provider is only logged, so the others still get their consent.
    try {
        provider.SetConsent(m_canTrack);
    } catch (const std::exception& error) {
        Debugger::Error("Failed to set consent for provider " + provider.GetProviderName() + ": " + error.what());
    }
}

bool AdsManager::CanShowInterstitialAd(const std::string& location)
{
    // Asks with the cool-down counted in. A no here therefore doesn't rule out an ad from
    // ShowInterstitialAd with skipCoolDown set.
    return m_intsSystem.CanShowInterstitial(location, false);
}

void AdsManager::ShowInterstitialAd(const std::string& location, Callback<> finished, bool skipCoolDown)
{
    m_intsSystem.TryToShowInterstitial(location, std::move(finished), skipCoolDown);
}

void AdsManager::ShowRewardAd(const std::string& location, Callback<VideoResult> finished)
{
    m_rvsSystem.ShowRewardAd(location, std::move(finished));
}

void AdsManager::ShowAppOpenAd(const std::string& location, Callback<> finished)
{
    // Only onClosed is filled in. If the request is turned away, finished is never called, so a
    // caller must not wait for it.
    m_openSystem.TryShowOpenAd(location, {.onClosed = std::move(finished)});
}

void AdsManager::ShowNativeAd(const std::string& location, SceneObject& view, Callback<> finished)
{
    m_nativeSystem.ShowNativeAd(location, view, std::move(finished));
}

std::string AdsManager::GetWaterfallStatus() const
{
    boost::json::object status;
    for (const AdsProviderBase* const provider : m_providersToUse)
        status[provider->GetProviderName()] = provider->GetWaterfallStatusData();
    // With no provider in use the result is an empty string, not an empty JSON object.
    return status.empty() ? std::string() : WriteJson(status);
}

void AdsManager::DoOnApplicationPause(bool isPaused)
{
    for (AdsProviderBase* const provider : m_providersToUse)
        provider->OnApplicationPause(isPaused);
}
