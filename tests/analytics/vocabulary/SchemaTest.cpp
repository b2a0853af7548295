/*
 * Checks the schemas, the second kind of report, down to the keys and values they send. The
 * simulated game supplies the facts, a replaceable validator decides which values pass, and Own
 * removes the common ones so that each kind can be compared as short JSON. Opening an event anew
 * gives it a join id that is shared by name, which is why several tests call SetAsNewInstance
 * first. Complaints are compared too, since bad input is reported rather than thrown.
 */
#include "analytics/vocabulary/AppInstallSchema.h"
#include "analytics/vocabulary/GenericEvent.h"
#include "analytics/vocabulary/PlayerPopupSchema.h"
#include "analytics/vocabulary/SchemaCatalogue.h"
#include "tests/analytics/RunningGame.h"

#include <gmock/gmock.h>

#include <array>
#include <bit>
#include <limits>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

class Schemas : public RunningGame {
protected:
    // What a schema tells besides the values that all schemas have.
    static std::string Own(BaseSchema&& schema)
    {
        JsonTable table = schema.GetDataHastable();
        // A plain ClosedSchema carries just the common values, and so names what to remove.
        for (const auto& [name, value] : ClosedSchema("any").GetDataHastable())
            table.erase(name);
        // Not among the common values, and different with each opening, so no fixed text could
        // match it.
        table.erase("event_join_id");
        return JsonSerializer::JsonEncode(table);
    }

    static std::string JoinId(BaseSchema& schema)
    {
        // The id is looked up at this moment and not when the schema is made, so asking again
        // later can give a newer one.
        schema.ApplySpecialParams();
        return schema.GetDictValue(Wire.EventJointID);
    }
};

GenericEvent Named(const std::string& name)
{
    GenericEvent event(0, 0);
    event.SetEventName(name);
    return event;
}

} // namespace

TEST(WireKeys, AreUnique)
{
    // The table is nothing but names.
    const auto names = std::bit_cast<std::array<const char*, sizeof(Wire) / sizeof(const char*)>>(Wire);
    // A set drops repeated names, so one name used for two keys makes it smaller than the array.
    EXPECT_THAT(std::set<std::string>(names.begin(), names.end()), SizeIs(names.size()));
}

TEST_F(Schemas, TellWhoPlaysWhereAndWhen)
{
    game.trustedTime = 7;
    // Half hours are lost here: -3.5 is sent as -3, cut towards zero and not rounded down to -4.
    game.utcOffsetHours = -3.5f;
    game.engineSessionId = "12";
    game.schemaSessionId = "AB";
    // Set so that it could leak: the expected table below has no key that holds it.
    game.vendorId = "hidden until the terms are accepted";
    game.segmentId = "b";
    game.playerId = "p";
    ClosedSchema schema("any");
    const std::int64_t created = Time::EpochMilliseconds();
    // The time of creation is fixed when the schema is made, that of submission when its table is
    // read: 2 seconds later is 2000 milliseconds more.
    Time::Advance(2);
    JsonTable table = schema.GetDataHastable();
    EXPECT_EQ(table.at("event_info_created"), JsonValue(created));
    EXPECT_EQ(table.at("event_info_submitted"), JsonValue(created + 2000));
    // Both depend on the clock and have just been checked, so they are taken out before the text
    // is compared.
    table.erase("event_info_created");
    table.erase("event_info_submitted");
    EXPECT_EQ(JsonSerializer::JsonEncode(table),
              R"({"app_session_id":"12", "event_info_created_ntp":7, "event_info_timezone_offset":-3, )"
              R"("event_info_type":"any", "game_admob_id":"", "game_player_id":"p", "game_segment_id":"b", )"
              R"("game_session_id":"AB", "tovalo_sdk_version":""})");
}

