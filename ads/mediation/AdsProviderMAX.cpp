/*
 * Carries the game's requests for ads to the mediation service. Init starts the service, and its
 * answer, OnSDKInitialised, creates a provider for each format that is wanted; each provider
 * begins to load as soon as it is constructed. Until then the provider pointers are null, so
 * requests for ads do nothing and questions get an empty answer. Showing an ad goes through the
 * matching readiness check, which also rules out a missing provider.
 */
#include "ads/mediation/AdsProviderMAX.h"

#include "ads/AdsLog.h"
#include "analytics/consent/GDPRManager.h"
#include "boot/AttributionAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/window/Display.h"
#include "savedata/SdkBuckets.h"

#include <boost/json.hpp>

#include <cmath>

AdsProviderMAX::AdsProviderMAX(std::unique_ptr<MediationService> service, std::unique_ptr<HeaderBidding> bidding)
    : m_max(std::move(service), std::move(bidding), *this)
{
}

void AdsProviderMAX::Init()
{
    // Set before anything is started, so a second call returns even while the service is still
    // starting.
    if (std::exchange(m_isInitialised, true))
        return;
    LogAds("AdsProviderMax Init");
    const std::string id = Riredara::Attribution ? Riredara::Attribution->GetDeviceID() : "";
    if (!id.empty()) {
        LogAds("AdsProviderMAX - setting user Id: " + id);
        m_max.Mediation().SetUserId(id);
    }
    // Bidding has to be set up before the service starts, since providers may ask for bids from
    // their constructors. With no app key it is left alone.
    if (const std::string appKey = MAXService::GetBiddingSettings().appKey; !appKey.empty())
        m_max.Bidding().Initialise({.appKey = appKey,
                                    .usesGeolocation = BucketCore::TermsOfUseAccepted(),
                                    .hasCustomMraidPolicy = true,
                                    .mraidVersions = {"1.0", "2.0", "3.0"}});
    m_max.Mediation().Start(QXConfig::Max().m_sdkKey, {this, &AdsProviderMAX::OnSDKInitialised});
}

void AdsProviderMAX::OnSDKInitialised()
{
    // A second report would replace the providers, and the ads they have loaded would be lost with
    // their records.
    if (std::exchange(m_initCompleted, true))
        return;
    std::string networks;
    for (const MediationService::Network& network : m_max.Mediation().GetMediatedNetworks())
        networks += "\n" + network.name + ": Adapter " + network.adapterVersion + ", SDK: " + network.sdkVersion;
    LogAds("MAX mediator was initialised, version: " + m_max.Mediation().GetVersion()
           + ", Available networks: " + networks);
    if (IsProvidingInterstitials())
        m_interstitialsProvider = std::make_unique<MAXInterstitialsProvider>(m_max);
    if (IsProvidingRewardVideo())
        m_rewardVideosProvider = std::make_unique<MAXRewardVideosProvider>(m_max);
    if (IsProvidingBanner() && m_max.Mediation().HasBanners())
        m_bannersProvider = std::make_unique<MAXBannersProvider>(m_max);
}

// The service wants the player's own answer, and not what follows from it.
void AdsProviderMAX::SetConsent(bool)
{
    // The argument is not used. While the player has not answered, the service is told nothing, so
    // silence is not passed on as a refusal.
    const bool isAnswered = Riredara::GDPR && Riredara::GDPR->HasAnsweredGDPR();
    const bool isGiven = isAnswered && Riredara::GDPR->HasGivenConsent();
    LogAds("MAX - Set Consent, answered: " + Print(isAnswered) + ", consented: " + Print(isGiven));
    if (isAnswered)
        m_max.Mediation().SetHasUserConsent(isGiven);
}

void AdsProviderMAX::OnApplicationPause(bool isPaused)
{
    for (const AdFormat format : {AdFormat::INTERSTITIAL, AdFormat::REWARD})
        if (MAXFullScreenProvider* const provider = FindProvider(format))
            provider->OnApplicationPause(isPaused);
}

