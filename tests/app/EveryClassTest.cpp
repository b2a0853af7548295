#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameTypes.h"
#include "tests/app/Play.h"

#include <gtest/gtest.h>

#include <map>
#include <regex>

// A day with each kind of class: somebody plays his way through it, and it ends.
class EveryClass : public testing::TestWithParam<int> { };

namespace {

// The publisher tunes the ad after a class by its name, and counts what it earns.
const std::map<std::string, std::string> AdPlaces{{"PENCIL_SHARPENING", "PencilSharpening_Complete"},
                                                  {"ASK_THE_CLASS", "ClassClaim_Button"},
                                                  {"MARKING_TEXT", "MarkClaim_Button"},
                                                  {"MARKING_MISSING_TEXT", "MarkClaim_Button"},
                                                  {"MARKING_IMAGE_TEXT", "MarkClaim_Button"},
                                                  {"MARKING_DRAWING", "MarkClaim_Button"},
                                                  {"MARKING_ARTSANDCRAFT", "MarkClaim_Button"},
                                                  {"CHEATING", "CheatClaim_Button"},
                                                  {"CLEAN_BLACKBOARD", "CleanClaim_Button"},
                                                  {"BREAK_UP_FIGHT", "FightClaim_Button"},
                                                  {"HALL_MONITOR", "HallClaim_Button"},
                                                  {"BODY_SCAN", "ScanClaim_Button"}};

// What the player saw of the first results, how hard his next questions are, and the first place for an ad.
struct Day {
    int right = 0, all = 0;
    int difficulty = 0;
    std::string adPlace;
};

std::smatch Find(const std::string& text, const char* pattern)
{
    std::smatch found;
    EXPECT_TRUE(std::regex_search(text, found, std::regex(pattern))) << pattern;
    return found;
}

Day BeginWith(const std::string& kind, const std::string& how)
{
    const TempFolder player;
    const Outcome day = Play("publish TilbaGameSettings LevelSettings {\"showInterstitialBeforeResults\":true}\nclass "
                                 + kind + "\nteach 1 " + how + "\n",
                             player / "");
    EXPECT_EQ(day.exitCode, 0) << day.log;
    const std::smatch results = Find(day.log, "([0-9]+) of ([0-9]+) went right");
    const std::string ads = Read(player / "crash_reports.txt");
    const std::smatch next = Find(day.log, "class 2: .* at difficulty ([0-9]+)");
    return {std::stoi(results[1]), std::stoi(results[2]), std::stoi(next[1]),
            Find(ads, "TryToShowInterstitial: (\\w+)")[1]};
}

} // namespace

TEST_P(EveryClass, PraisesWhoDoesItRightAndNobodyElse)
{
    const std::string kind = NameOf(static_cast<MiniGameTypes>(GetParam()));
    const Day good = BeginWith(kind, "well"), bad = BeginWith(kind, "badly");
    EXPECT_EQ(good.right, good.all);
    EXPECT_TRUE(bad.right < bad.all || kind == "PUNISHING"); // which comes last, and has no results of its own
    EXPECT_EQ(bad.difficulty, 0);
    const auto place = AdPlaces.find(kind);
    EXPECT_TRUE(place == AdPlaces.end() || place->second == good.adPlace) << good.adPlace;
}

INSTANTIATE_TEST_SUITE_P(, EveryClass, testing::Range(0, static_cast<int>(MiniGameTypes::COUNT)),
                         [](const auto& kind) { return NameOf(static_cast<MiniGameTypes>(kind.param)); });
