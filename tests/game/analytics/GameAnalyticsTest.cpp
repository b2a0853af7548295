/*
 * Checks which analytics events leave the game, and with which values. The fixture gives Riredara
 * a SentSchemas that collects events instead of uploading them. The tests raise gameplay events or
 * call the senders directly, then compare what was collected, either as short lines from Sent() or
 * as JSON from SentBytes(). Both empty the collection, so a test can ask in stages. Config, facts
 * and the validity check are globals, set by the constructor and undone by the destructor.
 */
#include "game/analytics/GameAnalytics.h"

#include "analytics/reports/AnalyticsDataPacketManager.h"
#include "boot/AudioAccess.h"
#include "boot/CoreEvents.h"
#include "boot/GameCoreServices.h"
#include "boot/HapticsAccess.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/fields/ComponentTypes.h"
#include "game/analytics/AnalyticsObjectBase.h"
#include "game/analytics/ConnectionLostAnalyticEvent.h"
#include "game/analytics/PlayerInfoPacket.h"
#include "game/cosmetics/ItemInventory.h"
#include "game/records/GameBuckets.h"
#include "game/reports/ProjectAnalyticsManager.h"
#include "game/sheets/DataSheetAnalytics.h"
#include "game/stage/Classroom.h"
#include "game/startup/Milestones.h"
#include "game/vocabulary/GameplayEvents.h"
#include "kit/AllComponents.h"
#include "progress/ProgressManager.h"
#include "screens/home/SettingsPopUp.h"
#include "tests/analytics/RunningGame.h"
#include "tests/analytics/SentSchemas.h"
#include "tests/savedata/SavedGame.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A game whose player does things worth telling.
class GameAnalytics : public SavedGame {
protected:
    GameAnalytics()
    {
        ListAllComponents();
        m_config.m_analytics.m_enabled = true;
        // QXConfig is given the address of a member, so what a test sets through
        // QXConfig::Analytics() lands in m_config and ends with it.
        QXConfig::Use(&m_config);
        GameFacts::Source = [] { return GameFacts{.analyticsEnabled = true}; };
        // Takes whatever arguments there are and accepts the event, so the tests need no parameter
        // definitions.
        BaseSchema::IsValidEvent = [](auto&&...) { return true; };
        Riredara::Analytics.Initialise(events);
        Riredara::Audio.Initialise(audio);
        Riredara::Haptics.Initialise(m_haptics);
    }
    ~GameAnalytics() override
    {
        // The globals are cleared in the destructor's body, which runs before the members are
        // destroyed, so none of them is left pointing into this fixture when the next test starts.
        Riredara::Clear();
        BaseSchema::IsValidEvent = nullptr;
        GameFacts::Source = nullptr;
        QXConfig::Use(nullptr);
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketGameplay>());
        return setup;
    }

    // Each event that was sent since the last question, with its own values.
    std::vector<std::string> Sent()
    {
        // std::exchange leaves the list empty, so each question tells only what came after the one
        // before. The values follow in the order of their keys, bools first, then floats, ints and
        // strings, and an empty string shows as two spaces in a row.
        std::vector<std::string> lines;
        for (const JsonTable& event : std::exchange(events.sent, {})) {
            std::string line = *event.at("event_info_type").As<std::string>();
            for (const auto& [key, value] : event)
                if (key.starts_with("generic_") || key == "very_long_string")
                    line += " " + JsonSerializer::ToText(value).value();
            lines.push_back(line);
        }
        return lines;
    }

    // The same as their receivers read it.
    std::string SentBytes()
    {
        std::string lines;
        for (JsonTable event : std::exchange(events.sent, {})) {
            // Only the event's name, the numbered fields and the long string are compared. The
            // table is a copy, so the rest can be struck out of it.
            std::erase_if(event, [](const auto& value) {
                return !value.first.starts_with("generic_") && value.first != "event_info_type"
                    && value.first != "very_long_string";
            });
            lines += JsonSerializer::JsonEncode(event) + "\n";
        }
        return lines;
    }

    struct Sound : AudioAccess {
        bool SFXEnabled() const override { return isOn; }
        bool isOn = true;
    };

    World world;
    SentSchemas events;
    Sound audio;

private:
    QXConfig m_config;
    HapticsAccess m_haptics;
};

} // namespace

