/*
 * Builds analytic events from the facts of a simulated game and compares the tables they turn
 * into. Tests change the fields of game, make an event and read it as JSON, with the keys in
 * alphabetical order. Own strips what all events share, so that most expectations show just the
 * values of one kind. The last test looks at the exported catalogue instead of at single events.
 */
#include "analytics/vocabulary/AnalyticEventCatalogue.h"
#include "tests/analytics/RunningGame.h"

#include <gmock/gmock.h>

#include <limits>
#include <set>

using testing::ElementsAre;

namespace {

class AnalyticEvents : public RunningGame {
protected:
    // What an event tells besides the values that all events have.
    static std::string Own(const AnalyticEvent& event)
    {
        JsonTable table = event.GetEventHashTable(true);
        // A nameless event supplies the names to remove. They go whatever their value is, so a
        // change to a common value can't be seen through Own.
        for (const auto& [name, value] : AnalyticEvent("").GetEventHashTable(false))
            table.erase(name);
        return JsonSerializer::JsonEncode(table);
    }
};

} // namespace

TEST_F(AnalyticEvents, AreFlatTables)
{
    game.instanceId = "run";
    game.sessionId = "visit";
    // Half hours are kept here: -3.5 arrives as -3.5.
    game.utcOffsetHours = -3.5f;
    // The test clock stands still until it is moved, so the event made next carries this very
    // time.
    const std::int64_t now = Time::EpochMilliseconds();
    EXPECT_EQ(JsonSerializer::JsonEncode(SessionEvent("started").GetEventHashTable(true)),
              R"({"app_instance_id":"run", "app_session_id":"visit", "app_version":"", "device_platform":"unknown", )"
              R"("event_created_time_device":)"
                  + JsonSerializer::JsonEncode(now)
                  + R"(, "event_send_context":"new", "event_type":"session", "game_id":"", )"
                    R"("local_timezone_offset":-3.5, "session_context":"started"})");
}

TEST_F(AnalyticEvents, TellOneTimeThatOfTheirMaking)
{
    game.trustedTime = 5;
    game.sessionId = "first";
    const AnalyticEvent event = GameLoadedEvent(false);
    // Changed after the event was made but before its table is read. The table must still say 5
    // and "first", or an event that waits to be sent would report a later session.
    game.trustedTime = 9;
    game.sessionId = "second";
    const JsonTable table = event.GetEventHashTable(true);
    EXPECT_EQ(table.at("event_created_time_ntp"), JsonValue(std::int64_t{5}));
    // With a trusted time the device clock is left out.
    EXPECT_FALSE(table.contains("event_created_time_device"));
    EXPECT_EQ(table.at("app_session_id"), JsonValue("first"));
    EXPECT_EQ(table.at("game_settings_loaded"), JsonValue(false));

    // The one that compares both clocks has both.
    const JsonTable clocks = NTPTimeReceivedEvent().GetEventHashTable(true);
    EXPECT_TRUE(clocks.contains("event_created_time_device") && clocks.contains("event_created_time_ntp"));
}

TEST_F(AnalyticEvents, TellWhatTheBankDid)
{
    EXPECT_EQ(Own(BankTransactionEvent("coins", 5)), R"({"currencies_earned":"{\"coins\":\"5\"}"})");
    // An amount of 0 counts as spent; only those above 0 are earned. Spent amounts are told
    // without their sign, so -5 becomes "5".
    EXPECT_EQ(Own(BankTransactionEvent("coins", 0)), R"({"currencies_spent":"{\"coins\":\"0\"}"})");
    EXPECT_EQ(Own(BankTransactionEvent("coins", -5)), R"({"currencies_spent":"{\"coins\":\"5\"}"})");
    // The size of the lowest 64-bit number, 9223372036854775808, is one more than the highest
    // positive one, so turning the sign around in the same type would overflow.
    EXPECT_EQ(Own(BankTransactionEvent("coins", std::numeric_limits<std::int64_t>::min())),
              R"({"currencies_spent":"{\"coins\":\"9223372036854775808\"}"})");
}

TEST_F(AnalyticEvents, TellOfAnAdWhatIsKnown)
{
    const CoreMediatorImpressionData ad{.adUnitIdentifier = "ad", .adFormatStandard = "reward", .mediatorName = "MAX"};
    // What the ad data doesn't say is still told, as an empty text or a revenue of 0.
    EXPECT_EQ(Own(AdPaidEvent(&ad, "Hall_Spray")),
              R"({"ad_auction_instance":"", "ad_auction_type":"", "ad_creative_id":"", "ad_format":"reward", )"
              R"("ad_mediator":"MAX", "ad_network":"", "ad_placement":"Hall_Spray", "ad_request_id":"", )"
              R"("ad_revenue":0, "ad_unique_id":"ad"})");
    // Without ad data the keys are missing altogether, and just the arguments are told.
    EXPECT_EQ(Own(AdPlacementReachedEvent(nullptr, "New_Student", false, "NO_FILL", "interstitial")),
              R"({"ad_format":"interstitial", "ad_no_show_context":"NO_FILL", "ad_placement":"New_Student", )"
              R"("ad_show":false})");
    EXPECT_EQ(Own(AdLoadedEvent(nullptr)), "{}");
    // Up to here missing ad data is accepted in silence. The click and the completion below
    // complain about it, yet still tell the placement.
    EXPECT_THAT(complaints, ElementsAre());

    EXPECT_EQ(Own(AdClickedEvent(nullptr, "here")), R"({"ad_placement":"here"})");
    EXPECT_EQ(Own(AdCompletedEvent(nullptr, "here")), R"({"ad_placement":"here"})");
    EXPECT_THAT(complaints,
                ElementsAre("ad_clicked - Impression data is null",
                            testing::StartsWith("ad_completed -Impression data is null\n")));
}

TEST_F(AnalyticEvents, TellWhatTheGameRunsOn)
{
    game.sdkVersion = "1.2";
    EXPECT_EQ(Own(AppLifeCycleEvent("started")),
              R"({"connection_type":"offline", "qxsdk_version":"1.2", "session_context":"started"})");
    const JsonTable device = DeviceInfo().GetEventHashTable(true);
    EXPECT_EQ(device.at("device_os"), JsonValue("Linux OS"));
    EXPECT_EQ(device.at("device_os_version"), JsonValue("6.1"));
}

TEST_F(AnalyticEvents, AreAllExplained)
{
    const std::string text = AnalyticsExporter::ExportToJson();
    // The raw text starts with a line break and keeps its indentation, so the layout of the export
    // is compared along with its content.
    EXPECT_THAT(text, testing::HasSubstr(R"(
    {
      "name": "screen_entered",
      "description": "A screen opens",
      "parameters": [
        {
          "name": "screen_name",
          "type": "text",
)"));
    const JsonTable exported = *JsonSerializer::JsonDecode(text)->As<JsonTable>();
    std::set<std::string> names;
    for (const JsonValue& event : *exported.at("events").As<JsonList>())
        EXPECT_TRUE(names.insert(*event.As<JsonTable>()->at("name").As<std::string>()).second) << *names.rbegin();
    for (const char* const name : {"install", "ad_paid", "ntp_time_received", "stage_continued"})
        EXPECT_TRUE(names.contains(name)) << name;
}
