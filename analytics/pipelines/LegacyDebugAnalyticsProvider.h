/*
 * Passes the data of a logged schema to whoever listens to DebugAnalyticSent; the listeners are
 * counted first, so without any the data isn't even fetched.
 */
#pragma once

#include "analytics/pipelines/AnalyticsEvents.h"
#include "analytics/pipelines/BaseProvider.h"
#include "analytics/vocabulary/BaseSchema.h"

// Shows schemas to tools inside the game.
class LegacyDebugAnalyticsProvider : public BaseProvider {
public:
    void LogEventInternal(BaseSchema& schema) override
    {
        if (AnalyticsEvents::DebugAnalyticSent.Count() > 0)
            AnalyticsEvents::DebugAnalyticSent.Raise(schema.GetDataHastable());
    }
    using BaseProvider::LogEventInternal;
};