TEST_F(GameAnalytics, TellsWhatThePlayerDoes)
{
    // The manager has to exist before the events are raised, as it is what turns them into
    // reports.
    ProjectAnalyticsManager::Instance();
    SceneObject* const settings = SceneObject::Create("Settings");
    auto* const popUp = settings->Add<SettingsPopUp>();
    // The first round leaves the sound alone, the second flips it while the pop-up is open. The
    // first value tells whether it changed, the second how it stands at closing: False True, then
    // True False.
    for (const bool changes : {false, true}) {
        CoreEvents::PopupShown.Raise(popUp);
        audio.isOn ^= changes;
        CoreEvents::PopupClosed.Raise(popUp);
    }
    EXPECT_THAT(Sent(), ElementsAre("settings False True False", "settings True False False"));

    using enum ChoiceContext;
    GameplayEvents::CharacterSelectConfirmed.Raise(TeacherType::Female, true);
    GameplayEvents::ClassroomSelected.Raise(QuestionCategory::FOOD);
    // The same LET_GO is told as GO_EARLY at the start and as GO once a PAT_DOWN has come. The
    // choices go out together in one event when the game is finished, with the category of the
    // classroom selected before.
    for (const ChoiceContext choice : {LET_GO, PAT_DOWN, LET_GO, SPRAY, SLIME})
        GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::BODY_SCAN, choice, 0);
    GameplayEvents::MiniGameFinished.Raise(MiniGameTypes::BODY_SCAN);
    EXPECT_THAT(Sent(),
                ElementsAre("character Female", "mini_game_action FOOD BODY_SCAN GO_EARLY, PAT, GO, SPRAY, SLIME"));
    complaints.clear(); // of a lesson without a class

    BucketGameplay::SetUnlockedShopCosmetics({"hat"});
    // In the first round two purchases are counted, and scarf and tie are new against the hat that
    // was unlocked at opening. In the second all three are unlocked from the start, so the count
    // is 0 and the list of new ones is empty.
    for (const int bought : {2, 0}) {
        GameplayEvents::OnShopOpened.Raise(CosmeticCategory::STUDENT, false);
        for (int i = 0; i < bought; ++i)
            GameplayEvents::CosmeticPurchasedWithCoins.Raise("scarf");
        GameplayEvents::StudentCosmeticUpdated.Raise("tie");
        ItemInventory::ItemEquipped.Raise("hat", "");
        BucketGameplay::SetUnlockedShopCosmetics({"hat", "scarf", "tie"});
        GameplayEvents::OnShopClosed.Raise(CosmeticCategory::STUDENT);
    }
    EXPECT_THAT(Sent(),
                ElementsAre("shop_open False STUDENT", "shop_closed True 0 2 STUDENT hat scarf,tie STUDENT",
                            "shop_open False STUDENT", "shop_closed False 0 0 STUDENT hat  STUDENT"));
    EXPECT_THAT(complaints, IsEmpty());
}

