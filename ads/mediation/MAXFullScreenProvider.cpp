/*
 * Loads, shows and replaces full-screen ads; m_kind supplies what differs between interstitials
 * and rewarded videos. LoadAd asks for an ad for each unit that has none ready, and the waterfall
 * picks the best of those loaded. ShowAd makes that ad's record the current one, and the service's
 * events then update it. FinishAttempt puts blank records in place of the used ones and loads
 * again, while a failed load is repeated after a growing delay.
 */
#include "ads/mediation/MAXFullScreenProvider.h"

#include "ads/AdsLog.h"
#include "ads/vocabulary/AdEvents.h"
#include "settings/GameSettingsEvents.h"

void MAXFullScreenProvider::ForEachEvent(auto&& change)
{
    using Self = MAXFullScreenProvider;
    // The kind names which of the service's event groups to use, so one list of handlers serves
    // each format.
    MediationService::Events& events = m_max.Mediation().*m_kind.events;
    change(events.loaded, &Self::HandleLoaded);
    change(events.loadFailed, &Self::HandleLoadFailed);
    change(events.displayed, &Self::HandleDisplayed);
    change(events.clicked, &Self::HandleClicked);
    change(events.revenuePaid, &Self::HandleRevenuePaid);
    change(events.hidden, &Self::HandleHidden);
    change(events.displayFailed, &Self::HandleDisplayFailed);
    change(GameSettingsEvents::GameSettingsUpdated, &Self::OnGameSettingsUpdated);
}

MAXFullScreenProvider::MAXFullScreenProvider(MAXService& max, const Kind& kind)
    : m_max(max)
    , m_kind(kind)
    , m_waterfall(max.Mediation(), kind.units, kind.name)
    , m_currentImpressionData(m_waterfall.NewRecord())
{
    // Subscribing has to come before the first load, or its result could be missed.
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
    LoadAd();
}

MAXFullScreenProvider::~MAXFullScreenProvider()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

MAXImpressionDataWrapper* MAXFullScreenProvider::PendingImpressionData() const
{
    // Shares the record with the waterfall, so changes made through the pointer stay with the ad
    // when ShowAd takes it.
    const MaxWaterfallStatusData* const best = m_waterfall.Best();
    return best ? best->impressionData.get() : nullptr;
}

void MAXFullScreenProvider::OnGameSettingsUpdated()
{
    m_waterfall.UpdateWaterfallData();
    LoadAd();
}

void MAXFullScreenProvider::OnApplicationPause(bool isPaused)
{
    // The records of all units are told, because several ads may be loading while the game is
    // paused.
    for (const MaxWaterfallStatusData& entry : m_waterfall.Entries())
        entry.impressionData->OnApplicationPause(isPaused);
}

void MAXFullScreenProvider::LoadAd()
{
    for (const MaxWaterfallStatusData& entry : m_waterfall.Entries()) {
        // Units with an ad ready are left alone, so LoadAd can be called after any change. With
        // three units of which one is ready, two loads are started.
        if (m_max.Mediation().IsReady(m_kind.format, entry.adUnitId))
            continue;
        LogAds(m_kind.log.load + " load ad unit: " + entry.adUnitId);
        SetAdState(AdState::LOADING);
        entry.impressionData->StartLoad();
        LoadUnit(entry.adUnitId);
        m_kind.tells.onLoad.Raise(m_max.Provider(), m_kind.tells.word, entry.impressionData->GetAdRequestUniqueID());
    }
}

void MAXFullScreenProvider::LoadUnit(const std::string& adUnit)
{
    // A copy, so that the slot from the settings isn't written into the shared description of the
    // kind.
    HeaderBidding::Request bid = m_kind.bid;
    bid.slot = MAXService::GetBiddingSettings().*m_kind.slot;
    // The slot is tested first, so a load without one doesn't use up the flag. The exchange then
    // clears it, and the next unit in the same round of LoadAd already goes straight to the
    // service.
    if (!bid.slot.empty() && std::exchange(m_isFirstApsLoad, false))
        m_max.RequestBid(bid, adUnit, [this, adUnit] { m_max.Mediation().Load(m_kind.format, adUnit); });
    else
        m_max.Mediation().Load(m_kind.format, adUnit);
}

