/*
 * Plays the game by script up to a button that offers a film, presses it, and judges by the exit
 * code whether the game went on. A Place holds the way to such a button and what must follow a
 * reward or a kill; the functions that build the ways partly extend each other. The list at the
 * end hands each Place to both parameterized tests. Runs that share a data folder continue the
 * same player, and runs with separate folders start afresh.
 */
#include "tests/app/Play.h"

#include <gtest/gtest.h>

#include <csignal>

// Wherever the game offers a film for a reward, the player must be able to go on, however that film ends.

namespace {

// Copies share the pointers, so the strings must outlive the tests, as literals do. The pieces of
// script have to end in a newline, because further commands are appended directly behind them.
struct Place {
    const char* name;
    std::string (*wayThere)(); // from the start of the game
    const char* button;
    const char* rewarded; // what comes true then
    const char* afterRestart; // if the program is killed during the film
    const char* settings = "{}"; // of the publisher
};

class RewardPlaces : public testing::TestWithParam<Place> { };

Outcome PlayAt(const Place& place, const std::string& script, const std::filesystem::path& data)
{
    std::filesystem::create_directories(data);
    // The unnamed stream is closed at the end of this statement, so the settings are written out
    // before Play starts the program. A named one could still hold them in its buffer.
    std::ofstream(data / "remote_config.json") << place.settings;
    return Play(script, data);
}

// Without a reward the offer stands: each of these is followed by another press of the same button.
std::string PressInVain(const std::string& button)
{
    const std::string press = "tap " + button + "\n";
    const std::string sorry = "wait InfoPopup(Clone) 6\ntap OK\ngone InfoPopup(Clone)\n";
    // Four presses go unrewarded: a failed and an offline film lead to InfoPopup, a missing fill
    // shows RewardAdBlocker before that, and a film that is left just closes. Fills must be true
    // again before the last press, or no film would open. Films stay set to "left" afterwards, so
    // the caller has to choose another ending before its own press.
    return "world ads film failed\n" + press + sorry + "world ads film offline\n" + press + sorry
        + "world ads film watched\nworld ads fills false\n" + press + "wait RewardAdBlocker(Clone)\n" + sorry
        + "world ads fills true\nworld ads film left\n" + press
        + "wait FakeAdsRewardVideo(Clone)\ngone FakeAdsRewardVideo(Clone)\npass 1\n";
}

} // namespace

TEST_P(RewardPlaces, GoOnHoweverTheFilmEnds)
{
    const Place& place = GetParam();
    const std::string press = std::string("tap ") + place.button + "\nwait FakeAdsRewardVideo(Clone)\n";
    const std::string begin = KnownPlayer + place.wayThere() + PressInVain(place.button);
    const TempFolder players;
    const Outcome watched =
        PlayAt(place, begin + "world ads film watched\n" + press + place.rewarded + "quit\n", players / "first");
    EXPECT_EQ(watched.exitCode, 0) << watched.log;
    // This film does not end by itself, so the player gets out through Close on ClearAdsPopup. The
    // same rewarded script must then succeed as after a watched film. The separate folder keeps
    // the first run's reward out of this one.
    const Outcome stuck = PlayAt(place,
                                 begin + "world ads film never\n" + press
                                     + "wait ClearAdsPopup(Clone)/Card/Close\ntap ClearAdsPopup(Clone)/Card/Close\n"
                                     + place.rewarded + "quit\n",
                                 players / "second");
    EXPECT_EQ(stuck.exitCode, 0) << stuck.log;
}