// Years of tables rely on which value stands under which number.
TEST_F(GameAnalytics, NumbersTheValuesAsTheirReceiversKnowThem)
{
    QXConfig::Analytics().m_enabled = false; // nothing of the player, which the next test looks at
    ProjectAnalyticsManager::Instance();
    SceneObject::Create("Settings")->Add<SettingsPopUp>();
    CoreEvents::PopupClosed.Raise(World::Get().FindFirst<SettingsPopUp>());
    GameplayEvents::CharacterSelectConfirmed.Raise(TeacherType::Male, true);
    GameplayEvents::MinigameInteraction.Raise(MiniGameTypes::CHEATING, ChoiceContext::RELEASED, 0);
    GameplayEvents::MiniGameFinished.Raise(MiniGameTypes::CHEATING);
    GameplayEvents::OnHomeScreenActive.Raise();
    GameplayEvents::OnShopOpened.Raise(CosmeticCategory::TEACHER, true);
    GameplayEvents::RVCosmeticUnlocked.Raise("hat");
    GameplayEvents::OnShopClosed.Raise(CosmeticCategory::TEACHER);
    GameplayEvents::OnClassroomUpgradeShopClosed.Raise(true, "up", "bought", "video", "viewed", R"(["unlocked"])");
    GameplayEvents::OnChristmasPopupClosed.Raise("video", "button", true);
    CurrencyAnalyticsEvents::SendSpent(3, "coin", CurrencyAnalyticsEvents::SpendContext::BOUGHT_LESSON);
    GameAnalyticsEvents::SendGameStart();
    GameAnalyticsEvents::SendGameEnd();
    StageAnalyticsEvents::SendStageEnd();
    MilestoneAnalyticsEvents::SendMilestone(MilestoneAnalyticsEvents::MilestoneContext::FTUE_SESSION_START, false);
    SceneObject::Create("Connection")->Add<ConnectionLostAnalyticEvent>();
    std::vector<Classroom*> rooms;
    for (const std::string lesson : {"FOOD", "SPORT", "SCIENCE"}) {
        const std::string text = R"({ "components": [ { "type": "Classroom", "m_category": ")" + lesson + R"(" } ] })";
        rooms.push_back(Template::FromText(text, lesson)->Instantiate()->Get<Classroom>());
        // The size counts the room just added, so the wages are 10, 20 and 30. SPORT is taken
        // below: generic_int_0 is its 20, generic_string_0 its name, and the two others follow in
        // the order offered.
        rooms.back()->AssignValue({0, static_cast<int>(rooms.size()) * 10}, false);
    }
    LessonAnalyticsEvents::SendLessonSelectionStarted(rooms);
    LessonAnalyticsEvents::SendLessonSelectionEnded(QuestionCategory::SPORT, true);
    DataSheetAnalytics::ParseSuccess("1.2", "shop", 4);
    DataSheetAnalytics::ParseError("torn", "1.3", "shop");
    ProgressManager progress;
    GameCoreServices core{&progress};
    Riredara::GameCore.Initialise(core);
    ShopCosmeticAnalytics({.id = "hat", .type = "TEACHER", .cost = 5, .remainingBalance = 6, .isRandomUnlock = true})
        .Close();
    // The raw text opens with a line break, hence the one put in front. The lines stand in the
    // order of the calls above, so a call added in between needs its line at the same place.
    EXPECT_EQ("\n" + SentBytes(), R"(
{"event_info_type":"settings", "generic_bool_0":true, "generic_bool_1":true, "generic_bool_2":false}
{"event_info_type":"character", "generic_string_0":"Male"}
{"event_info_type":"mini_game_action", "generic_string_0":"", "generic_string_1":"CHEATING", "generic_string_2":"RELEASE"}
{"event_info_type":"home_screen_impressions"}
{"event_info_type":"shop_open", "generic_bool_0":true, "generic_string_0":"TEACHER"}
{"event_info_type":"shop_closed", "generic_bool_0":false, "generic_int_0":1, "generic_int_1":0, "generic_string_0":"TEACHER", "generic_string_1":"", "generic_string_2":"", "generic_string_3":"TEACHER"}
{"event_info_type":"upgrade_clasroom_closed", "generic_bool_0":true, "generic_string_0":"up", "generic_string_1":"bought", "generic_string_2":"video", "generic_string_3":"viewed", "very_long_string":"[\"unlocked\"]"}
{"event_info_type":"christmas_popup", "generic_bool_0":true, "generic_string_0":"video", "generic_string_1":"button"}
{"event_info_type":"currency_spent", "generic_int_0":3, "generic_string_0":"coin", "generic_string_1":"bought_lesson"}
{"event_info_type":"game_start"}
{"event_info_type":"game_won"}
{"event_info_type":"stage_won"}
{"event_info_type":"milestone", "generic_bool_0":false, "generic_float_0":5, "generic_string_0":"ftue_tutorial_first_session_start"}
{"event_info_type":"connection_lost"}
{"event_info_type":"lesson_select", "generic_bool_0":true, "generic_int_0":20, "generic_string_0":"SPORT", "generic_string_1":"FOOD", "generic_string_2":"SCIENCE"}
{"event_info_type":"shop_data_sheet", "generic_bool_0":true, "generic_int_0":4, "generic_string_1":"1.2", "generic_string_2":"1.0.0", "generic_string_3":"shop"}
{"event_info_type":"shop_data_sheet", "generic_bool_0":false, "generic_string_0":"torn", "generic_string_1":"1.3", "generic_string_2":"1.0.0", "generic_string_3":"shop"}
{"event_info_type":"shop_cosmetic", "generic_bool_0":false, "generic_bool_1":true, "generic_int_0":5, "generic_int_1":6, "generic_int_2":0, "generic_int_3":0, "generic_string_0":"TEACHER", "generic_string_1":"hat"}
)");
}

