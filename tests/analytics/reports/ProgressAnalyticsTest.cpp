/*
 * Plays one level of two stages, with a failed try in between, and checks the exact order of what
 * gets reported. The analytics manager listens to a real ProgressManager and LocalBank and hands
 * events to Log and schemas to Add. Both append to the same list, so the order between the two
 * kinds is checked too.
 */
#include "analytics/reports/ProgressAnalyticsManager.h"
#include "analytics/vocabulary/GameFacts.h"
#include "economy/LocalBank.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class ProgressAnalytics : public SavedGame {
protected:
    ProgressAnalytics()
    {
        GameFacts::Source = [] { return GameFacts{.analyticsEnabled = true}; };
        BaseSchema::IsValidEvent = [](auto&&...) { return true; };
    }
    ~ProgressAnalytics() override
    {
        // Both hooks are static and would outlast the test, so they are emptied for whatever runs
        // next.
        BaseSchema::IsValidEvent = nullptr;
        GameFacts::Source = nullptr;
    }

public:
    // The name of an event, and what it says under a few keys.
    void Log(const AnalyticEvent& event)
    {
        std::string text = event.GetEventType();
        const JsonTable values = event.GetEventHashTable(true);
        // Keys that the event lacks are skipped, so "stage_started 0 1" means level 0, stage 1.
        // The currencies are JSON text inside a string, hence the escaped quotes in the expected
        // lines.
        for (const char* const key : {"level_value", "stage_value", "currencies_held", "currencies_earned"})
            if (const auto found = values.find(key); found != values.end())
                text += " " + JsonSerializer::JsonEncode(found->second);
        told.push_back(text);
    }
    void Add(const ClosedSchema& schema) { told.push_back("schema " + schema.EventName()); }

    std::vector<std::string> told;
};

} // namespace

TEST_F(ProgressAnalytics, TellsAWholeLevelInOrder)
{
    GameplayConfig config;
    config.m_gameRewardCurrencyID = "coin";
    LocalBank bank(config);
    bank.InitialiseBank();
    ProgressManager progress;
    // Nothing calls it after this; it has to exist before the first StartStage to hear the whole
    // level.
    const ProgressAnalyticsManager analytics(progress, &bank, nullptr,
                                             {{this, &ProgressAnalytics::Log}, {this, &ProgressAnalytics::Add}});
    progress.StartStage(-1, -1, "", true);
    progress.CompleteStage(2, 0, -1, "");
    bank.AddMoney(50, "level_complete", "collect", "coin");
    progress.StartStage(-1, -1, "", true);
    progress.FailStage(0, -1, "", true);
    progress.StartStage(-1, -1, "", true);
    progress.CompleteStage(2, 0, -1, "");
    // With false at the end, level 1 is told as started but no stage is.
    progress.StartStage(-1, -1, "", false);
    EXPECT_THAT(told,
                ElementsAre("schema game_level_progress", "stage_started 0 0", "level_started 0", //
                            "stage_completed 0 0", "schema game_level_progress",
                            R"(bank_transaction "{\"coin\":\"50\"}")", //
                            "schema game_level_progress", "stage_started 0 1", //
                            "stage_failed 0 1", "level_failed 0", "schema game_level_progress", //
                            "schema game_level_progress", "stage_started 0 1", //
                            "stage_completed 0 1", "level_completed 0", R"(bank_snapshot "{\"coin\":\"50\"}")",
                            "schema game_level_progress", //
                            "schema game_level_progress", "level_started 1"));
}
