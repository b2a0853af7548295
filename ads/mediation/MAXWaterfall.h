#pragma once

#include "ads/mediation/MAXImpressionDataWrapper.h"
#include "settings/AdSettings.h"

#include <boost/json/fwd.hpp>

#include <memory>
#include <vector>

// An ad unit at the mediation service, and the ad that it holds.
struct MaxWaterfallStatusData {
    std::string adUnitId;
    int originalIndex = 0; // in the settings
    std::shared_ptr<MAXImpressionDataWrapper> impressionData;
};

// The ad units of one format, as the settings list them. The loaded one that earns most is the next to be shown.
class MAXWaterfall {
public:
    using Units = std::vector<QXGameSettings::AdsMAXPlatformAdUnitEntry> QXGameSettings::AdsMAXWaterfallPlatform::*;

    MAXWaterfall(const MediationService& service, Units units, const char* name);

    // A unit that is still there keeps its ad.
    void UpdateWaterfallData();
    void UpdateBestWaterfallIndex();

    const std::vector<MaxWaterfallStatusData>& Entries() const { return m_waterfallData; }
    MaxWaterfallStatusData* Find(const std::string& adUnit);
    int IndexOf(const MaxWaterfallStatusData* entry) const // -1 for none
    {
        return entry ? static_cast<int>(entry - m_waterfallData.data()) : -1;
    }
    int BestWaterfallIndex() const { return m_bestWaterfallIndex; } // -1 if none is loaded
    const MaxWaterfallStatusData* Best() const;

    std::shared_ptr<MAXImpressionDataWrapper> NewRecord() const;
    // Of an ad that is there without having been asked for.
    std::shared_ptr<MAXImpressionDataWrapper> NewRecord(const MediationService::AdInfo& ad) const;

    boost::json::object Describe() const; // for whoever looks into a problem

private:
    const MediationService& m_service;
    const Units m_units;
    const char* const m_name;
    std::vector<MaxWaterfallStatusData> m_waterfallData;
    int m_bestWaterfallIndex = -1;
};
