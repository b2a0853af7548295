#include "crosspromo/integration/AdsProviderCrossPromo.h"

#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/Riredara.h"
#include "crosspromo/XPromoLog.h"
#include "engine/window/Device.h"
#include "settings/FirebaseCoreSettingsManager.h"

AdsProviderCrossPromo::~AdsProviderCrossPromo()
{
    CrossPromoEvents::OnCrossPromoInitialized -= {this, &AdsProviderCrossPromo::OnInitialised};
}

bool AdsProviderCrossPromo::IsDeviceSupported()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    return !settings || Device::Get().graphicsMegabytes >= settings->xPromo.graphicsMemorySize;
}

void AdsProviderCrossPromo::Init()
{
    if (m_campaignManager)
        return;
    if (!IsDeviceSupported()) {
        LogXPromo(
            "[DeviceCompatibilityChecker] Your device does not meet criteria for graphics memory to show XPROMO.");
        return;
    }
    CrossPromoEvents::OnCrossPromoInitialized += {this, &AdsProviderCrossPromo::OnInitialised};
    m_campaignManager = std::make_unique<CampaignManager>();
}

void AdsProviderCrossPromo::OnInitialised()
{
    LogXPromo("[AdsProviderCrossPromo] CrossPromo AdsProvider initialised successfully");
    CrossPromoEvents::OnCrossPromoInitialized -= {this, &AdsProviderCrossPromo::OnInitialised};
    m_isInitialised = true;
    const auto serve = [this](auto& provider, const CrossPromoFormatProvider::Kind& kind) {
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
    if (!IsReady(format)) {
        Debugger::Error(std::string("[AdsProviderCrossPromo] Cannot show ") + CrossPromoAd::GetName(format)
                        + " - not ready");
        return;
    }
    FindProvider(format)->ShowAd(location);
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
    if (CrossPromoFormatProvider* const provider = FindProvider(format))
        provider->ClearCurrentAd();
}

std::optional<CoreMediatorImpressionData> AdsProviderCrossPromo::GetCoreImpressionData(AdFormat format) const
{
    CrossPromoFormatProvider* const provider = FindProvider(format);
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
    if (CrossPromoFormatProvider* const provider = FindProvider(format))
        provider->PendingImpressionData().SetCompetitorImpressionData(competitors);
}

void AdsProviderCrossPromo::SendCustomImpressionData(CrossPromoImpressionDataWrapper& ad, const char* type) const
{
    if (!ad.IsLoaded())
        return;
    const CrossPromoAdInfo& info = *ad.GetImpressionData();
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
}
