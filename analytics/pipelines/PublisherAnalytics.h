/*
 * Makes one object of both managers. Start readies the validator before them, a pause reaches the
 * older pipeline first, and on quitting the session is flushed before the validator is cleaned up.
 */
#pragma once

#include "analytics/pipelines/AnalyticsManager.h"
#include "analytics/pipelines/EventValidator.h"
#include "analytics/pipelines/LegacyAnalyticsManager.h"

// Both pipelines: each answers for its part of AnalyticsAccess.
class PublisherAnalytics : public AnalyticsManager, public LegacyAnalyticsManager {
public:
    ~PublisherAnalytics() override { m_eventValidator->Cleanup(); }

    void Start(const Servers& servers) override;
    EventValidator* GetEventValidator() override { return m_eventValidator.get(); }

    void DoOnApplicationPause(bool paused) override;
    void DoOnApplicationQuit() override;

private:
    const Keep<EventValidator> m_eventValidator = new EventValidator;
};
