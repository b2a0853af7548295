#pragma once

#include "ads/vocabulary/ImpressionData.h"
#include "boot/Debugger.h"
#include "engine/core/Guid.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cstdint>

// Follows one ad from the request to the payment; the next request gets a new one. What the provider's own software
// tells of an ad is its AdInfo. Times are epoch milliseconds.
template <class AdInfo> class ImpressionDataWrapperBase {
public:
    explicit ImpressionDataWrapperBase(std::string providerName)
        : m_providerName(std::move(providerName))
    {
    }
    virtual ~ImpressionDataWrapperBase() = default;

    void StartLoad()
    {
        m_loading = true;
        m_loadStartTime = Time::SteadyMilliseconds();
        m_adRequestUniqueId = NewGuid();
    }

    void AdLoaded(const AdInfo& impressionData)
    {
        Debugger::Assert(m_loading, "Impression Wrapper, setting ad as loaded when it was not set to loading before");
        m_impressionData = impressionData;
        m_adUniqueId = NewGuid();
        m_loading = false;
        m_loadedTime = Time::SteadyMilliseconds();
    }

    void AdPaid(const AdInfo& impressionData) { m_impressionData = impressionData; }

    // Time that the ad loads while the game is paused does not count.
    void OnApplicationPause(bool isPaused)
    {
        const std::int64_t now = Time::SteadyMilliseconds();
        if (isPaused)
            m_lastPauseTime = now;
        else if (m_loading)
            m_loadStartTime += now - std::max(m_lastPauseTime, m_loadStartTime);
    }

    // Milliseconds; nothing before the ad has loaded.
    std::optional<std::int64_t> GetLoadDuration() const
    {
        if (m_loadStartTime <= 0 || m_loadedTime <= m_loadStartTime)
            return {};
        return m_loadedTime - m_loadStartTime;
    }

    bool IsLoaded() const { return m_impressionData.has_value(); }
    const std::optional<AdInfo>& GetImpressionData() const { return m_impressionData; }
    const std::string& GetAdUniqueID() const { return m_adUniqueId; }
    const std::string& GetAdRequestUniqueID() const { return m_adRequestUniqueId; }

    const std::string& GetAdLocation() const { return m_adImpressionLocation; }
    void SetAdLocation(const std::string& adLocation) { m_adImpressionLocation = adLocation; }

    // Without competitors the provider stands alone in its record, as it is at the first question.
    const CoreCompetitorImpressionData& GetCompetitorImpressionData()
    {
        if (!m_competitorImpressionData)
            m_competitorImpressionData = {.allCompetitorsAuctionResultJson =
                                              "{\"" + m_providerName + "\":" + GetJsonRepresentation() + "}"};
        return *m_competitorImpressionData;
    }
    void SetCompetitorImpressionData(const CoreCompetitorImpressionData& data) { m_competitorImpressionData = data; }

    virtual std::optional<double> GetRevenue() const = 0;
    virtual std::string GetJsonRepresentation() const = 0;

private:
    const std::string m_providerName;
    std::optional<AdInfo> m_impressionData;
    std::optional<CoreCompetitorImpressionData> m_competitorImpressionData;
    std::string m_adImpressionLocation;
    std::string m_adUniqueId;
    std::string m_adRequestUniqueId;
    bool m_loading = false;
    std::int64_t m_loadStartTime = 0;
    std::int64_t m_loadedTime = 0;
    std::int64_t m_lastPauseTime = 0;
};