namespace {

std::string ToResults()
{
    return ToWage() + "wait Double\n";
}

std::string ToNeedle()
{
    return "give BUCKET_GAMEPLAY toggle_qte 3\n" + ToWage() + "wait Needle/Claim\npass 0.5\n";
}

std::string ToPresent()
{
    // Collect is tapped on the way because the card with the present comes after it; the button
    // under test is Claim on that card.
    return "give BUCKET_PROGRESS_REWARD current_progressshark-teacher 80\n" + ToLastWage()
        + "wait Collect\npass 0.5\ntap Collect\nwait Card/Claim\npass 0.5\n";
}

// It needs a season, and the second evening.
std::string ToSeason()
{
    // With showPopUpEveryXBoots at 1 the first start already brings the present, so the way needs
    // no restart.
    return "publish PostTilbaGameSettings christmasCosmeticPopUpSettings "
           "{\"startDateISO\":\"2026-09-01\",\"endDateISO\":\"2026-12-01\",\"showPopUpEveryXBoots\":1}\n"
           "give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE\n"
           "give BUCKET_GAME_CORE progress_manager_level_index 1\nwait HomeScreen(Clone) 15\nwait Card/Claim\npass "
           "0.5\n";
}

// The best paid one is the first that is offered.
std::string ToLessons()
{
    return "give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE\n"
           "give BUCKET_GAME_CORE progress_manager_level_index 1\nwait HomeScreen(Clone) 15\npass 1\ntap Play\n"
           "wait LevelSelectScreen(Clone)\npass 1\n";
}

std::string ToShop()
{
    return "give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE\n"
           "give BUCKET_GAME_CORE progress_manager_level_index 1\nwait HomeScreen(Clone) 15\npass 2\n"
           "tap TeacherShopButton\nwait wizard-teacher\npass 1\n";
}

std::string ToPunishment()
{
    return "class PUNISHING\nwait Decision/Punish 15\npass 1\n";
}

// isDetentionAnRV puts a film behind Detention as well, so one way serves both ScanSpray and
// ScanDetention. Hostages are set to every 3 levels: ToHostage begins with 3 sessions complete,
// ToDecision with 1.
constexpr const char* AllForFilms = R"({ "ScannerMiniGameSettings": { "isDetentionAnRV": true,
    "maxStudentsInQueue": 8, "hostageSettings": { "hostageEveryXLevels": 3, "barCountdownTime": 600000 } } })";

// Some children carry nothing, so one after the other is searched all over until there is something to decide on. The
// finger that asks for the next search comes down between the buttons of the decision.
std::string ToDecision()
{
    std::string script = "give BUCKET_GAMEPLAY body_scan_minigame_sessions_complete 1\nclass BODY_SCAN\n"
                         "wait StartScreen(Clone) 15\npass 1\ntap Play\nwait PatDown\n";
    // The script is fixed beforehand, so all twelve rounds are played even if a decision opens in
    // the first. Neither tap nor drag may therefore hit one of its buttons. The wait after the
    // loop fails if no round led to a decision.
    for (int i = 0; i < 12; ++i)
        script += "tap 188 90\npass 4\ndrag 300 420 253 472 121 472 156 344 218 344 253 472 11\n";
    return script + "wait Detention\n";
}

std::string ToFight()
{
    return "class BREAK_UP_FIGHT\nwait StartScreen(Clone) 15\npass 1\ntap Play\nwait Standard/Extinguisher\npass 1\n";
}

std::string ToHall()
{
    return "class HALL_MONITOR\nwait StartScreen(Clone) 15\npass 1\ntap Play\nwait Student/Spray\npass 1\n";
}

// One film is enough for all children of the hall.
constexpr const char* SprayTwoChildrenForOneFilm =
    "wait HallMonitor/Foam 20\npass 1\npress 270 480\npass 5\nrelease\ngone HallMonitor/Foam\nwait Student/Spray 20\n"
    "pass 1\nworld ads film never\ntap Student/Spray\nwait HallMonitor/Foam 5\n";

std::string ToBully()
{
    // Two children are let go before the bully is expected; the wait between the taps makes sure
    // that the second tap finds a LetGo button again.
    const std::string letGo = "tap Student/LetGo\npass 1\n";
    return ToHall() + letGo + "wait Student/LetGo\npass 1\n" + letGo + "wait Bully/Stun\npass 1\n";
}

std::string ToHostage()
{
    return "give BUCKET_GAMEPLAY body_scan_minigame_sessions_complete 3\nclass BODY_SCAN\nwait StartScreen(Clone) 15\n"
           "pass 1\ntap Play\nwait Stun\npass 1\n";
}

} // namespace

