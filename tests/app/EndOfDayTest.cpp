/*
 * Plays the last class of a day in the built game, then the choice between punishing and letting
 * go, the wage, and the next morning. LastClass and the pieces after it are parts of one script,
 * and the tests join them in the order of the day, since each goes on where the one before has
 * led. What is to be punished, and with which numbers, comes from a remote_config.json that is put
 * into the player's folder before the start. The last test leaves the sinners alone and tries the
 * needle of the earnings.
 */
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameTypes.h"
#include "tests/app/Play.h"

#include <gmock/gmock.h>

// Four sinners stand between the last class of a day and its results.

namespace {

// Indices count from 0: stage 2 is the last of the three classes in savedList, and level 3 is the
// fourth day, which is why NextMorning looks for "Day 5".
constexpr const char* LastClass = R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender female
give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE
give BUCKET_GAMEPLAY selected_catagory GENERALKNOWLEDGE
give BUCKET_GAMEPLAY mini_game_order {"savedList":[0,1,4]}
give BUCKET_GAME_CORE progress_manager_level_index 3
give BUCKET_GAME_CORE progress_manager_stage_index 2
give BUCKET_FTUE seen_marking_ftue 1
)";

// Twice, and the second time on whatever has come there meanwhile.
std::string Press(const std::string& button, const std::string& place)
{
    // The second tap goes by coordinates, because a tap by name fails the script as soon as no
    // active object has that name.
    return "tap " + button + "\ntap " + place + "\n";
}

std::string ToTheSinners()
{
    const std::string paper = PlayPart("paper.txt");
    return "wait StartScreen(Clone) 15\npass 1\ntap Play\n" + paper + paper + paper + "wait Decision/Punish\npass 1\n";
}

std::string CollectWage()
{
    return "wait LevelCompleteScreen(Clone) 30\nwait Collect\npass 1\n" + Press("Collect", "270 90")
        + "wait Continue 30\npass 0.5\n" + Press("Continue", "270 90");
}

// The count of punishments is 1 for those who are let go as well, as both ways through the evening
// end with these lines.
constexpr const char* NextMorning =
    "wait HomeScreen(Clone) 30\npass 1\ntext \"Day 5\"\nsaved BUCKET_GAMEPLAY number_of_punishments_played 1\n";

struct Punished {
    PunishmentType type;
    std::string touches; // until the wage is collected
};

class EndOfDay : public testing::TestWithParam<Punished> { };

} // namespace

TEST_P(EndOfDay, PunishesAndGoesHome)
{
    const TempFolder player;
    // The stream is a temporary, so the file is written and closed at the end of this statement,
    // before the game starts and reads it. The order names a single punishment, which makes it the
    // one that is due.
    std::ofstream(player / "remote_config.json")
        << R"({ "PostTilbaGameSettings": { "punishmentOrder": [")" << NameOf(GetParam().type) << R"("] } })";
    // A film comes between the decision and the punishment. The touches go to fixed places on the
    // screen, so they have to wait until it is gone.
    const Outcome day = Play(LastClass + ToTheSinners() + Press("Decision/Punish", "398 90")
                                 + "gone FakeAdsRewardVideo(Clone) 20\npass 2\n" + GetParam().touches + NextMorning,
                             player / "");
    EXPECT_EQ(day.exitCode, 0) << day.log;
}

// Three cases touch the screen themselves and then collect the wage. HANG_STUDENTS leaves all of
// it to teach, the wage too: NextMorning follows it directly and waits for the home screen.
INSTANTIATE_TEST_SUITE_P(
    , EndOfDay,
    testing::Values(
        Punished{PunishmentType::TRAPDOOR,
                 "tap Button1\ntap 69 86\ntap Button2\ntap 203 86\ntap Button4\ntap 471 86\n" + CollectWage()},
        Punished{PunishmentType::PIES,
                 "tap 205 530\ntap 205 530\npass 1.5\ntap 60 530\npass 1.5\ntap 340 470\npass 1.5\ntap 480 530\n"
                 "pass 1.5\ntap 270 700\n"
                     + CollectWage()},
        Punished{PunishmentType::SLIME,
                 "drag 270 500 60 500 480 500 6\ntap 270 500\ndrag 270 500 60 500 480 500 9\n" + CollectWage()},
        Punished{PunishmentType::HANG_STUDENTS, "teach 1 well\n"}), // who finds the pegs
    [](const auto& punished) { return NameOf(punished.param.type); });

