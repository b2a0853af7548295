/*
 * Holds what the ad systems of all formats share: setting up the providers, naming the current
 * one, and reporting to analytics. The Kind constants carry the differences between formats as
 * data, so the methods here read m_kind and seldom ask which format they serve. A load request or
 * a show attempt first fills the current ids, location and provider, and SendUlveraAdEvent() then
 * builds its event from them. Those fields must therefore be set before an event is sent.
 */
#include "ads/AdSystemBase.h"

#include "ads/AdsSettings.h"
#include "ads/vocabulary/AdEvents.h"
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/CoreServices.h"
#include "boot/Digests.h"
#include "boot/Riredara.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"
#include "savedata/SaveDataManager.h"
#include "toolkit/popups/NetworkSettingsManager.h"

using Providers = QXGameSettings::AdsPlacementProviderWaterfall;

// The member pointer picks this format's list out of the waterfall settings, and the function
// builds its analytics schema. An empty location is passed on as no location at all.
const AdSystemBase::Kind AdSystemBase::Interstitials{
    AdFormat::INTERSTITIAL, "Interstitials", "interstitial", &Providers::interstitial,
    [](const std::string& mediator, const std::string& location) {
        return AdInterstitialSchema(mediator, location.empty() ? std::nullopt : std::optional(location));
    }};
const AdSystemBase::Kind AdSystemBase::RewardVideos{
    AdFormat::REWARD, "Reward Videos", "reward", &Providers::reward,
    [](const std::string& mediator, const std::string& location) {
        return AdRewardSchema(mediator, location.empty() ? std::nullopt : std::optional(location));
    }};
// Banners have no place in the game to report, so the location is dropped.
const AdSystemBase::Kind AdSystemBase::Banners{
    AdFormat::BANNER, "Banners", "banner", &Providers::banner,
    [](const std::string& mediator, const std::string&) { return AdBannerSchema(mediator); }};
const AdSystemBase::Kind AdSystemBase::Native{
    AdFormat::NATIVE, "Native", "native", &Providers::native,
    [](const std::string& mediator, const std::string&) { return AdNativeSchema(mediator); }};
// The other way round here: the mediator is dropped and the location goes in as it is, even when
// empty.
const AdSystemBase::Kind AdSystemBase::AppOpen{
    AdFormat::APPOPEN, "AppOpen", "open", &Providers::appOpen,
    [](const std::string&, const std::string& location) { return AdOpenSchema(location); }};

std::vector<std::string> AdSystemBase::GetProvidersWaterfall() const
{
    const auto settings = CurrentAdsSettings();
    Debugger::Assert(settings != nullptr, "No ad provider waterfall settings were found");
    // The member pointer is applied to the waterfall settings, since -> binds tighter than .*.
    // Without settings the list is empty.
    return settings ? settings->placementProviderWaterfall.*m_kind.providers : std::vector<std::string>();
}

void AdSystemBase::InitialiseProviders(const std::vector<AdsProviderBase*>& providers)
{
    for (AdsProviderBase* const provider : providers)
        m_providersWaterfall.AddProviderToTheWaterfall(*provider);
    // Goes by the waterfall's own list, not by the argument, so only providers that the waterfall
    // holds are told to deal with this format.
    for (AdsProviderBase* const provider : m_providersWaterfall.GetListOfProviders())
        provider->Deal(m_kind.format);
    m_currentProviderInUse = m_providersWaterfall.GetCurrentProviderInUse();
}

// Falls back on the provider of the last load when none is in use, so that events about loading
// can still name somebody. Empty if there is neither.
std::string AdSystemBase::GetMediatorName() const
{
    const AdsProviderBase* const provider = m_currentProviderInUse ? m_currentProviderInUse : m_providerInUseForAdLoad;
    return provider ? provider->GetProviderName() : std::string();
}

// Unlike GetAdUnitIdentifier(), this doesn't fall back on the provider of the last load: without a
// provider in use there is no impression.
std::optional<CoreMediatorImpressionData> AdSystemBase::GetImpression() const
{
    return m_currentProviderInUse ? m_currentProviderInUse->GetCoreImpressionData(m_kind.format) : std::nullopt;
}

void AdSystemBase::TakeLoadRequest(const AdsProviderBase& provider, const std::string& format,
                                   const std::string& requestId)
{
    // Our own id for the request, which SendUlveraAdEvent() reports; the requestId of the provider
    // goes only into the event below. All three fields are set first because sending reads them.
    // The provider is kept by address and has to outlive its use here.
    m_currentRequestId = GenerateUniqueAdId();
    m_requestStartTime = Time::SteadyMilliseconds();
    m_providerInUseForAdLoad = &provider;
    SendUlveraAdEvent(AdInteraction::REQUESTED);
    Riredara::Analytics->LogEvent(AdRequestSentEvent(provider.GetProviderName(), format, requestId));
}