MAXFullScreenProvider* AdsProviderMAX::FindProvider(AdFormat format) const
{
    // Gives null for banners, which have a provider of another type, and for a format whose
    // provider does not exist.
    if (format == AdFormat::INTERSTITIAL)
        return m_interstitialsProvider.get();
    return format == AdFormat::REWARD ? m_rewardVideosProvider.get() : nullptr;
}

MAXImpressionDataWrapper* AdsProviderMAX::FindAd(AdFormat format) const
{
    MAXImpressionDataWrapper* ad = nullptr;
    if (const MAXFullScreenProvider* const provider = FindProvider(format)) {
        // The ad given to ShowAd comes first. Once that attempt is finished its record is blank,
        // and the best ad of the waterfall is taken instead. A record that is not loaded is not
        // given out at all.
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
    return ad ? std::optional(m_max.GetCoreImpressionData(*ad, format)) : std::nullopt;
}

void AdsProviderMAX::SetCompetitorData(AdFormat format, const CoreCompetitorImpressionData& competitors)
{
    const MAXFullScreenProvider* const provider = FindProvider(format);
    // For full-screen formats the figures belong to the ad that would be shown next, not to the
    // current one as FindAd would prefer. Banners have no such pending ad, so they use the current
    // record.
    MAXImpressionDataWrapper* const ad = provider ? provider->PendingImpressionData() : FindAd(format);
    if (ad)
        ad->SetCompetitorImpressionData(competitors);
}

bool AdsProviderMAX::IsInterstitialReady() const
{
    return IsReady("IsInterstitialReady", m_interstitialsProvider.get());
}

bool AdsProviderMAX::IsRewardedVideoAvailable(const std::string&) const
{
    return IsReady("IsRewardedVideoReady", m_rewardVideosProvider.get());
}

bool AdsProviderMAX::IsReady(const char* question, const MAXFullScreenProvider* provider) const
{
    // A missing provider counts as not ready. Logging m_initCompleted beside the result tells a
    // service that has not started from one that has no ad.
    const bool isReady = provider && provider->IsAdReady();
    LogAds("MAX - " + std::string(question) + "() initialised: " + Print(m_initCompleted)
           + ", ready: " + Print(isReady));
    return isReady;
}

void AdsProviderMAX::ShowInterstitial(const std::string& location, Callback<> adShowCalled)
{
    LogAds("MAX - ShowInterstitial() location: " + location);
    // When no ad is ready the callback is not called, so a caller can't wait for it
    // unconditionally.
    if (!IsInterstitialReady())
        return;
    // Here the callback follows the request to show, while ShowRewardedVideo calls it before the
    // request.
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
    // Without a provider the index is -1, which can't be taken for a place in the waterfall.
    return m_interstitialsProvider ? m_interstitialsProvider->Waterfall().BestWaterfallIndex() : -1;
}

void AdsProviderMAX::ShowRewardedVideo(const std::string& location, Callback<> adShowCalled)
{
    LogAds("MAX - ShowRewardedVideo() location: " + location);
    if (!IsRewardedVideoAvailable(location))
        return;
    // The callback runs before the ad is asked for, so whatever it prepares is in place when the
    // first events of the ad arrive.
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
    if (!m_max.Mediation().HasBanners())
        return 0;
    const float height = m_max.Mediation().IsTablet() ? LONG_SCREEN_DEVICES_HEIGHT_DP : BANNER_HEIGHT_DP;
    // Turns the height into pixels and rounds it up to a multiple of ten. At 420 dpi a phone has
    // 420 / 160 * 65 = 170.625, which becomes 180; a tablet at 240 dpi has 165, which becomes 170.
    return std::ceil(Display::Get().dpi / STANDARD_SCREEN_DPI * height * 0.1f) * 10;
}

boost::json::object AdsProviderMAX::GetWaterfallStatusData() const
{
    // The three keys are present in any case; a format without a provider has an empty object.
    return {
        {"banner", m_bannersProvider ? m_bannersProvider->Waterfall().Describe() : boost::json::object()},
        {"interstitial",
         m_interstitialsProvider ? m_interstitialsProvider->Waterfall().Describe() : boost::json::object()},
        {"reward", m_rewardVideosProvider ? m_rewardVideosProvider->Waterfall().Describe() : boost::json::object()}};
}
