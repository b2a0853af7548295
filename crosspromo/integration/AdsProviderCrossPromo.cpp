/*
 * Connects the cross-promotion system to the game's ads as a provider. Init checks the device,
 * subscribes to OnCrossPromoInitialized and creates the campaign manager; when the event comes,
 * OnInitialised creates a format provider for each format that is served and has it load an ad.
 * From then on, calls for a format look up its provider and pass the work on. Before that, or for
 * a format that isn't served, the lookup gives null, and its callers must cope with it.
 */
#include "crosspromo/integration/AdsProviderCrossPromo.h"

#include "ads/AdsLog.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/Riredara.h"
#include "crosspromo/XPromoLog.h"
#include "engine/window/Device.h"
#include "settings/FirebaseCoreSettingsManager.h"

namespace {

std::string NameOf(AdFormat format)
{
    return format == AdFormat::REWARD ? "rewarded video" : "interstitial";
}

} // namespace

AdsProviderCrossPromo::~AdsProviderCrossPromo()
{
    LogXPromo("[AdsProviderCrossPromo] Disposing AdsProvider");
    // Still subscribed if Init ran and the event never came, for otherwise OnInitialised has
    // unsubscribed.
    CrossPromoEvents::OnCrossPromoInitialized -= {this, &AdsProviderCrossPromo::OnInitialised};
    // The format providers were given the manager by reference, so they go before it.
    m_interstitialsProvider.reset();
    m_rewardedVideosProvider.reset();
    LogXPromo("[CrossPromoManager] Disposing Manager");
    m_campaignManager.reset();
    LogXPromo("[AdsProviderCrossPromo] AdsProvider disposed");
}

bool AdsProviderCrossPromo::IsDeviceSupported()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    // Without settings the device counts as supported. The limit itself is enough: with
    // graphicsMemorySize at 2000, 2000 megabytes pass and 1999 don't.
    const bool isSupported = !settings || Device::Get().graphicsMegabytes >= settings->xPromo.graphicsMemorySize;
    LogXPromo(isSupported ? "The device supports the XPromo system."
                          : "[DeviceCompatibilityChecker] Your device does not meet criteria for graphics memory to "
                            "show XPROMO.");
    return isSupported;
}

void AdsProviderCrossPromo::Init()
{
    // A second call changes nothing once the manager is there. After a refusal it isn't, so a
    // later call checks the device again, perhaps against other settings.
    if (m_campaignManager)
        return;
    LogXPromo("[AdsProviderCrossPromo] initialising CrossPromo AdsProvider");
    LogXPromo("[CrossPromoManager] Initialising Manager");
    if (!IsDeviceSupported()) {
        LogXPromo("[CrossPromoManager] Device not supported, Manager initialisation aborted");
        return;
    }
    // Subscribed before the manager is made, so that the event isn't missed even if it is raised
    // while the constructor runs.
    CrossPromoEvents::OnCrossPromoInitialized += {this, &AdsProviderCrossPromo::OnInitialised};
    m_campaignManager = std::make_unique<CampaignManager>();
    LogXPromo("[CrossPromoManager] Manager initialised successfully");
}

void AdsProviderCrossPromo::OnInitialised()
{
    LogXPromo("[AdsProviderCrossPromo] CrossPromo AdsProvider initialised successfully");
    // A second event would replace the providers, and the ads loaded in them would be lost.
    CrossPromoEvents::OnCrossPromoInitialized -= {this, &AdsProviderCrossPromo::OnInitialised};
    m_isInitialised = true;
    const auto serve = [this](auto& provider, const CrossPromoFormatProvider::Kind& kind) {
        // The member is set before LoadAd is called, so a call that comes back here during loading
        // already finds the provider.
        provider = std::make_unique<CrossPromoFormatProvider>(kind, *this, *m_campaignManager);
        provider->LoadAd();
    };
    if (IsProvidingInterstitials())
        serve(m_interstitialsProvider, CrossPromoFormatProvider::Interstitials);
    if (IsProvidingRewardVideo())
        serve(m_rewardedVideosProvider, CrossPromoFormatProvider::RewardedVideos);
}

CrossPromoFormatProvider* AdsProviderCrossPromo::FindProvider(AdFormat format) const
{
    if (format == AdFormat::INTERSTITIAL)
        return m_interstitialsProvider.get();
    return format == AdFormat::REWARD ? m_rewardedVideosProvider.get() : nullptr;
}

bool AdsProviderCrossPromo::IsReady(AdFormat format) const
{
    const CrossPromoFormatProvider* const provider = FindProvider(format);
    return provider && provider->IsAdReady();
}