std::string AdSystemBase::GenerateUniqueAdId()
{
    // The GUID keeps ids apart that are made in the same millisecond.
    return Encryption::CalculateMD5Hash(std::to_string(Time::EpochMilliseconds()) + NewGuid());
}

void AdSystemBase::SendUlveraAdEvent(AdInteraction interaction, int waterfallChosen, bool isNoFill) const
{
    using enum AdInteraction;
    const auto settings = CurrentAdsSettings();
    // Relies on the order of AdInteraction. REQUESTED, DOWNLOADED and TRIGGERED are sent only if
    // the settings ask for them; SHOWN and what follows always goes out.
    if (interaction <= TRIGGERED && !(settings && settings->enableSegmentedAdsAnalytics))
        return;

    // TRIGGERED belongs here as well: it needs the setting above, yet it reports a location and an
    // opportunity, not a request.
    const bool isAboutPlace = interaction >= TRIGGERED;
    AdSchema schema = m_kind.schema(GetMediatorName(), isAboutPlace ? m_currentAdLocation : std::string());
    // Indexed by the value of AdInteraction, so both must keep the same order: SHOWN is 3 and
    // picks SetInteractionShown. A new interaction needs its setter at the same position.
    constexpr void (AdSchema::*Setters[])() = {
        &AdSchema::SetInteractionRequested, &AdSchema::SetInteractionDownloaded, &AdSchema::SetInteractionTriggered,
        &AdSchema::SetInteractionShown,     &AdSchema::SetInteractionClicked,    &AdSchema::SetInteractionRewarded,
        &AdSchema::SetInteractionSkipped,   &AdSchema::SetInteractionCompleted,  &AdSchema::SetInteractionFailed};
    (schema.*Setters[static_cast<int>(interaction)])();

    // Loading is tied to the request, showing to the opportunity. SKIPPED and FAILED carry neither
    // id.
    if (!isAboutPlace)
        schema.SetRequestId(m_currentRequestId);
    else if (interaction != SKIPPED && interaction != FAILED)
        schema.SetAdOpportunityId(m_currentAdOpportunityId);
    // Zero means that no request has been taken yet, and then there is no time to report.
    // Otherwise it is in milliseconds.
    if (interaction == DOWNLOADED && m_requestStartTime > 0)
        schema.SetLoadTime(Time::SteadyMilliseconds() - m_requestStartTime);
    const AdFormat format = m_kind.format;
    if (format == AdFormat::INTERSTITIAL || format == AdFormat::REWARD)
        schema.SetAdFormat(m_kind.word);
    // An event without an ad gives the reasons instead of an ad id. Otherwise the id is left out
    // for REQUESTED, when there is no ad yet, and for banners and native ads.
    if (isNoFill) {
        schema.SetNoFill(true);
        schema.SetRejectionCauses(m_rejectionCauseSystem, m_rejectionCauseMediator);
    } else if (interaction != REQUESTED && format != AdFormat::BANNER && format != AdFormat::NATIVE) {
        schema.SetAdUniqueID(GetAdUnitIdentifier());
    }
    schema.SetStackCount(waterfallChosen);
    Riredara::Analytics->AddEvent(schema);
}

std::string AdSystemBase::GetAdUnitIdentifier() const
{
    const AdsProviderBase* const provider = m_currentProviderInUse ? m_currentProviderInUse : m_providerInUseForAdLoad;
    const auto ad = provider ? provider->GetCoreImpressionData(m_kind.format) : std::nullopt;
    return ad ? ad->adUnitIdentifier : std::string();
}

void AdSystemBase::TellStart()
{
    SaveDataManager::Current().Save(true);
    AdEvents::AdStartedShow.Raise();
}

// Sets nothing, but reports the two causes, so the caller must have filled them and the location
// before. The first event goes out only if the settings ask for TRIGGERED; the other two are sent
// regardless.
void AdSystemBase::SetRejectionCause() const
{
    SendUlveraAdEvent(AdInteraction::TRIGGERED, 0, true);
    AdEvents::AdDisplayFailedRejectionCauseEvent.Raise(m_kind.word, m_rejectionCauseSystem);
    Riredara::Analytics->AddEvent(
        AdNoFillSchema(m_kind.word, m_rejectionCauseSystem, m_rejectionCauseMediator, m_currentAdLocation));
}

std::string AdSystemBase::TryGetConnectivityOrMediatorNoShowReason() const
{
    // Airplane mode is asked first, so it is the reason given even if the provider isn't
    // initialised either.
    if (Riredara::Core->network->IsInAirplaneMode())
        return "NO_CONNECTION";
    return m_currentProviderInUse && m_currentProviderInUse->IsInitialized() ? "" : "MEDIATOR_NOT_INITIALIZED";
}