Routine MAXFullScreenProvider::LoadAdAfter(double seconds)
{
    // After the wait all units without a ready ad are loaded, not just the one that failed.
    co_await Seconds(seconds);
    LoadAd();
}

bool MAXFullScreenProvider::IsAdReady() const
{
    const MaxWaterfallStatusData* const best = m_waterfall.Best();
    // The service has the last word: a unit that the waterfall holds as best doesn't count if its
    // ad is no longer ready.
    return best && m_max.Mediation().IsReady(m_kind.format, best->adUnitId);
}

void MAXFullScreenProvider::ShowAd(const std::string& placement)
{
    LogAds(m_kind.log.show + " - ShowAd() best waterfall index: " + std::to_string(m_waterfall.BestWaterfallIndex()));
    if (!IsAdReady())
        return;
    m_currentAdLocation = placement;
    const MaxWaterfallStatusData& best = *m_waterfall.Best();
    // The current record and the waterfall's entry are now the same object, so what the events
    // write is seen in both until FinishAttempt separates them. Location, record and awaited unit
    // are all set before Show, because the handlers read them.
    m_currentImpressionData = best.impressionData;
    m_awaitedAdUnit = best.adUnitId;
    LogAds(m_kind.log.show + " - ShowAd() " + m_kind.tells.word + " ad id: " + best.adUnitId + " waterfall "
           + std::to_string(m_waterfall.BestWaterfallIndex()));
    // Raised before the ad is asked for, so listeners can prepare before it covers the game.
    // HandleDisplayFailed raises the matching end if it never appears.
    AdEvents::OnFullscreenAdStartedEvent.Raise(m_max.Provider().GetProviderName());
    m_max.Mediation().Show(m_kind.format, best.adUnitId, placement);
}

void MAXFullScreenProvider::ClearCurrentAd()
{
    LogAds(std::string("MAX - Clearing current ") + m_kind.tells.word + " ad");
    // Gives up on the ad without word from the service. A failure reported later finds no awaited
    // unit, and so isn't told as a failure to show.
    FinishAttempt();
}

void MAXFullScreenProvider::FinishAttempt()
{
    LogAds(m_kind.log.ad + " attempt completed");
    SetAdState(AdState::CLOSED);
    m_awaitedAdUnit.clear();
    const auto& ad = m_currentImpressionData->GetImpressionData();
    // The used ad's entry gets a blank record, or the next load would write into the one that
    // describes the old ad. It is found through the current record, so this has to happen before
    // that is replaced.
    if (MaxWaterfallStatusData* const entry = ad ? m_waterfall.Find(ad->adUnitIdentifier) : nullptr)
        entry->impressionData = m_waterfall.NewRecord();
    m_currentImpressionData = m_waterfall.NewRecord();
    // The best index is worked out only after the used entry is blank, so the spent ad can't be
    // chosen again; then its unit is loaded anew.
    m_waterfall.UpdateBestWaterfallIndex();
    LoadAd();
}

// An ad may show without having gone through ShowAd.
void MAXFullScreenProvider::EnsureCurrentImpressionData(const AdInfo& ad)
{
    MaxWaterfallStatusData* const entry = m_waterfall.Find(ad.adUnitIdentifier);
    // A loaded current record is kept. Failing that, the waterfall's record for the unit is taken,
    // and if that isn't loaded either, one is made from the event and shared with the entry.
    if (entry && !m_currentImpressionData->IsLoaded())
        m_currentImpressionData = entry->impressionData;
    if (!m_currentImpressionData->IsLoaded()) {
        m_currentImpressionData = m_waterfall.NewRecord(ad);
        if (entry)
            entry->impressionData = m_currentImpressionData;
    }
    // The location is the one last given to ShowAd, even if this ad was shown some other way.
    m_currentImpressionData->SetAdLocation(m_currentAdLocation);
}

