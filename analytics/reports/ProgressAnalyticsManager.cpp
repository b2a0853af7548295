/*
 * Translates progress and bank events into analytics events and hands them to one of two
 * pipelines. The handlers add the level number and the level and attempt ids, which they read at
 * the moment of the event, so they depend on what the progress manager and the saved data say by
 * then. Stage events are sent only for levels that have stages, except for a continued stage,
 * which is always told. Bank events need a bank, and detailed transactions also need a setting
 * that allows them.
 */
#include "analytics/reports/ProgressAnalyticsManager.h"

#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "progress/GameCoreEvents.h"
#include "savedata/SdkBuckets.h"

#include <algorithm>
#include <limits>

namespace {

// A stage has no id of its own.
std::string LevelId()
{
    return BucketGameCore::GetLevelClientId("none");
}

std::string AttemptId()
{
    return BucketGameCore::GetLevelAttemptId(LevelId(), "");
}

} // namespace

ProgressAnalyticsManager::ProgressAnalyticsManager(ProgressManager& progress, BaseBank* bank,
                                                   const FirebaseCoreSettingsManager* settings, Pipelines pipelines)
    : m_progressManager(progress)
    , m_bank(bank)
    , m_settings(settings)
    , m_pipelines(std::move(pipelines))
{
    ForEachEvent([this](auto& event, auto method) { event += {this, method}; });
}

// Touches the events of the progress manager and the bank, so both must still be alive here.
ProgressAnalyticsManager::~ProgressAnalyticsManager()
{
    ForEachEvent([this](auto& event, auto method) { event -= {this, method}; });
}

void ProgressAnalyticsManager::ForEachEvent(auto&& change)
{
    change(GameCoreEvents::GameStageStarted, &ProgressAnalyticsManager::TellStageStarted);
    change(GameCoreEvents::GameStageCompleted, &ProgressAnalyticsManager::TellStageCompleted);
    change(GameCoreEvents::GameStageFailed, &ProgressAnalyticsManager::TellStageFailed);
    change(GameCoreEvents::GameStageContinued, &ProgressAnalyticsManager::TellStageContinued);
    change(GameCoreEvents::LevelCompleted, &ProgressAnalyticsManager::TellLevelCompleted);
    change(GameCoreEvents::GameLevelFailed, &ProgressAnalyticsManager::TellLevelFailed);
    change(GameCoreEvents::GameLevelContinued, &ProgressAnalyticsManager::TellLevelContinued);
    change(m_progressManager.OnLevelProgress, &ProgressAnalyticsManager::TellProgress);
    // m_bank is not changed after construction, so the bank's events are removed exactly if they
    // were added.
    if (m_bank) {
        change(m_bank->OnBalanceChanged, &ProgressAnalyticsManager::TellBalance);
        change(m_bank->OnTransaction, &ProgressAnalyticsManager::TellTransaction);
    }
}

void ProgressAnalyticsManager::TellStageStarted(int stage, bool hasStages)
{
    const int level = m_progressManager.CurrentLevel();
    if (hasStages)
        m_pipelines.logEvent(StageStartedEvent(level, LevelId(), stage, LevelId(), AttemptId()));
    // A level starts with its first stage. With stages, stage 0 sends the stage event and then the
    // level event, while stage 2 sends the stage event alone. Without stages, stage 0 sends just
    // the level event.
    if (stage <= 0)
        m_pipelines.logEvent(LevelStartedEvent(level, LevelId(), AttemptId()));
}

void ProgressAnalyticsManager::TellStageCompleted(int stage, bool hasStages)
{
    if (hasStages)
        m_pipelines.logEvent(
            StageCompletedEvent(m_progressManager.CurrentLevel(), LevelId(), stage, LevelId(), AttemptId()));
}

void ProgressAnalyticsManager::TellStageFailed(int stage, bool hasStages)
{
    if (hasStages)
        m_pipelines.logEvent(
            StageFailedEvent(m_progressManager.CurrentLevel(), LevelId(), stage, LevelId(), AttemptId()));
}

void ProgressAnalyticsManager::TellStageContinued(int level, int stage, const std::string& context)
{
    // The level comes with the event here, instead of being asked from the progress manager.
    m_pipelines.logEvent(StageContinuedEvent(LevelId(), level, LevelId(), stage, AttemptId(), context));
}

void ProgressAnalyticsManager::TellLevelCompleted()
{
    // The next level has begun by now.
    m_pipelines.logEvent(LevelCompletedEvent(m_progressManager.CurrentLevel() - 1, LevelId(), AttemptId()));
    if (!m_bank)
        return;
    // A finished level also sends a snapshot of the reward currency alone. The amount goes into
    // the JSON as text, so a balance of 120 is written as "120".
    const std::string& currency = m_bank->GetGameRewardCurrencyID();
    const std::string balance = std::to_string(m_bank->FetchCurrentMoney(currency));
    m_pipelines.logEvent(BankSnapshotEvent(JsonSerializer::JsonEncode(JsonTable{{currency, balance}})));
}

// Ignores the level that the event brings and reports the progress manager's current one.
void ProgressAnalyticsManager::TellLevelFailed(int)
{
    m_pipelines.logEvent(LevelFailedEvent(m_progressManager.CurrentLevel(), LevelId(), AttemptId()));
}

void ProgressAnalyticsManager::TellLevelContinued(int level, const std::string& context)
{
    m_pipelines.logEvent(LevelContinuedEvent(level, LevelId(), AttemptId(), context));
}

void ProgressAnalyticsManager::TellProgress(const LevelProgress& progress)
{
    m_pipelines.addEvent(GameLevelProgressSchema(progress));
}

// Sent for each change of balance, whatever the settings say, unlike TellTransaction.
void ProgressAnalyticsManager::TellBalance(const std::string& currency, std::int64_t difference)
{
    m_pipelines.logEvent(BankTransactionEvent(currency, difference));
}

void ProgressAnalyticsManager::TellTransaction(const BaseBank::Transaction& transaction)
{
    const auto settings = m_settings ? m_settings->GetGameSettings() : nullptr;
    // Without settings the answer is no: transactions are told only once settings are there and
    // switch them on.
    if (!settings || !settings->gameCore.enableBankAnalytics)
        return;
    using Limits = std::numeric_limits<std::int32_t>;
    // The schema takes 32 bits. A sum of 3,000,000,000 is told as 2,147,483,647, where a plain
    // cast would wrap it to -1,294,967,296.
    const auto money =
        static_cast<std::int32_t>(std::clamp<std::int64_t>(transaction.money, Limits::min(), Limits::max()));
    m_pipelines.addEvent(BankTransactionSchema(transaction.eventType, money, transaction.total, transaction.context,
                                               transaction.rewardType));
}
