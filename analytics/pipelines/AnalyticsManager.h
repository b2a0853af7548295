#pragma once

#include "analytics/pipelines/Providers.h"
#include "analytics/vocabulary/AnalyticsAccess.h"

#include <memory>
#include <string>

// The pipeline of events that are sent as they are. It tells by itself how the program lives: its installation, starts,
// updates and sessions, and which test the player takes part in.
class AnalyticsManager : public virtual AnalyticsAccess {
public:
    ~AnalyticsManager() override;

    void Initialise(std::unique_ptr<BaseProvider> provider);

    void LogEvent(const AnalyticEvent& event) override;
    void LogEventImmediate(const AnalyticEvent& event) override;
    std::string GetInstanceID() override { return m_instanceId; }
    std::string GetCurrentSessionID() override { return m_sessionId; }
    void DoOnApplicationPause(bool paused) override;

private:
    // The publisher can silence events by their type.
    bool IsEventBlackListed(const AnalyticEvent& event) const;
    void GenerateNewSessionID();
    void SendFirstEvents();
    void SendVendorIdEvent();
    void SendAppUpdatedEvent();
    void HandleGameLoaded();
    void HandleGameSettingsUpdated();
    void TrySendABTestEvent();

    Providers m_providersList;
    std::string m_instanceId; // of this run
    std::string m_sessionId; // new after each absence
    bool m_gameSettingsLoaded = false;
    std::string m_lastSentAbTestEvent;
};