TEST_F(Schemas, StayEmptyWhileAnalyticsIsOff)
{
    game.analyticsEnabled = false;
    // Even the common values are missing, and nothing complains.
    EXPECT_THAT(GenericEvent().GetDataDictionary(), IsEmpty());
    EXPECT_THAT(GameLoadedSchema(1, true).GetDataDictionary(), IsEmpty());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Schemas, SendOnlyWhatTheValidatorLetsPass)
{
    std::vector<std::string> asked;
    BaseSchema::IsValidEvent = [&](std::string_view key, const BaseSchema& schema, const std::string&) {
        // A report of a common value would itself have common values, and so on.
        EXPECT_EQ(schema.EventName().empty(), asked.size() < 6);
        asked.emplace_back(key);
        return key != "game_item_value";
    };
    ClosedSchema schema("any");
    ASSERT_THAT(asked, SizeIs(6));
    schema.SetDictValue(Wire.GameItemValue, 3);
    schema.SetDictValue(Wire.GameItemType, std::optional<std::string>());
    // A refused value reads as 0, as if it had never been set, while the raw table keeps the 3.
    EXPECT_EQ(schema.GetDictValue(Wire.GameItemValue), 0);
    EXPECT_EQ(schema.GetRawDataDictionary().at("game_item_value"), JsonValue(3));
    // A missing value is not stored even in the raw table; it leads to a complaint that names the
    // schema and the key.
    EXPECT_FALSE(schema.GetRawDataDictionary().contains("game_item_type"));
    EXPECT_THAT(complaints, ElementsAre("SetDictValue() null object was passed: any -> game_item_type"));

    BaseSchema::IsValidEvent = [](auto&&...) { return false; };
    // The report of an error gets through although the validator refuses everything. Otherwise a
    // refusal could never be reported.
    EXPECT_EQ(EventInfoErrorSchema({.key = "k"}).GetDictValue(Wire.AppActionContext), "k");
}

TEST_F(Schemas, ShareTheJoinIdOfTheLatestOpening)
{
    // Two schemas share the name "shop_open" and one is called otherwise; the id belongs to the
    // name and not to the object.
    GenericEvent first = Named("shop_open"), second = Named("shop_open"), other = Named("shop_closed");
    first.SetAsNewInstance();
    const std::string before = JoinId(first);
    other.SetAsNewInstance();
    second.SetAsNewInstance();
    EXPECT_THAT(before, SizeIs(36));
    // Opening second gave the name a new id, so first now answers with that one too. The opening
    // of "shop_closed" did not affect it.
    EXPECT_NE(JoinId(first), before);
    EXPECT_EQ(JoinId(first), JoinId(second));
    EXPECT_NE(JoinId(first), JoinId(other));

    PlayerPopupSchema neverOpened("PopUp never opened");
    // Without an opening there is no id: the answer is empty and a complaint names the class.
    EXPECT_EQ(JoinId(neverOpened), "");
    EXPECT_THAT(complaints[0], HasSubstr("no join key for class: PlayerPopupSchema"));
}

TEST_F(Schemas, TakeUpToFiveValuesOfEachType)
{
    game.level = 4;
    game.levelAttemptCount = 2;
    GenericEvent event;
    event.SetEventName("any");
    event.SetAsNewInstance();
    event.SetStringParam(0, "a");
    // 4 is the last valid index, as each type has places 0 to 4.
    event.SetIntParam(4, 3);
    event.SetFloatParam(0, 1.5f);
    event.SetBoolParam(0, true);
    // Not a number has no form in JSON. It is dropped without a complaint, and generic_float_1 is
    // missing below.
    event.SetFloatParam(1, std::numeric_limits<float>::quiet_NaN());
    EXPECT_THAT(complaints, IsEmpty());
    // One past the end: complained about and not stored.
    event.SetIntParam(5, 3);
    EXPECT_THAT(complaints, ElementsAre("unhandled index: [5] param: 3"));
    EXPECT_EQ(Own(std::move(event)),
              R"({"game_level_value":4, "game_stage_count":2, "game_stage_id":"", )"
              R"("game_stage_value":0, "generic_bool_0":true, "generic_float_0":1.5, "generic_int_4":3, )"
              R"("generic_string_0":"a"})");
}

