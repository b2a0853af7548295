/*
 * Has the game killed by a line of its script, starts it again on the same data folder, and
 * compares what it shows with what was there before. Each Moment names a place for this: wayThere
 * leads to the kill, and kept holds the lines that must come true at the next start. The wild
 * plays are killed after random times instead. They read the purse out of each log and carry the
 * last one over into the check of the next run, so the player's folder has to outlive the single
 * plays.
 */
#include "tests/app/Play.h"

#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <random>
#include <utility>
#include <vector>

// Whenever the game is killed, the next start has what the purse has shown, and nobody teaches a class twice.

namespace {

struct Moment {
    // Becomes the test's name unchanged, so it must be unique and made of letters, digits and
    // underscores.
    const char* name;
    // Must end with a newline, since the kill is joined to it directly.
    std::string wayThere;
    const char* kept;
};

class Killed : public testing::TestWithParam<Moment> { };

// One wage is $180 here. After the film it is doubled, and TwoWages looks for $360.
constexpr const char* Wage = "wait StartScreen(Clone) 15\ntext \"Ask the class!\"\ntext \"$180\"\n";
// Asks for no sum: what must survive is that the player has been taught how to mark, which the
// script had set back to 0.
constexpr const char* TaughtToMark = "wait StartScreen(Clone) 15\nsaved BUCKET_FTUE seen_marking_ftue 1\n";
constexpr const char* TwoWages = "wait StartScreen(Clone) 15\ntext \"Ask the class!\"\ntext \"$360\"\n";
constexpr const char* NextDay = "wait HomeScreen(Clone) 15\ntext \"Day 2\"\ntext \"$252\"\n";
constexpr const char* DayAfterPunishments = "wait HomeScreen(Clone) 15\ntext \"Day 7\"\ntext \"$280\"\n";

// As a wild play tells it.
struct Purse {
    std::string line;
    // Pairs compare by their first part and then by their second, so class 1 of day 2 is later
    // than class 3 of day 1.
    std::pair<int, int> place; // the day, and its class
    long coins;
    int things;
};

std::vector<Purse> PursesIn(const std::string& log)
{
    std::vector<Purse> purses;
    std::istringstream lines(log);
    // Used again for each line. A line that matches only in part may leave numbers in it, but it
    // is kept only once all four have been read anew.
    Purse purse;
    while (std::getline(lines, purse.line))
        if (std::sscanf(purse.line.c_str(), "On day %d, class %d, the purse shows %ld coins beside %d things",
                        &purse.place.first, &purse.place.second, &purse.coins, &purse.things)
            == 4)
            purses.push_back(purse);
    return purses;
}

} // namespace

TEST(WildPlays, LoseNothingThatWasSeenForHalfASecond)
{
    // Five plays with seed 1 unless the environment asks for others, so a plain run of the tests
    // draws the same numbers each time.
    const char* const wanted = std::getenv("LECTOVA_PLAYS");
    const int plays = wanted ? std::stoi(wanted) : 5;
    std::mt19937 chance(std::getenv("LECTOVA_SEED") ? static_cast<unsigned>(std::stoi(std::getenv("LECTOVA_SEED")))
                                                    : 1);
    std::optional<TempFolder> player;
    std::optional<Purse> last;
    for (int play = 0; play < plays; ++play) {
        // True for play 0 as well, so there is a folder before anybody uses it. The purse has to
        // be forgotten along with its owner.
        if (play % 25 == 0) { // somebody else
            player.emplace();
            last.reset();
        }
        // Between 5 and 124 seconds.
        const std::string seconds = std::to_string(5 + chance() % 120), seed = std::to_string(chance());
        // KnownPlayer is given only as long as no purse of this player has been seen. Later runs
        // must live on what was saved.
        const Outcome wild = Play((last ? "" : KnownPlayer) + ("seed " + seed) + "\nworld ads film any\nkill " + seconds
                                      + "\nteach 30 wildly\n",
                                  *player / "data");
        // The shell reports a child that died of signal 9 as 128 + 9 = 137. A play that ended in
        // any other way, even well, fails here.
        ASSERT_EQ(wild.exitCode, 128 + SIGKILL) << "play " << play << wild.log;
        const std::vector<Purse> seen = PursesIn(wild.log);
        // Killed before a purse was shown. The older purse stays in last, and the next run is
        // measured by it.
        if (seen.empty())
            continue;
        // Coins may go down where things have been added, since something was bought: from 500
        // coins beside 3 things to 100 beside 4 is fine, to 100 beside 3 is a loss.
        if (last
            && (seen.front().place < last->place || seen.front().things < last->things
                || (seen.front().things == last->things && seen.front().coins < last->coins)))
            ADD_FAILURE() << "play " << play << " began with " << seen.front().line << ", and before: " << last->line;
        last = seen.back();
    }
}