TEST_F(GameAnalytics, TakesAlongWhatThePlayerHas)
{
    PublisherSettings settings("{}");
    settings.resources.Add("FirebaseConfigs/TilbaGameSettings", R"({ "cosmeticSettings": {
        "maleCosmeticUnlockOrder": ["tie"], "femaleCosmeticUnlockOrder": ["hat"] } })");
    QXConfig::Analytics().m_enabled = true;
    // The female list holds the hat and the male list the tie, so only the hat may show up, as
    // false because it is not unlocked.
    BucketGameplay::SetSelectedTeacherCharacterGender("female");
    CurrencyAnalyticsEvents::SendEarned(7, "coin", CurrencyAnalyticsEvents::EarnContext::ADS_LEVEL_END);
    StageAnalyticsEvents::SendStageStart();
    const std::string player = R"( {"player_info":{"currencies":[],"avialableSkins":{"hat":false},"lessons":{}}})";
    EXPECT_THAT(Sent(), ElementsAre("currency_earned 7 coin ads_level_end" + player, "stage_start" + player));

    // Switched off, the packet gives an empty text, which keeps player data out of the comparison
    // in the test above.
    QXConfig::Analytics().m_enabled = false;
    EXPECT_EQ(AnalyticsPacketManager::GetPacketString<PlayerInfoPacket>(), "");
}

TEST_F(GameAnalytics, TellsOfEachFirstStepOnce)
{
    using enum MilestoneAnalyticsEvents::MilestoneContext;
    // The mark under ftue_splash_end has to outlast the save and restart. The fixture's events
    // keep what both runs sent, yet a single line is expected.
    for (int run = 0; run < 2; ++run) {
        MilestoneAnalyticsEvents::SendMilestoneOnce(FTUE_SPLASH_END, "ftue_splash_end");
        SaveAndStartAgain();
    }
    EXPECT_THAT(Sent(), ElementsAre("milestone True 4 ftue_tutorial_splashcreen_end"));
}

TEST_F(GameAnalytics, TellsWhichLessonWasTaken)
{
    std::vector<Classroom*> rooms;
    for (int wage = 1; wage <= 3; ++wage) {
        rooms.push_back(SceneObject::Create("Room")->Add<Classroom>());
        rooms.back()->AssignValue({0, wage * 10}, false);
    }
    LessonAnalyticsEvents::SendLessonSelectionStarted(rooms);
    // None of the rooms was given SPORT, so no wage is told and the lessons of all three are
    // listed. The second end, with false, tells nothing but that.
    LessonAnalyticsEvents::SendLessonSelectionEnded(QuestionCategory::SPORT, true);
    LessonAnalyticsEvents::SendLessonSelectionEnded(QuestionCategory::SPORT, false);
    EXPECT_THAT(
        Sent(),
        ElementsAre("lesson_select True GENERALKNOWLEDGE GENERALKNOWLEDGE GENERALKNOWLEDGE", "lesson_select False"));
}

TEST(AnalyticsDataPackets, FillTablesByTheirNames)
{
    struct Packet : AnalyticsDataPacketBase {
        void FillHashTable(JsonTable& table) const override { table["value"] = value; }
        // Resetting gives 1 so that it can be told from the starting 0 and from the 2 set below.
        void ResetValues() override { value = 1; }
        int value = 0;
    };
    // This is a reference to the manager's own packet, so the 2 set on it is what the table shows.
    // The name nobody belongs to no packet and is passed over.
    auto& packet = AnalyticsDataPacketManager::GetPacket<Packet>();
    packet.value = 2;
    EXPECT_EQ(AnalyticsDataPacketManager::GetHashTableFromKeys({FullTypeName<Packet>(), "nobody"}),
              (JsonTable{{"value", 2}}));
    AnalyticsDataPacketManager::ResetPacket<Packet>();
    EXPECT_EQ(AnalyticsDataPacketManager::GetFullHashTable(), (JsonTable{{"value", 1}}));
}
