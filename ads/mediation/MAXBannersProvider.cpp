/*
 * Keeps a banner for each ad unit of the waterfall and shows the best one that is loaded. Banners
 * are created at construction and again when the settings change, after a bid if a bidding slot is
 * set. Each load updates the waterfall and calls ShowAds, which picks the unit; later calls to
 * hide, show or destroy go to that unit. The service's events keep the record of the current
 * banner, from which payments are reported.
 */
#include "ads/mediation/MAXBannersProvider.h"

#include "ads/AdsLog.h"
#include "ads/vocabulary/AdEvents.h"
#include "settings/GameSettingsEvents.h"

using Events = AdsProviderEvents;

// The one list of events and handlers, used both to subscribe and to unsubscribe, so that the two
// can't differ.
void MAXBannersProvider::ForEachEvent(auto&& change)
{
    using Self = MAXBannersProvider;
    MediationService::Events& events = m_max.Mediation().banners;
    change(events.loaded, &Self::HandleLoaded);
    change(events.loadFailed, &Self::HandleLoadFailed);
    change(events.clicked, &Self::HandleClicked);
    change(events.expanded, &Self::HandleExpanded);
    change(events.collapsed, &Self::HandleCollapsed);
    change(events.revenuePaid, &Self::HandleRevenuePaid);
    change(AdEvents::OnFullscreenAdStartedEvent, &Self::HandleFullScreenAdStarted);
    change(AdEvents::OnFullscreenAdFinishedEvent, &Self::HandleFullScreenAdFinished);
    change(GameSettingsEvents::GameSettingsUpdated, &Self::OnGameSettingsUpdated);
}

MAXBannersProvider::MAXBannersProvider(MAXService& max)
    : m_max(max)
    , m_waterfall(max.Mediation(), &QXGameSettings::AdsMAXWaterfallPlatform::banner, "Banner")
    , m_currentImpressionData(m_waterfall.NewRecord())
{
    LogAds("MAX - Initialising banner ads");
    // Subscribing comes before the first banners are created, so no report on them is missed.
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    InitialiseBanners();
}

