#include "ads/mediation/AdsProviderMAX.h"

#include "ads/AdsLog.h"
#include "ads/providers/AdsProviderWaterfall.h"
#include "analytics/consent/GDPRManager.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "boot/AttributionAccess.h"
#include "boot/CoreRequestsHandler.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/fields/Json.h"
#include "engine/window/Display.h"

#include <boost/json.hpp>

#include <cmath>

namespace {

// The format as all providers call it.
std::string GetAdFormatStandard(const std::string& adFormat)
{
    if (adFormat == "INTER")
        return "interstitial";
    if (adFormat == "REWARDED")
        return "reward";
    return adFormat == "BANNER" || adFormat == "LEADER" ? "banner" : "";
}

std::string ReturnAllCompetitorsAuctionResultJson(MAXImpressionDataWrapper& ad)
{
    const std::string& json = ad.GetCompetitorImpressionData().allCompetitorsAuctionResultJson;
    const std::string result = json.empty() ? "{\"MAX\":" + ad.GetJsonRepresentation() + "}" : json;
    if (static_cast<std::int64_t>(result.size()) <= AdsProviderWaterfall::GetMediatorJsonMaxCount())
        return result;
    return R"({"Error": "Json Size Too Big, Size: )" + std::to_string(result.size()) + " For MAX \"}";
}

} // namespace

AdsProviderMAX::AdsProviderMAX(std::unique_ptr<MediationService> service, std::unique_ptr<HeaderBidding> bidding)
    : m_service(std::move(service))
    , m_bidding(std::move(bidding))
{
}

QXGameSettings::AdsAPSPlatform AdsProviderMAX::GetBiddingSettings()
{
    const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings();
    return settings ? settings->adsMediatorMAX.aps.android : QXGameSettings::AdsAPSPlatform();
}

void AdsProviderMAX::Init()
{
    if (std::exchange(m_isInitialised, true))
        return;
    LogAds("AdsProviderMax Init");
    const std::string id = Riredara::Attribution ? Riredara::Attribution->GetDeviceID() : "";
    if (!id.empty()) {
        LogAds("AdsProviderMAX - setting user Id: " + id);
        m_service->SetUserId(id);
    }
    if (const std::string appKey = GetBiddingSettings().appKey; !appKey.empty())
        m_bidding->Initialise(appKey);
    m_service->Start(QXConfig::Max().m_sdkKey, {this, &AdsProviderMAX::OnSDKInitialised});
}

void AdsProviderMAX::OnSDKInitialised()
{
    if (std::exchange(m_initCompleted, true))
        return;
    std::string networks;
    for (const MediationService::Network& network : m_service->GetMediatedNetworks())
        networks += "\n" + network.name + ": Adapter " + network.adapterVersion + ", SDK: " + network.sdkVersion;
    LogAds("MAX mediator was initialised, version: " + m_service->GetVersion() + ", Available networks: " + networks);
    if (IsProvidingInterstitials())
        m_interstitialsProvider = std::make_unique<MAXInterstitialsProvider>(*this);
    if (IsProvidingRewardVideo())
        m_rewardVideosProvider = std::make_unique<MAXRewardVideosProvider>(*this);
    if (IsProvidingBanner() && m_service->HasBanners())
        m_bannersProvider = std::make_unique<MAXBannersProvider>(*this);
}

// The service wants the player's own answer, and not what follows from it.
void AdsProviderMAX::SetConsent(bool)
{
    const bool isAnswered = Riredara::GDPR && Riredara::GDPR->HasAnsweredGDPR();
    const bool isGiven = isAnswered && Riredara::GDPR->HasGivenConsent();
    LogAds("MAX - Set Consent, answered: " + Print(isAnswered) + ", consented: " + Print(isGiven));
    if (isAnswered)
        m_service->SetHasUserConsent(isGiven);
}

void AdsProviderMAX::OnApplicationPause(bool isPaused)
{
    for (const AdFormat format : {AdFormat::INTERSTITIAL, AdFormat::REWARD})
        if (MAXFullScreenProvider* const provider = FindProvider(format))
            provider->OnApplicationPause(isPaused);
}

MAXFullScreenProvider* AdsProviderMAX::FindProvider(AdFormat format) const
{
    if (format == AdFormat::INTERSTITIAL)
        return m_interstitialsProvider.get();
    return format == AdFormat::REWARD ? m_rewardVideosProvider.get() : nullptr;
}

MAXImpressionDataWrapper* AdsProviderMAX::FindAd(AdFormat format) const
{
    MAXImpressionDataWrapper* ad = nullptr;
    if (const MAXFullScreenProvider* const provider = FindProvider(format)) {
        ad = &provider->CurrentImpressionData();
        if (!ad->IsLoaded())
            ad = provider->PendingImpressionData();
    } else if (format == AdFormat::BANNER && m_bannersProvider) {
        ad = m_bannersProvider->CurrentImpressionData();
    }
    return ad && ad->IsLoaded() ? ad : nullptr;
}

