/*
 * Builds the list of ad units of one format from the settings and picks the one whose ad earns
 * most. UpdateWaterfallData replaces the list but carries over the records of units that stay,
 * then has the best index worked out anew. That index is stored, not computed on demand, so
 * UpdateBestWaterfallIndex has to run after a record changes before Best can be relied on. Find
 * and Best return pointers into the list, which the next UpdateWaterfallData makes invalid.
 */
#include "ads/mediation/MAXWaterfall.h"

#include "ads/AdsLog.h"
#include "engine/core/Random.h"

#include <boost/json.hpp>

MAXWaterfall::MAXWaterfall(const MediationService& service, Units units, const char* name)
    : m_service(service)
    , m_units(units)
    , m_name(name)
{
    UpdateWaterfallData();
}

void MAXWaterfall::UpdateWaterfallData()
{
    // Without settings the list stays as it is, and only the best index is worked out again.
    if (const auto settings = FirebaseCoreSettingsManager::CurrentGameSettings()) {
        const QXGameSettings::AdsMAXWaterfallData& data = settings->adsMediatorMAX.waterfallData;
        const auto& units = data.androidPlatform.*m_units;
        // Only interstitials come in pairs.
        const bool isPair = m_units == &QXGameSettings::AdsMAXWaterfallPlatform::interstitial
            && settings->ads.interstitial.enableDoubleIntSystem;
        // The number of usable units to take, not of entries to look at. For a pair with the first
        // of three entries disabled, the loop passes over entry 0 and takes 1 and 2.
        const std::size_t count = data.enableMultipleWaterfalls ? units.size() : isPair ? 2 : 1;

        std::vector<MaxWaterfallStatusData> updated;
        for (std::size_t i = 0; i < units.size() && updated.size() < count; ++i) {
            if (units[i].adUnit.empty() || !units[i].enabled)
                continue;
            // Looks in the old list, which is why the new one is built apart and moved in only at
            // the end. Sharing the record keeps an ad that is loaded or on its way.
            const MaxWaterfallStatusData* const known = Find(units[i].adUnit);
            updated.push_back({units[i].adUnit, static_cast<int>(i), known ? known->impressionData : NewRecord()});
        }
        // Changes the order only; originalIndex still tells the place in the settings.
        if (data.enableWaterfallsShuffle)
            Random::Shuffle(updated);
        m_waterfallData = std::move(updated);
    }
    // The old index may point to another unit or past the end of the new list, so it must not
    // outlive the change.
    UpdateBestWaterfallIndex();
}

void MAXWaterfall::UpdateBestWaterfallIndex()
{
    int best = -1;
    std::optional<double> most;
    // An empty optional is less than any value, so a unit without an ad is never chosen, while one
    // with a revenue of 0 can be. The comparison is strict, so the first of equals wins: none,
    // 0.02, 0.05, 0.05 gives index 2.
    for (std::size_t i = 0; i < m_waterfallData.size(); ++i)
        if (const auto revenue = m_waterfallData[i].impressionData->GetRevenue(); revenue > most) {
            best = static_cast<int>(i);
            most = revenue;
        }
    // Stores the new index and compares with the old one in a single step, so that only a change
    // is logged.
    if (std::exchange(m_bestWaterfallIndex, best) != best)
        LogAds("MAX - " + std::string(m_name) + " next waterfall index: " + std::to_string(best));
}

MaxWaterfallStatusData* MAXWaterfall::Find(const std::string& adUnit)
{
    const auto entry = std::ranges::find(m_waterfallData, adUnit, &MaxWaterfallStatusData::adUnitId);
    return entry == m_waterfallData.end() ? nullptr : &*entry;
}

const MaxWaterfallStatusData* MAXWaterfall::Best() const
{
    return m_bestWaterfallIndex < 0 ? nullptr : &m_waterfallData[static_cast<std::size_t>(m_bestWaterfallIndex)];
}

std::shared_ptr<MAXImpressionDataWrapper> MAXWaterfall::NewRecord() const
{
    return std::make_shared<MAXImpressionDataWrapper>(m_service);
}

std::shared_ptr<MAXImpressionDataWrapper> MAXWaterfall::NewRecord(const MediationService::AdInfo& ad) const
{
    const auto record = NewRecord();
    // The record goes through both steps of an ordinary load, though nothing was requested.
    record->StartLoad();
    record->AdLoaded(ad);
    return record;
}

boost::json::object MAXWaterfall::Describe() const
{
    boost::json::object table;
    for (std::size_t i = 0; i < m_waterfallData.size(); ++i) {
        const MaxWaterfallStatusData& unit = m_waterfallData[i];
        boost::json::object entry{{"AD unit ID", unit.adUnitId}, {"Is Loaded", unit.impressionData->IsLoaded()}};
        if (const auto& ad = unit.impressionData->GetImpressionData()) {
            entry["AD Network"] = ad->networkName;
            entry["AD Revenue"] = ad->revenue;
            entry["AD unique ID"] = unit.impressionData->GetAdUniqueID();
        }
        entry["Waterfall settings index"] = unit.originalIndex;
        // The position counts from 1 and the settings index from 0, so the first unit may read "1.
        // waterfall - index: 2" after a shuffle.
        table[std::to_string(i + 1) + ". waterfall - index: " + std::to_string(unit.originalIndex)] = std::move(entry);
    }
    return table;
}