TEST_P(Killed, TakesNothingAway)
{
    const TempFolder player;
    const Outcome killed = Play(KnownPlayer + GetParam().wayThere + "kill\n", player / "data");
    EXPECT_EQ(killed.exitCode, 128 + SIGKILL) << killed.log;
    for (int start = 0; start < 2; ++start) { // and pays nothing twice
        const Outcome next = Play(std::string(GetParam().kept) + "pass 1\nquit\n", player / "data");
        EXPECT_EQ(next.exitCode, 0) << next.log;
    }
    // The publisher hears of each day that is over, and once.
    const std::string told = Read(player / "data/uploads.jsonl");
    // Those whose next start is on the home screen have finished their day, and only they may have
    // sent game_won. The same position from both ends means a single one, or none at all.
    const std::size_t won = told.find("game_won");
    EXPECT_EQ(won != told.npos, std::string(GetParam().kept).starts_with("wait HomeScreen"));
    EXPECT_EQ(won, told.rfind("game_won"));
}

// BesideThePunished is killed before anything is decided, and yet the day counts as over: level
// index 5 is day 6, and the next start must show "Day 7".
INSTANTIATE_TEST_SUITE_P(
    , Killed,
    testing::Values(Moment{"WhileTheClassEnds", ToWage() + "pass 4\n", Wage},
                    Moment{"BeforeTheWageIsTaken", ToWage() + "wait Collect\n", Wage},
                    Moment{"BeforeTheFirstWageIsTaken",
                           "give BUCKET_FTUE seen_marking_ftue 0\n" + ToWage() + "wait Collect\n", TaughtToMark},
                    Moment{"OnceTheWageIsTaken", ToWage() + "wait Collect\npass 0.5\ntap Collect\n", Wage},
                    Moment{"AfterAFilm",
                           ToWage()
                               + "wait Double\npass 0.5\ntap Double\nwait FakeAdsRewardVideo(Clone)\n"
                                 "gone FakeAdsRewardVideo(Clone) 20\n",
                           TwoWages},
                    Moment{"BeforeThePresent", ToLastWage() + "wait Collect\npass 0.5\ntap Collect\n", NextDay},
                    Moment{"WhileTheCurtainFalls",
                           "publish TilbaGameSettings LeaderboardSettings {\"endOfLevelLeaderboardOn\":false}\n"
                               + ToLastWage() + "wait Collect\npass 0.5\ntap Collect\nwait PopUpTransition(Clone) 20\n",
                           NextDay},
                    Moment{"BesideThePunished",
                           "give BUCKET_GAMEPLAY selected_catagory GENERALKNOWLEDGE\n"
                           "give BUCKET_GAMEPLAY mini_game_order {\"savedList\":[0,2,1]}\n"
                           "give BUCKET_GAME_CORE progress_manager_level_index 5\n"
                               + ToLastWage() + "wait Punishment/Decision/LetGo 60\n",
                           DayAfterPunishments}),
    [](const auto& moment) { return moment.param.name; });