// The second run uses Play directly on the same folder: settings and player are still there from
// the first, and giving them again would hide what the kill left behind.
TEST_P(RewardPlaces, TakeAnAdInWhichTheGameWasKilledForOneThatWasLeft)
{
    const Place& place = GetParam();
    const TempFolder player;
    const Outcome killed = PlayAt(place,
                                  KnownPlayer + place.wayThere() + "world ads film finger\ntap " + place.button
                                      + "\nwait FakeAdsRewardVideo(Clone)\npass 3\nkill\n",
                                  player / "data");
    // Death by a signal is reported as 128 plus its number, here 128 + 9 = 137. A script that
    // failed before the kill would not give this code.
    EXPECT_EQ(killed.exitCode, 128 + SIGKILL) << killed.log;
    const Outcome next = Play(std::string(place.afterRestart) + "pass 1\nquit\n", player / "data");
    EXPECT_EQ(next.exitCode, 0) << next.log;
}

// The way out of the shop lies open for a moment, while the film slides over it.
TEST(Films, KeepFingersFromWhatLiesBeneath)
{
    const TempFolder player;
    // The second tap comes 0.1 seconds after the first and aims at a position instead of a named
    // button. Had it left the shop, the Worn badge would not appear in time.
    const Outcome outcome = Play(KnownPlayer + ToShop()
                                     + "tap wizard-teacher\npass 0.1\ntap 50 900\n"
                                       "wait wizard-teacher/Face/Badges/Worn 20\nquit\n",
                                 player / "");
    EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
}

// The lambda's result becomes part of the test name, so the names must be unique and made of
// letters, digits or underscores. Shop expects the Film badge after a kill, meaning the wizard is
// still to be earned. HallSpray sets films to "never" before the second child, so foam within 5
// seconds shows that the first film still counts.
INSTANTIATE_TEST_SUITE_P(
    , RewardPlaces,
    testing::Values(
        Place{"Results", &ToResults, "Double", "gone LevelCompleteScreen(Clone) 20\n",
              "wait StartScreen(Clone) 15\ntext \"$180\"\n"},
        Place{"Needle", &ToNeedle, "Needle/Claim", "gone LevelCompleteScreen(Clone) 20\n",
              "wait StartScreen(Clone) 15\ntext \"$180\"\n"},
        Place{"Present", &ToPresent, "Card/Claim",
              "wait LeaderboardScreen(Clone) 20\nsaved BUCKET_GAMEPLAY "
              "equipped_shop_cosmeticTEACHERfemale shark-teacher\n",
              "wait HomeScreen(Clone) 15\n"},
        Place{"Season", &ToSeason, "Card/Claim",
              "wait Card/Done 20\npass 0.5\ntap Card/Done\ngone Card/Done\nsaved "
              "BUCKET_GAMEPLAY equipped_shop_cosmeticSTUDENT christmas-student\n",
              "wait HomeScreen(Clone) 15\n"},
        Place{"BestLesson", &ToLessons, "Select/Film", "gone LevelSelectScreen(Clone) 20\n",
              "wait HomeScreen(Clone) 15\n"},
        Place{"Shop", &ToShop, "wizard-teacher", "wait wizard-teacher/Face/Badges/Worn 20\n",
              "wait HomeScreen(Clone) 15\ntap TeacherShopButton\n"
              "wait wizard-teacher/Face/Badges/Film\n"},
        Place{"Punishment", &ToPunishment, "Decision/Punish", "wait Punishment/Trapdoor/Button4\n",
              "wait GameScreen(Clone) 15\n"},
        Place{"ScanSpray", &ToDecision, "Decision/Spray", "wait Scanner/Foam 20\n", "wait StartScreen(Clone) 15\n",
              AllForFilms},
        Place{"ScanDetention", &ToDecision, "Detention", "wait PatDown 20\n", "wait StartScreen(Clone) 15\n",
              AllForFilms},
        Place{"FightSpray", &ToFight, "Standard/Extinguisher", "wait BreakUpFight/Spray 20\n",
              "wait StartScreen(Clone) 15\n"},
        Place{"HallSpray", &ToHall, "Student/Spray", SprayTwoChildrenForOneFilm, "wait StartScreen(Clone) 15\n"},
        Place{"HallTaser", &ToBully, "Bully/Stun", "wait HallMonitor/Aim 20\n", "wait StartScreen(Clone) 15\n"},
        Place{"HostageTaser", &ToHostage, "Stun", "wait Scanner/Sight 20\n", "wait StartScreen(Clone) 15\n",
              AllForFilms}),
    [](const auto& place) { return place.param.name; });