TEST_F(Schemas, SayWhatTheCatalogueSays)
{
    game.bootCount = 3;
    // Differs from level on purpose: the expected texts show which schemas take the last active
    // level, 7, and which the current one, 8.
    game.lastActiveLevel = 7;
    game.level = 8;
    game.isStageActive = true;
    game.stageFrameRate = 59.5f;

    AdSchema ad = AdBannerSchema("MAX");
    // A count or load time of 0 and an empty request id leave no key behind.
    ad.SetStackCount(0);
    ad.SetLoadTime(0);
    ad.SetRequestId("");
    ad.SetInteractionRewarded();
    ad.SetAdData("data");
    // Goes to the same key as SetAdData, and the later call replaces "data".
    ad.SetAdOpportunityId("wins");

    using Progress = LevelProgress::State;
    // Scores are rounded to three places: 0.12345 becomes 0.123 and 0.0005 becomes 0.001. A load
    // time of 2147483648 is one more than a 32-bit int can hold and is sent as -1. A location is
    // left out if there is none. A level that was quit tells neither play time nor frame rate,
    // although a duration was given; a failed one tells both.
    const std::pair<std::string, std::string> cases[] = {
        {Own(std::move(ad)), R"({"app_ad_context":"MAX", "app_ad_data":"wins", "app_ad_type":"rewarded"})"},
        {Own(SocialPopupImpressionSchema(true)), R"({"game_boot_count":3, "game_popup_shown":true})"},
        {Own(AdRewardSchema("MAX", {})),
         R"({"app_ad_context":"MAX", "game_level_value":7, "game_stage_context":"during", "game_stage_value":0})"},
        {Own(AdOpenSchema("")), R"({"app_ad_context":"admob", "app_ad_unit_format":"Open"})"},
        {Own(AdInterstitialOpportunitySchema({}, 0.12345, 0.5)),
         R"({"app_ad_player_score":0.123, "app_ad_threshold_value":0.5, "game_level_value":8, "game_stage_value":0})"},
        {Own(AdInterstitialOpportunitySchema("x", 0.0005, 0)),
         R"({"app_ad_location":"x", "app_ad_player_score":0.001, "app_ad_threshold_value":0, "game_level_value":8, )"
         R"("game_stage_value":0})"},
        {Own(AdImpressionUnifiedSchema({.bid = 0, .loadTime = 2147483648})),
         R"({"app_ad_load_time":-1, "app_ad_publisher_revenue":0, "game_level_value":7, )"
         R"("game_stage_context":"during", "game_stage_value":0})"},
        {Own(BankTransactionSchema("coins", 5, 12, {}, "prize")),
         R"({"app_action_context":"prize", "app_action_value":5, "game_currency_balance":12, )"
         R"("game_currency_type":"coins"})"},
        {Own(GameLevelProgressSchema({.level = 1, .state = Progress::QUIT, .playDuration = 5})),
         R"({"game_level_value":1, "game_stage_context":"quit", "game_stage_count":0, "game_stage_value":0})"},
        {Own(GameLevelProgressSchema({.level = 1, .state = Progress::FAIL, .stageId = "s", .playDuration = 5})),
         R"({"app_ad_time":0, "app_frame_rate":59.5, "app_play_time":5, "game_level_value":1, )"
         R"("game_stage_context":"fail", "game_stage_count":0, "game_stage_id":"s", "game_stage_value":0})"},
        {Own(PushNotificationStatusSchema(PushNotificationAcceptance::TURNED_OFF)),
         R"({"app_action_context":"turned_off"})"},
        {Own(SessionSchema(SessionState::ENDED)),
         R"({"app_action_context":"ENDED", "app_ad_time":0, "app_play_time":0, "game_backend":""})"},
    };
    for (const auto& [told, expected] : cases)
        EXPECT_EQ(told, expected);

    std::string faulty;
    // Each of these letters takes two bytes in UTF-8, so the text has 600 bytes. The limit of 512
    // counts bytes, not letters, and leaves 256 whole ones.
    for (int i = 0; i < 300; ++i)
        faulty += "é";
    EXPECT_EQ(EventInfoErrorSchema({.value = faulty}).GetDictValue(Wire.AppActionBody), faulty.substr(0, 512));
}

TEST_F(Schemas, AddToTheInstallWhatComesLater)
{
    AppInstallSchema install;
    // The attribution id is not known yet, so this first call leaves the value empty; calling
    // again once it has arrived fills it in.
    install.UpdateAppsFlyerID();
    EXPECT_EQ(install.GetDictValue(Wire.GameAppsFlyerID), "");
    game.attributionId = "id";
    game.country = "DE";
    install.UpdateAppsFlyerID();
    install.UpdateCountryCode();
    EXPECT_EQ(install.GetDictValue(Wire.GameAppsFlyerID), "id");
    EXPECT_EQ(install.GetDictValue(Wire.GameDeviceCountry), "DE");
    // Already there without an update of its own, unlike the id and the country.
    EXPECT_EQ(install.GetDictValue(Wire.GameDeviceScreenWidth), 540);
}
