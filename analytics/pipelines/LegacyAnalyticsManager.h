#pragma once

#include "analytics/pipelines/Providers.h"
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "analytics/vocabulary/GameFacts.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <typeindex>

// The older pipeline, of schemas: events that may stay open while the game adds to them. When the player leaves, all
// that are open are sent.
class LegacyAnalyticsManager : public virtual AnalyticsAccess {
public:
    ~LegacyAnalyticsManager() override;

    void Initialize(const Servers& servers, std::unique_ptr<BaseProvider> provider);

    std::string GetSchemaSessionID() override { return m_sessionId; }
    std::string GetEngineSessionID() override { return GameFacts::Now().engineSessionId; }

    void AddEvent(const ClosedSchema& event) override;
    void AddOpenEvent(std::unique_ptr<OpenSchema> event) override;
    void AddDebugEvent(std::unique_ptr<OpenSchema> event) override;
    int AddEventWithKey(std::unique_ptr<OpenSchema> event) override;
    int AddDebugEventWithKey(std::unique_ptr<OpenSchema> event) override;
    void FlushSession() override;

    void AppSuspendHasBegun(bool begun) override;
    void DoOnApplicationPause(bool paused) override;

    using AnalyticsAccess::CloseEvent; // by its type

protected:
    OpenSchema* GetOrJoin(std::type_index type, Key key, Maker make) override;
    void CloseEvent(std::type_index type, Key key) override;

private:
    static constexpr std::int64_t MaxAbsence = 120'000; // milliseconds in which a session goes on

    void TryGenerateNewSessionID(bool fromPauseEvent);
    void Send(BaseSchema& schema);
    void SendInstallEvent();

    Providers m_providersList;
    const Servers* m_serverInterfaces = nullptr;
    std::map<std::type_index, std::unique_ptr<OpenSchema>> m_openSchemas; // one of each type
    std::map<int, std::unique_ptr<OpenSchema>> m_openKeySchemas;
    int m_openSchemaKeyIndex = 0; // the next key
    int m_firstKeySinceFlush = 0; // those before it were sent when the player left, and may still be closed
    int m_appInstallKey = -1;

    std::string m_sessionId;
    std::int64_t m_previousSessionStartTime = 0; // epoch milliseconds
    std::int64_t m_previousSessionEndTime = 0;
};
