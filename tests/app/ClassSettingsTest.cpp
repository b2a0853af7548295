/*
 * Starts the built game with one published setting that is out of range or names something wrong,
 * has a class played to its end, and searches the log for the sentence about it. The cases differ
 * only in their Mistake, whose parts go into the script and into the search. Two further tests
 * stand apart: one taps a mark on a paper and waits for the same mark to be chosen, the other
 * works in the test's own process, with a craft set and a stack of cards that are too small for
 * the children who come.
 */
#include "minigames/crafts/ArtsAndCraftController.h"
#include "minigames/hall/StudentInformation.h"
#include "tests/app/Play.h"
#include "tests/Complaints.h"
#include "tests/minigames/DayWith.h"
#include "tests/TestResources.h"
#include "tests/WholeGame.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

// What nobody can play is bent to the nearest that somebody can, and the log says so once. Whatever is wanted, a class
// comes to its end.

namespace {

struct Mistake {
    std::string day; // the first lines of a script
    // The rest of a publish line, after the group TilbaGameSettings: a name, a space and its JSON.
    std::string setting;
    // Searched for as it stands, so the numbers must be written as the log writes them: 3e38 in
    // the setting is 3e+38 here.
    std::string told;
};

class ClassSettings : public testing::TestWithParam<Mistake> { };

// Ends with a newline, as the other pieces do, so that lines can be joined to it without a
// thought.
const std::string Player = R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender female
give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE
)";
const std::string FirstDay = Player + "give BUCKET_GAMEPLAY selected_catagory GENERALKNOWLEDGE\n";
// Has no selected_catagory, unlike FirstDay, and waits for the home screen before anybody teaches.
const std::string FirstEvening =
    Player + "give BUCKET_GAME_CORE progress_manager_level_index 1\nwait HomeScreen(Clone)\n";

} // namespace

TEST_P(ClassSettings, ThatNobodyCanPlayAreBentToTheNearestThatSomebodyCan)
{
    const Mistake& mistake = GetParam();
    // The setting is published before the lines of the day, because these may already wait for a
    // screen, as FirstEvening does.
    const Outcome day = Play("publish TilbaGameSettings " + mistake.setting + "\n" + mistake.day + "teach 1 anyhow\n");
    EXPECT_EQ(day.exitCode, 0) << mistake.setting << day.log;
    const std::size_t first = day.log.find(mistake.told);
    EXPECT_NE(first, std::string::npos) << mistake.told << day.log;
    // Searches again from one character after the first hit. Where the first search found nothing,
    // npos + 1 wraps round to 0, so the whole log is searched once more in vain, and only the
    // expectation above fails.
    EXPECT_EQ(day.log.find(mistake.told, first + 1), std::string::npos) << mistake.told;
}

// The empty first argument leaves the tests without a prefix. NameFrom makes their names of the
// setting, and turns EconomySettings {"upgradeBaseCost":-4000} into
// EconomySettings_upgradeBaseCost_4000_. Signs are lost on the way, so two settings must differ in
// a letter or a digit.
INSTANTIATE_TEST_SUITE_P(
    , ClassSettings,
    testing::Values(Mistake{"class CLEAN_BLACKBOARD\n", R"(MiniGameSettings {"cleanBlackboardClearThreshold":1})",
                            "cleanBlackboardClearThreshold is 1, and 0.99 is played."},
                    Mistake{"class HALL_MONITOR\n", R"(MiniGameSettings {"hallMonitorGoodInformationPercentage":80})",
                            "hallMonitorGoodInformationPercentage is 80, and 1 is played."},
                    Mistake{FirstEvening, R"(EconomySettings {"upgradeBaseCost":-4000})",
                            "upgradeBaseCost is -4000, and 0 is played."},
                    Mistake{"class MARKING_TEXT\n", R"(MiniGameSettings {"markThePaperStudents":99999999})",
                            "markThePaperStudents is 99999999, and 20 is played."},
                    Mistake{"class MARKING_TEXT\n", R"(MiniGameSettings {"markingRecognizerDelay":3e38})",
                            "markingRecognizerDelay is 3e+38, and 5 is played."},
                    Mistake{"class MARKING_TEXT\n",
                            R"(DifficultyManagerSettings {"minDifficulty":70,"maxDifficulty":60,"range":[)"
                            R"({"clientId":"HARD","maxValue":60},{"clientId":"VERY_HARD","maxValue":60}]})",
                            "minDifficulty is 70, and 60 is played."},
                    Mistake{"class CHEATING\n", R"(MiniGameOrder {"unlockOrder":["CHAETING","CHEATING"]})",
                            "The settings name 'CHAETING', which this version doesn't know"},
                    Mistake{FirstDay,
                            R"(MiniGameOrder {"levelOrder":[{"miniGameOrder":["BREAK_UP_FIGHT","PUNISHING"]}]})",
                            "The settings name PUNISHING among the classes"}),
    [](const auto& mistake) { return NameFrom(mistake.param.setting); });

TEST(MarkingWithButtons, LeavesTheMarkThatWasTapped)
{
    const auto mark = [](const std::string& tapped, const std::string& other) {
        const Outcome paper =
            Play(R"(publish PostTilbaGameSettings paperQuestionBoxSettings {"useSelectionButtons":true}
give BUCKET_FTUE seen_marking_ftue 1
class MARKING_TEXT
tap Play
wait Buttons/Tick
pass 2
tap Buttons/)" + tapped
                 + "\nwait Chosen/" + tapped + " 1\ngone Chosen/" + other + " 0.1\nquit\n");
        EXPECT_EQ(paper.exitCode, 0) << paper.log;
    };
    // Both ways round, since a game that chose Tick whatever was tapped would pass the first call
    // alone.
    mark("Tick", "Cross");
    mark("Cross", "Tick");
}

TEST(ClassContent, OfWhichThereIsTooLittleComesAgain)
{
    const TempFolder data;
    const WholeGame game(data, &GiveDayWith<MiniGameTypes::MARKING_ARTSANDCRAFT>);
    BucketFTUE::SetSeenArtsAndCraftsFtue(true);
    const Complaints complaints;

    CraftData set;
    ReadRecord(R"({ "clientID": "hat", "templateAGrade": "Prefabs/Crafts/Robot",
                    "templateCGrade": ["Prefabs/Crafts/RobotBite"] })",
               set);
    StageModelData pieces(set);
    int bad = 0;
    // Six children draw from a set of one good and one bad piece, so pieces must come again, and
    // still half of the children get a bad one.
    for (int child = 0; child < 6; ++child)
        bad += pieces.GetRandomCraftGradeAndModel().grade == CraftGrade::GRADE_F;
    EXPECT_EQ(bad, 3);

    const TestResources resources;
    resources.Add("StudentInformation/Cards", R"([{ "localisationKey": "excuse", "severity": "LET_GO" }])");
    StudentInformationManager cards;
    // The only card is of the kind LET_GO, and the other kind is asked for. The card comes all the
    // same, both times.
    for (int child = 0; child < 2; ++child)
        EXPECT_EQ(cards.GetInformationOfType(StudentInformation::Severity::SEND_TO_PRINCIPLE).localisationKey,
                  "excuse");

    // ElementsAre wants exactly these two, in this order: the cards fell short in both rounds, and
    // yet that is told once.
    EXPECT_THAT(complaints,
                testing::ElementsAre(HasSubstr("The craft set hat has fewer pieces than there are children."),
                                     HasSubstr("There is no card of one kind about the children in the hall.")));
}