MAXBannersProvider::~MAXBannersProvider()
{
    // Events outlive this object, and would otherwise call into it after its end.
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

void MAXBannersProvider::OnGameSettingsUpdated()
{
    // The units may have changed, so they are read anew before banners are created for them.
    m_waterfall.UpdateWaterfallData();
    InitialiseBanners();
}

void MAXBannersProvider::InitialiseBanners()
{
    const bool isTablet = m_max.Mediation().IsTablet();
    // The size for the bid follows the device: 728 by 90 on a tablet, 320 by 50 on a phone.
    const HeaderBidding::Request bid{MAXService::GetBiddingSettings().bannerKey, isTablet ? 728 : 320,
                                     isTablet ? 90 : 50};
    for (const MaxWaterfallStatusData& entry : m_waterfall.Entries()) {
        // Loaded units keep their banner, so a change of settings doesn't create it again.
        if (entry.impressionData->IsLoaded())
            continue;
        if (bid.slot.empty())
            CreateMaxBannerAd(entry.adUnitId);
        else
            m_max.RequestBid(bid, entry.adUnitId, [this, adUnit = entry.adUnitId] { CreateMaxBannerAd(adUnit); });
    }
}

void MAXBannersProvider::CreateMaxBannerAd(const std::string& adUnit)
{
    m_max.Mediation().CreateBanner(adUnit, m_bannerPosition);
    LogAds("MAX Banner - Create Banner with ad unit: " + adUnit);
}

void MAXBannersProvider::ShowAds()
{
    LogAds("MAX Banner - ShowAds() best waterfall index: " + std::to_string(m_waterfall.BestWaterfallIndex())
           + " fullscreen ad showing: " + Print(m_isFullScreenAdShowing));
    const MaxWaterfallStatusData* const best = m_waterfall.Best();
    // Does nothing under another provider's full-screen ad or with no banner to show. The end of
    // that ad only clears the flag; a banner appears with the next call or the next load.
    if (m_isFullScreenAdShowing || !best)
        return;
    m_shownAdUnit = best->adUnitId;
    // After StopAds the banner no longer exists, so it is created instead of shown. When it has
    // loaded, HandleLoaded calls ShowAds again, and that call shows it, as the flag is cleared by
    // then.
    if (std::exchange(m_bannerHasBeenDestroyed, false))
        CreateMaxBannerAd(m_shownAdUnit);
    else
        m_max.Mediation().ShowBanner(m_shownAdUnit);
}

void MAXBannersProvider::StopAds()
{
    LogAds("MAX - Stop banners");
    if (!m_shownAdUnit.empty()) {
        // The unit is forgotten in the same step, so a second StopAds destroys nothing. The record
        // becomes null, which the handlers for clicks and payments have to check.
        m_max.Mediation().DestroyBanner(std::exchange(m_shownAdUnit, {}));
        m_currentImpressionData = nullptr;
    }
    m_bannerHasBeenDestroyed = true;
}

void MAXBannersProvider::SetBannersVisible(bool visible)
{
    // Visibility concerns only the unit that ShowAds has chosen; before that there is nothing to
    // show or hide.
    if (m_shownAdUnit.empty())
        LogAds("MAX Banner - SetBannersVisible() current waterfall index: -1 is out of bounds");
    else if (visible)
        m_max.Mediation().ShowBanner(m_shownAdUnit);
    else
        m_max.Mediation().HideBanner(m_shownAdUnit);
}

void MAXBannersProvider::SetBannerPosition(BannerPosition position)
{
    using Place = MediationService::BannerPlace;
    const Place place = position == BannerPosition::BOTTOM ? Place::BottomCentre : Place::TopCentre;
    // The place is kept for banners that are created later, and an unchanged place moves nothing.
    if (std::exchange(m_bannerPosition, place) == place)
        return;
    // All units are moved, not just the shown one, because another may become the best.
    for (const MaxWaterfallStatusData& entry : m_waterfall.Entries())
        m_max.Mediation().MoveBanner(entry.adUnitId, place);
}

void MAXBannersProvider::HandleLoaded(const AdInfo& ad)
{
    MaxWaterfallStatusData* const entry = m_waterfall.Find(ad.adUnitIdentifier);
    LogAds("MAX - Banner ad loaded successfully, waterfallIndexx: " + std::to_string(m_waterfall.IndexOf(entry))
           + " network: " + ad.networkName + " adUnitId: " + ad.adUnitIdentifier + " revenue: " + Print(ad.revenue));
    // A banner can arrive for a unit that the settings have meanwhile removed. It is destroyed,
    // and nobody hears of it.
    if (!entry) {
        m_max.Mediation().DestroyBanner(ad.adUnitIdentifier);
        return;
    }
    // From the second load on, the new banner counts as the end of the one before, so its
    // dismissal is reported first.
    if (std::exchange(m_isBannerShownPreviously, true))
        Events::OnBannerAdScreenDismissedEvent.Raise();
    entry->impressionData = m_waterfall.NewRecord(ad);
    m_currentImpressionData = m_waterfall.NewRecord(ad);
    m_bannerHasBeenDestroyed = false;
    // Has to follow the new record and precede ShowAds, which relies on the best index.
    m_waterfall.UpdateBestWaterfallIndex();
    ShowAds();
    Events::OnBannerAdLoadedEvent.Raise();
}

void MAXBannersProvider::HandleLoadFailed(const std::string& adUnit, const MediationService::Error& error)
{
    LogAds("MAX - Banner failed to load, error: " + error.message);
    const MaxWaterfallStatusData* const entry = m_waterfall.Find(adUnit);
    // A failure for a unit outside the waterfall is still reported, with an empty request id.
    Events::OnBannerAdLoadFailedEvent.Raise(error.message, error.code,
                                            entry ? entry->impressionData->GetAdRequestUniqueID() : "");
}

void MAXBannersProvider::HandleClicked(const AdInfo& ad)
{
    LogAds("MAX - Banner clicked, network: " + ad.networkName);
    // After StopAds, or before a first load, there is no usable record, so one is made from the ad
    // in the event.
    if (!m_currentImpressionData || !m_currentImpressionData->IsLoaded())
        m_currentImpressionData = m_waterfall.NewRecord(ad);
    Events::OnBannerAdClickedEvent.Raise();
}

void MAXBannersProvider::HandleExpanded(const AdInfo& ad)
{
    LogAds("MAX - Banner expanded, network: " + ad.networkName);
}

void MAXBannersProvider::HandleCollapsed(const AdInfo& ad)
{
    LogAds("MAX - Banner collapsed, network: " + ad.networkName);
}

void MAXBannersProvider::HandleRevenuePaid(const AdInfo& ad)
{
    const MaxWaterfallStatusData* const entry = m_waterfall.Find(ad.adUnitIdentifier);
    LogAds("MAX - Banner revenue paid, waterfallIndex:" + std::to_string(m_waterfall.IndexOf(entry))
           + ", network: " + ad.networkName + ", revenue: " + Print(ad.revenue));
    if (!entry)
        return;
    // A loaded record is only marked as paid, which keeps what it already holds; otherwise the
    // event supplies a new one. Either way it is not null below.
    if (m_currentImpressionData && m_currentImpressionData->IsLoaded())
        m_currentImpressionData->AdPaid(ad);
    else
        m_currentImpressionData = m_waterfall.NewRecord(ad);
    // The payment is also what marks a banner as presented; no other event here does so.
    Events::OnBannerAdScreenPresentedEvent.Raise();
    m_max.SendCustomImpressionData(*m_currentImpressionData, "paid", true);
    AdEvents::OnMediatorRevenuePaidEvent.Raise(m_max.GetCoreImpressionData(*m_currentImpressionData, AdFormat::BANNER));
}

// Those of the service itself lie over its banners.
void MAXBannersProvider::HandleFullScreenAdStarted(const std::string& providerName)
{
    // The flag is only ever raised here. If another provider's ad has set it, the start of one of
    // the service's own ads leaves it set: true or false is true.
    m_isFullScreenAdShowing |= providerName != m_max.Provider().GetProviderName();
}