void AdsProviderCrossPromo::Show(AdFormat format, const std::string& location, const Callback<>& adShowCalled)
{
    const std::string ad = NameOf(format);
    // IsReady is false without a provider too, so the lookup below needs no check of its own. On
    // this way out adShowCalled isn't called; whoever waits for it must ask IsReady first.
    if (!IsReady(format)) {
        Debugger::Error("[AdsProviderCrossPromo] Cannot show " + ad
                        + (m_isInitialised ? " - not ready" : " - not initialised"));
        return;
    }
    LogXPromo("[AdsProviderCrossPromo] Showing " + ad + " ad");
    FindProvider(format)->ShowAd(location);
    // Comes after ShowAd has returned, and only if there was an ad to show.
    adShowCalled();
}

void AdsProviderCrossPromo::ShowInterstitial(const std::string& location, Callback<> adShowCalled)
{
    Show(AdFormat::INTERSTITIAL, location, adShowCalled);
}

void AdsProviderCrossPromo::ShowRewardedVideo(const std::string& location, Callback<> adShowCalled)
{
    Show(AdFormat::REWARD, location, adShowCalled);
}

void AdsProviderCrossPromo::Clear(AdFormat format)
{
    CrossPromoFormatProvider* const provider = FindProvider(format);
    // Quietly, unlike Show: there is nothing to clear before initialisation or for a format that
    // isn't served.
    if (!provider)
        return;
    LogXPromo("[AdsProviderCrossPromo] Clearing " + NameOf(format) + " ad and auto-loading next");
    provider->ClearCurrentAd();
}

std::optional<CoreMediatorImpressionData> AdsProviderCrossPromo::GetCoreImpressionData(AdFormat format) const
{
    CrossPromoFormatProvider* const provider = FindProvider(format);
    // The impression data is dereferenced below, so it must be loaded. Until then the answer is
    // empty rather than an ad with no revenue.
    if (!provider || !provider->PendingImpressionData().IsLoaded())
        return {};
    const CrossPromoImpressionDataWrapper& ad = provider->PendingImpressionData();
    const CrossPromoAdInfo& info = *ad.GetImpressionData();
    return CoreMediatorImpressionData{.adUnitIdentifier = ad.GetAdUniqueID(),
                                      .adRequestUnitIdentifier = ad.GetAdRequestUniqueID(),
                                      .adFormat = format,
                                      .adFormatStandard = info.adUnitType,
                                      .adFormatFromProvider = info.adUnitId,
                                      .revenue = ad.GetRevenue(),
                                      .jsonRepresentation = ad.GetJsonRepresentation(),
                                      .mediatorName = GetProviderName(),
                                      .adNetworkName = "crosspromo",
                                      .adCreativeId = ad.GetCreativeId()};
}

void AdsProviderCrossPromo::SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors)
{
    LogXPromo(std::string("[AdsProviderCrossPromo] Received competitor ")
              + (format == AdFormat::REWARD ? "rewarded" : "interstitial") + " data: " + competitors.competitorName
              + ", Revenue: " + Print(competitors.competitorBestBid));
    // Without a provider the data is dropped after the log line. Otherwise it goes to the pending
    // ad, and SendCustomImpressionData sends it on when it is given that ad.
    if (CrossPromoFormatProvider* const provider = FindProvider(format))
        provider->PendingImpressionData().SetCompetitorImpressionData(competitors);
}

void AdsProviderCrossPromo::SendCustomImpressionData(CrossPromoImpressionDataWrapper& ad, const char* type) const
{
    LogXPromo(std::string("[CrossPromoManager] SendCustomImpressionData type: AdImpressionUnifiedSchema, event: ")
              + type);
    // Guards the dereference of GetImpressionData below. Unlike GetCoreImpressionData, it reports
    // an error, since the event isn't sent at all.
    if (!ad.IsLoaded()) {
        Debugger::Error("[CrossPromoManager] SendCustomImpressionData - impression data is missing");
        return;
    }
    const CrossPromoAdInfo& info = *ad.GetImpressionData();
    // The competitors are read at this moment, so SetCompetitorData must have come before, or the
    // event goes out without its data.
    Riredara::Analytics->AddEvent(AdImpressionUnifiedSchema({.type = type,
                                                             .mediatorName = GetProviderName(),
                                                             .unitId = info.adUnitId,
                                                             .unitFormat = info.adUnitType,
                                                             .location = ad.GetAdLocation(),
                                                             .bid = ad.GetRevenue(),
                                                             .competitors = ad.GetCompetitorImpressionData(),
                                                             .networkName = "crosspromo",
                                                             .uniqueId = ad.GetAdUniqueID(),
                                                             .creativeId = ad.GetCreativeId(),
                                                             .loadTime = 0}));
    LogXPromo(std::string("[CrossPromoManager] Analytics event sent: ") + type);
}