void MAXFullScreenProvider::HandleLoaded(const AdInfo& ad)
{
    LogAds(m_kind.log.loaded + " loaded successfully, network: " + ad.networkName + " adUnitId: " + ad.adUnitIdentifier
           + " revenue: " + Print(ad.revenue));
    // One success ends the growing delays, so the next failure starts again from the shortest.
    m_retryAttempt = 0;
    MaxWaterfallStatusData* const entry = m_waterfall.Find(ad.adUnitIdentifier);
    SetAdState(entry ? AdState::LOADED : AdState::NONE);
    if (entry) {
        entry->impressionData->AdLoaded(ad);
        m_max.SendCustomImpressionData(*entry->impressionData, "loaded", false);
    }
    // Comes after AdLoaded, so the new ad is counted, and before onLoaded, so listeners find the
    // right best ad.
    m_waterfall.UpdateBestWaterfallIndex();
    m_kind.tells.onLoaded.Raise(m_max.Provider());
}

void MAXFullScreenProvider::HandleLoadFailed(const std::string& adUnit, const Error& error)
{
    constexpr int MostDoublings = 6;
    LogAds(m_kind.log.fate + " load failed, code: " + std::to_string(error.code) + ", error: " + error.message);
    SetAdState(AdState::FAILED_TO_LOAD);
    ++m_retryAttempt;
    const MaxWaterfallStatusData* const entry = m_waterfall.Find(adUnit);
    m_kind.tells.onLoadFailed.Raise(m_max.Provider(), error.message, error.code,
                                    entry ? entry->impressionData->GetAdRequestUniqueID() : "");
    // The delay doubles with each failure: 2 seconds after the first, 4 after the second, and 64
    // from the sixth on, where the limit also keeps the shift small. The count is shared by all
    // units, so three that fail together wait 2, 4 and 8 seconds.
    m_routines.Run(LoadAdAfter(1 << std::min(MostDoublings, m_retryAttempt)));
}

void MAXFullScreenProvider::HandleDisplayed(const AdInfo& ad)
{
    LogAds(m_kind.log.fate + " display success, network: " + ad.networkName);
    EnsureCurrentImpressionData(ad);
    const auto revenue = m_currentImpressionData->GetRevenue();
    // An unknown revenue is passed on as no cost at all, which listeners can tell from a cost of
    // zero.
    m_kind.tells.onStarted.Raise({.adUnitIdentifier = m_currentImpressionData->GetAdUniqueID(),
                                  .location = m_currentAdLocation,
                                  .cost = revenue ? std::optional(static_cast<float>(*revenue)) : std::nullopt});
    TellDisplayed();
}

void MAXFullScreenProvider::HandleDisplayFailed(const AdInfo& ad, const Error& error)
{
    LogAds(m_kind.log.fate + " display failed, network: " + ad.networkName + ", code: " + std::to_string(error.code)
           + ", message: " + error.message);
    // A late report must not reach the steps below, which would end the attempt now under way.
    if (IsLate(ad))
        return;
    SetAdState(AdState::FAILED_TO_SHOW);
    if (!m_awaitedAdUnit.empty()) // or the player has given up on it
        TellShowFailed(error);
    // Raised even if the player has given up, since ShowAd has announced a start and listeners
    // such as the banners wait for the end.
    AdEvents::OnFullscreenAdFinishedEvent.Raise(m_kind.tells.adType);
    FinishAttempt();
}

void MAXFullScreenProvider::HandleClicked(const AdInfo& ad)
{
    LogAds(m_kind.log.ad + " clicked, network: " + ad.networkName);
    EnsureCurrentImpressionData(ad);
    m_kind.tells.onClicked.Raise(m_currentAdLocation);
}

void MAXFullScreenProvider::HandleRevenuePaid(const AdInfo& ad)
{
    LogAds(m_kind.log.ad + " paid, network: " + ad.networkName + ", revenue: " + Print(ad.revenue));
    SetAdState(AdState::SHOWN);
    EnsureCurrentImpressionData(ad);
    // The payment is entered first, because both reports below are made from this record.
    m_currentImpressionData->AdPaid(ad);
    m_max.SendCustomImpressionData(*m_currentImpressionData, "paid", true);
    AdEvents::OnMediatorRevenuePaidEvent.Raise(
        m_max.GetCoreImpressionData(*m_currentImpressionData, m_kind.tells.adFormat));
    m_kind.tells.onPaid.Raise();
}
