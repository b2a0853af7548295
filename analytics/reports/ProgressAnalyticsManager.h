/*
 * Declares the listener that reports level, stage and bank events for as long as it lives. It
 * subscribes in the constructor and unsubscribes in the destructor, and sends what it hears
 * through the callbacks it was given, so it does not depend on a particular analytics service.
 */
#pragma once

#include "analytics/vocabulary/AnalyticEvent.h"
#include "analytics/vocabulary/BaseSchema.h"
#include "economy/BaseBank.h"
#include "engine/core/Callback.h"
#include "progress/ProgressManager.h"
#include "settings/FirebaseCoreSettingsManager.h"

// Tells analytics how the player gets on: levels, stages, and what they earn and spend.
class ProgressAnalyticsManager {
public:
    // The two ways out: logEvent takes the catalogue's events, addEvent the schemas. Both are
    // called without a test for an empty callback.
    struct Pipelines {
        Callback<const AnalyticEvent&> logEvent;
        Callback<const ClosedSchema&> addEvent;
    };

    // There may be no bank and no settings.
    ProgressAnalyticsManager(ProgressManager& progress, BaseBank* bank, const FirebaseCoreSettingsManager* settings,
                             Pipelines pipelines);
    ~ProgressAnalyticsManager();
    // The events hold this object's address, so a copy would not be subscribed, yet would
    // unsubscribe on its end.
    ProgressAnalyticsManager(const ProgressAnalyticsManager&) = delete;
    ProgressAnalyticsManager& operator=(const ProgressAnalyticsManager&) = delete;

private:
    void ForEachEvent(auto&& change);

    void TellStageStarted(int stage, bool hasStages);
    void TellStageCompleted(int stage, bool hasStages);
    void TellStageFailed(int stage, bool hasStages);
    void TellStageContinued(int level, int stage, const std::string& context);
    void TellLevelCompleted();
    void TellLevelFailed(int level);
    void TellLevelContinued(int level, const std::string& context);
    void TellProgress(const LevelProgress& progress);
    void TellBalance(const std::string& currency, std::int64_t difference);
    void TellTransaction(const BaseBank::Transaction& transaction);

    ProgressManager& m_progressManager;
    // When null, bank events and the balance snapshot after a level are left out.
    BaseBank* m_bank;
    const FirebaseCoreSettingsManager* m_settings;
    Pipelines m_pipelines;
};