std::optional<CoreMediatorImpressionData> AdsProviderMAX::GetCoreImpressionData(AdFormat format) const
{
    const MAXImpressionDataWrapper* const ad = FindAd(format);
    if (!ad)
        return {};
    const MediationService::AdInfo& info = *ad->GetImpressionData();
    return CoreMediatorImpressionData{.adUnitIdentifier = ad->GetAdUniqueID(),
                                      .adRequestUnitIdentifier = ad->GetAdRequestUniqueID(),
                                      .adFormat = format,
                                      .adFormatStandard = GetAdFormatStandard(info.adFormat),
                                      .adFormatFromProvider = info.adFormat,
                                      .revenue = info.revenue,
                                      .jsonRepresentation = ad->GetJsonRepresentation(),
                                      .mediatorName = GetProviderName(),
                                      .adNetworkName = info.networkName,
                                      .adNetworkPlacementID = info.networkPlacement,
                                      .adCreativeId = info.creativeIdentifier,
                                      .adAuctionType = info.revenuePrecision};
}

void AdsProviderMAX::SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors)
{
    const MAXFullScreenProvider* const provider = FindProvider(format);
    MAXImpressionDataWrapper* const ad = provider ? provider->PendingImpressionData() : FindAd(format);
    if (ad)
        ad->SetCompetitorImpressionData(competitors);
}

void AdsProviderMAX::SendCustomImpressionData(MAXImpressionDataWrapper& ad, const char* type, bool sendInstantly) const
{
    if (!ad.IsLoaded()) {
        Debugger::Error("MAX - Impression data is null");
        return;
    }
    const MediationService::AdInfo& info = *ad.GetImpressionData();
    CoreCompetitorImpressionData competitors = ad.GetCompetitorImpressionData();
    competitors.allCompetitorsAuctionResultJson = ReturnAllCompetitorsAuctionResultJson(ad);
    Riredara::Analytics->AddEvent(AdImpressionUnifiedSchema({.type = type,
                                                             .mediatorName = GetProviderName(),
                                                             .unitId = info.adUnitIdentifier,
                                                             .unitFormat = GetAdFormatStandard(info.adFormat),
                                                             .location = ad.GetAdLocation(),
                                                             .bid = ad.GetRevenue(),
                                                             .competitors = competitors,
                                                             .networkName = info.networkName,
                                                             .networkPlacementId = info.networkPlacement,
                                                             .uniqueId = ad.GetAdUniqueID(),
                                                             .creativeId = info.creativeIdentifier,
                                                             .loadTime = ad.GetLoadDuration()}));
    if (sendInstantly) {
        Riredara::Analytics->FlushSession();
        Riredara::Core->requests->FlushQueueAndCache();
    }
}

void AdsProviderMAX::RequestBid(const HeaderBidding::Request& request, const std::string& adUnit, Callback<> answered)
{
    m_bidding->RequestBid(request, [this, adUnit, answered](bool hasBid, const std::string& answer) {
        m_service->SetLocalExtraParameter(adUnit, hasBid ? "header_bid_response" : "header_bid_error", answer);
        answered();
    });
}

void AdsProviderMAX::ShowInterstitial(const std::string& location, Callback<> adShowCalled)
{
    if (!IsInterstitialReady())
        return;
    m_interstitialsProvider->ShowAd(location);
    adShowCalled();
}

void AdsProviderMAX::ClearInterstitial()
{
    if (m_interstitialsProvider)
        m_interstitialsProvider->ClearCurrentAd();
}

int AdsProviderMAX::GetWaterfallIndex() const
{
    return m_interstitialsProvider ? m_interstitialsProvider->Waterfall().BestWaterfallIndex() : -1;
}

void AdsProviderMAX::ShowRewardedVideo(const std::string& location, Callback<> adShowCalled)
{
    if (!IsRewardedVideoAvailable(location))
        return;
    adShowCalled();
    m_rewardVideosProvider->ShowAd(location);
}

void AdsProviderMAX::ClearRewardedVideo()
{
    if (m_rewardVideosProvider)
        m_rewardVideosProvider->ClearCurrentAd();
}

void AdsProviderMAX::LoadBanner()
{
    if (m_bannersProvider)
        m_bannersProvider->ShowAds();
}

void AdsProviderMAX::DestroyBanner()
{
    if (m_bannersProvider)
        m_bannersProvider->StopAds();
}

void AdsProviderMAX::SetBannersVisible(bool visible)
{
    if (m_bannersProvider)
        m_bannersProvider->SetBannersVisible(visible);
}

void AdsProviderMAX::SetBannerPosition(BannerPosition position)
{
    if (m_bannersProvider)
        m_bannersProvider->SetBannerPosition(position);
}

float AdsProviderMAX::GetBannerHeight() const
{
    if (!m_service->HasBanners())
        return 0;
    const float height = m_service->IsTablet() ? LONG_SCREEN_DEVICES_HEIGHT_DP : BANNER_HEIGHT_DP;
    return std::ceil(Display::Get().dpi / STANDARD_SCREEN_DPI * height * 0.1f) * 10;
}

boost::json::object AdsProviderMAX::GetWaterfallStatusData() const
{
    return {
        {"banner", m_bannersProvider ? m_bannersProvider->Waterfall().Describe() : boost::json::object()},
        {"interstitial",
         m_interstitialsProvider ? m_interstitialsProvider->Waterfall().Describe() : boost::json::object()},
        {"reward", m_rewardVideosProvider ? m_rewardVideosProvider->Waterfall().Describe() : boost::json::object()}};
}
