#include "analytics/pipelines/PublisherAnalytics.h"

#include "analytics/pipelines/AnalyticsProvider.h"
#include "analytics/pipelines/RedshiftAnalyticsProvider.h"

void PublisherAnalytics::Start(const Servers& servers)
{
    m_eventValidator->Initialize();
    // In this order: once schemas have told of the installation, the other pipeline doesn't any more.
    AnalyticsManager::Initialise(std::make_unique<AnalyticsProvider>());
    LegacyAnalyticsManager::Initialize(servers, std::make_unique<RedshiftAnalyticsProvider>());
}

void PublisherAnalytics::DoOnApplicationPause(bool paused)
{
    LegacyAnalyticsManager::DoOnApplicationPause(paused);
    AnalyticsManager::DoOnApplicationPause(paused);
}

void PublisherAnalytics::DoOnApplicationQuit()
{
    FlushSession();
    m_eventValidator->Cleanup();
}