TEST(LastClass, IsFollowedByFourWhoAreLetGo)
{
    const Outcome day =
        Play(LastClass + ToTheSinners() + Press("Decision/LetGo", "142 90") + CollectWage() + NextMorning);
    EXPECT_EQ(day.exitCode, 0) << day.log;
}

namespace {

struct Mistake {
    const char* order; // the punishment that is due
    // A member of a JSON object without a comma, since the test puts one before it and a closing
    // brace after it.
    const char* setting; // that nobody could play
    const char* told; // in the log, once
};

class PunishmentSettings : public testing::TestWithParam<Mistake> { };

} // namespace

TEST_P(PunishmentSettings, ThatNobodyCanPlayAreBentToTheNearestThatSomebodyCan)
{
    const Mistake& mistake = GetParam();
    const TempFolder player;
    // The first case writes { "PostTilbaGameSettings": { "punishmentOrder": ["TRAPDOOR"],
    // "trapdoorsToDrop": 0 } }.
    std::ofstream(player / "remote_config.json") << R"({ "PostTilbaGameSettings": { "punishmentOrder": [")"
                                                 << mistake.order << R"("], )" << mistake.setting << " } }";
    const Outcome day =
        Play("class PUNISHING\nwait Decision/Punish 15\npass 1\ntap Decision/Punish\nteach 1 well\n", player / "");
    EXPECT_EQ(day.exitCode, 0) << mistake.setting << day.log;
    const std::size_t first = day.log.find(mistake.told);
    EXPECT_NE(first, std::string::npos) << mistake.told << day.log;
    EXPECT_EQ(day.log.find(mistake.told, first + 1), std::string::npos) << mistake.told;
}

// Each limit is tried from the side where it is passed: 0 trapdoors become 1, and 9 become 4. In
// the last two cases the number of pies is in order and the name is the mistake. They share their
// setting, so the order has to be part of the test's name, as in TICKLING_numberOfPies_2.
INSTANTIATE_TEST_SUITE_P(
    , PunishmentSettings,
    testing::Values(Mistake{"TRAPDOOR", R"("trapdoorsToDrop": 0)", "trapdoorsToDrop is 0, and 1 is played."},
                    Mistake{"TRAPDOOR", R"("trapdoorsToDrop": 9)", "trapdoorsToDrop is 9, and 4 is played."},
                    Mistake{"PIES", R"("numberOfPies": -1)", "numberOfPies is -1, and 0 is played."},
                    Mistake{"PIES", R"("numberOfPies": 5000)", "numberOfPies is 5000, and 20 is played."},
                    Mistake{"HANG_STUDENTS", R"("studentsToHang": -3)", "studentsToHang is -3, and 1 is played."},
                    Mistake{"HANG_STUDENTS", R"("studentsToHang": 5)", "studentsToHang is 5, and 4 is played."},
                    Mistake{"SLIME", R"("secondsOfSlime": 0)", "secondsOfSlime is 0, and 1 is played."},
                    Mistake{"SLIME", R"("secondsOfSlime": 86400)", "secondsOfSlime is 86400, and 120 is played."},
                    Mistake{"TICKLING", R"("numberOfPies": 2)",
                            "There is no punishment \"TICKLING\", which punishmentOrder names."},
                    Mistake{"NONE", R"("numberOfPies": 2)",
                            "There is no punishment \"NONE\", which punishmentOrder names."}),
    [](const auto& mistake) { return NameFrom(std::string(mistake.param.order) + mistake.param.setting); });

TEST(Needle, IsStoppedWhereNoBetterFactorComes)
{
    // The needle stands still, or has one factor only. A player who held out for a better one
    // would never stop it, and the class would not end.
    for (const std::string needle : {R"("needleSpeed":0)", R"("mults":[5])"}) {
        const Outcome day = Play("publish TilbaGameSettings earningsQTESettings {\"rewardQTEEveryXRounds\":1," + needle
                                 + "}\ngive BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\nteach 1 well\n");
        EXPECT_EQ(day.exitCode, 0) << needle << day.log;
    }
}
