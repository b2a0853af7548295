/*
 * Runs the built game as a process of its own, mostly through Play, and judges it by its exit
 * code, its log, its pictures and the files in its data folder. Where one run shall find what
 * another has saved, both are given the same folder. TwoDevices gives phone and tablet a folder
 * each, and one cloud folder in common through which their progress meets. Three tests go other
 * ways: one holds the data folder with an Engine inside the test, one starts the game by fork and
 * exec, and one calls the shell itself.
 */
#include "engine/Engine.h"
#include "engine/storage/StoredSettings.h"
#include "tests/app/Play.h"

#include <gmock/gmock.h>

#include <csignal>
#include <iterator>
#include <regex>
#include <sys/wait.h>
#include <unistd.h>

// The program as its players start it, from outside.

namespace {

// A player who has come to the fifth day on the phone, and goes on with another device.
class TwoDevices : public testing::Test {
protected:
    // Writes the save of the phone by hand and lets the game run on it once. The tablet's folder
    // holds nothing of this player, so what a test finds there of his fifth day has come through
    // the cloud.
    void SetUp() override
    {
        Own("phone");
        StoredSettings phone(player / "phone/settings.json");
        // Each bucket is one setting, whose value is JSON as text. Level index 4 is the fifth day.
        phone.SetString("BUCKET_GAME_CORE", R"({"progress_manager_level_index":4, "progress_manager_stage_index":1})");
        phone.SetString("BUCKET_CORE", R"({"TERMS_OF_USE_ACCEPTED":1})");
        phone.SetString("BUCKET_GAMEPLAY", R"({"selected_teacher_character_gender":"female",
            "assigned_first_catagory":"FOOD", "selected_catagory":"FOOD", "shop_intro_ftue_completeCLASSROOM":1})");
        // Needed before Play, because the game is another process and sees only the file.
        phone.Flush();
        const Outcome outcome = Play("wait StartScreen(Clone)\nquit\n", player / "phone");
        EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
    }
    // One with the same account at the games service, which may be in some mood.
    void Own(const char* device, const std::string& mood = "") const
    {
        // The mood is put inside the gamesService object, right after the folder, so it has to
        // begin with a comma: ,"seconds":4 makes the answer come late.
        std::filesystem::create_directories(player / device);
        std::ofstream(player / device / "outside_world.json")
            << R"({"gamesService":{"folder":")" << (player / "cloud").string() << '"' << mood << "}}";
    }

    // Holds a folder for each device and the cloud beside them, new for each test.
    TempFolder player;
};

} // namespace

TEST(Program, TheSameScriptIsTheSameRun)
{
    const std::string script = "wait Accept\ntap Accept\nwait CharacterSelectScreen(Clone)\npass 3.7\ntap Female\npass "
                               "2.3\npicture seen.png\nquit\n";
    // Each run has a data folder of its own inside the folder that Play makes, so the second finds
    // nothing of the first.
    const Outcome first = Play(script), second = Play(script);
    EXPECT_EQ(first.exitCode, 0) << first.log;
    // A picture that was never taken is read as an empty string, and two of those would be equal.
    EXPECT_FALSE(first.picture.empty());
    // Compares only what stands before the word about pictures. Without that word find gives npos,
    // and substr keeps the whole log.
    const auto seenLog = [](const Outcome& run) { return run.log.substr(0, run.log.find(" Pictures: ")); };
    EXPECT_EQ(seenLog(first), seenLog(second));
    // Not EXPECT_EQ, which would print the bytes of both pictures when they differ.
    EXPECT_TRUE(first.picture == second.picture);
}

TEST(Program, TellsNobodyWhoThePlayerIsNorFollowsHimBeforeHeAcceptsTheTerms)
{
    const TempFolder player;
    const std::string american =
        "language en-US\npublish CoreSettings huq {\"enabled\":true,\"huqCountries\":[\"US\"]}\n";
    constexpr const char* Recorded = "HUQ is now Initialised";
    // All three starts share one folder, so accepting has to come last: after it there would be
    // nothing left to refuse.
    for (const char* const answer : {"back", "back", "tap Accept"}) { // each start asks him again
        const Outcome outcome = Play(american + "wait Accept\npass 1\n" + answer + "\npass 20\nquit\n", player / "");
        EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
        const std::string uploads = Read(player / "uploads.jsonl"), reports = Read(player / "crash_reports.txt");
        // If nothing had been written, the searches below would find no number either, and would
        // prove nothing.
        EXPECT_FALSE(uploads.empty() || reports.empty());
        // Of his device, of his games account, and of him at the service that tells where players come from.
        const bool hasAccepted = answer == std::string("tap Accept");
        for (const char* const number : {"vendor_id", "google_id", "appsflyer_id"}) {
            // An equality, not an implication: the numbers must be missing before he accepts and
            // must be there afterwards.
            EXPECT_EQ(uploads.find(number) != uploads.npos, hasAccepted) << answer << number;
            EXPECT_TRUE(hasAccepted || reports.find(number) == reports.npos) << answer << number;
        }
        EXPECT_TRUE(hasAccepted || reports.find(Recorded) == reports.npos) << answer;
    }
    // The loop only demands that the sentence is missing as long as he hasn't accepted. This
    // fourth start, which has no terms to accept any more, is the one that must bring it.
    Play(american + "pass 5\nquit\n", player / "");
    EXPECT_NE(Read(player / "crash_reports.txt").find(Recorded), std::string::npos);
}

TEST(Program, ADragGoesOnWithTheFingerThatIsDown)
{
    // The finger is put down where the drag begins. The shavings must still fly after the drag is
    // over, and stop with the release: a drag that lifted the finger at its end would fail at the
    // wait for them.
    const Outcome outcome =
        Play("class PENCIL_SHARPENING\ntext \"Hold your finger down\" 20\npass 2.5\npress 270 480\n"
             "drag 270 480 300 500 1\npass 0.2\nwait Shavings 0.1\nrelease\ngone Shavings 0.1\nquit\n");
    EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
}

TEST(Program, AScriptThatDoesNotComeTrueFails)
{
    const Outcome impossible = Play("wait CharacterSelectScreen(Clone)\ntap Nobody\n");
    EXPECT_EQ(impossible.exitCode, 1);
    EXPECT_NE(impossible.log.find("script.txt:2: tap Nobody\nthere is no active \"Nobody\"\nOn screen instead:"),
              std::string::npos)
        << impossible.log;
    EXPECT_NE(impossible.log.find("Who are you?"), std::string::npos);

    // The senseless line stands behind the quit, where no run would come to it, and is reported
    // all the same.
    const Outcome wrong = Play("wait CharacterSelectScreen(Clone)\nquit\nsing loudly\n");
    EXPECT_EQ(wrong.exitCode, 1);
    EXPECT_NE(wrong.log.find("script.txt:3: not understood: sing loudly"), std::string::npos) << wrong.log;
}

TEST(Program, AnErrorInTheLogFailsAPlayWhoseLinesCameTrue)
{
    const Outcome outcome = Play("give BUCKET_NOBODY_HAS key 1\nwait HomeScreen\nquit\n");
    EXPECT_EQ(outcome.exitCode, 1);
    EXPECT_NE(outcome.log.find("logged an error: in give: there is no bucket \"BUCKET_NOBODY_HAS\""), std::string::npos)
        << outcome.log;
}

TEST(Program, FilmsWhateverALineDoesUntilItIsToldToStop)
{
    const TempFolder folder;
    // Lies there beforehand and must be gone in the end, so that a shorter film isn't mixed with
    // the rest of a longer one.
    std::ofstream(folder / "frame-99999.png"); // of a longer film
    // A press alone accepts nothing: the button is still there while the finger is down, and goes
    // once it is released.
    const Outcome outcome = Play("wait Accept\nfilm " + (folder / "").string()
                                 + " 30\npress Accept\npass 1\nwait Accept 0\nrelease\ngone Accept 1\n"
                                   "drag 50 50 90 90 1\nfilm off\npass 2\nquit\n");
    EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
    // Two more of passing follow "film off", and pictures taken in that time would be counted here
    // too.
    const auto pictures = std::distance(std::filesystem::directory_iterator(folder / ""), {});
    EXPECT_GE(pictures, 5);
    EXPECT_LE(pictures, 7);
    EXPECT_FALSE(std::filesystem::exists(folder / "frame-99999.png"));
}

TEST(Program, APlayCanStartAnywhere)
{
    const TempFolder folder;
    // Starts are counted after these lines have taken effect: 11 is given, this start adds itself,
    // and 12 is saved.
    std::ofstream(folder / "german.txt") << "language de\ngive BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
                                            "give BUCKET_USE_STATS stats_boot_count 11\n";
    // The path is a full one, because Play runs the game in a folder of its own.
    const Outcome outcome = Play("play \"" + (folder / "german.txt").string()
                                 + "\"\ntext \"Wer bist du?\"\nsaved BUCKET_USE_STATS stats_boot_count 12\n");
    EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
}

TEST(Program, KnowsThePlayerAgainThoughItWasKilled)
{
    const TempFolder player;
    const std::string data = player / "data";
    EXPECT_EQ(Play("wait CharacterSelectScreen(Clone)\nfocus off\nkill\n", data).exitCode, 128 + SIGKILL);
    const Outcome second = Play("wait CharacterSelectScreen(Clone)\nsaved BUCKET_USE_STATS stats_boot_count 2\n", data);
    EXPECT_EQ(second.exitCode, 0) << second.log;
    // Expects 2 on purpose, although this is the third start. The line fails, and its message
    // tells the true count, which shows that the second start was counted once.
    const Outcome third = Play("wait CharacterSelectScreen(Clone)\nsaved BUCKET_USE_STATS stats_boot_count 2\n", data);
    EXPECT_NE(third.log.find("it is \"3\""), std::string::npos) << third.log;
}

TEST(Program, AsksNobodyTwiceForTheTermsThoughItWasKilled)
{
    const TempFolder player;
    const std::string data = player / "data";
    // There is no "focus off" before this kill, so the answer must have been saved by the time the
    // next question shows.
    EXPECT_EQ(
        Play("world consent isRequired true\nwait Accept\npass 0.5\ntap Accept\nwait NoThanks\nkill\n", data).exitCode,
        128 + SIGKILL);
    // Nobody taps Accept here, so NoThanks can come only if the terms aren't asked for again.
    const Outcome next = Play("wait NoThanks\nquit\n", data);
    EXPECT_EQ(next.exitCode, 0) << next.log;
}

TEST(Program, GoesOnWithTheSameClassAndMoneyThoughItWasKilled)
{
    const TempFolder player;
    const Outcome first = Play("class PENCIL_SHARPENING\n" + PlayPart("pencils.txt") + PlayPart("papers.txt")
                                   + "wait StartScreen(Clone)\npass 0.5\nkill\n",
                               player / "");
    EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
    const Outcome second = Play("teach 1 well\n", player / "");
    EXPECT_EQ(second.exitCode, 0) << second.log;
    // Two classes have been taught, so the third is due. The pattern leaves the difficulty open
    // but refuses a purse of 0.
    EXPECT_THAT(second.log,
                testing::ContainsRegex("Day 10, class 3: ASK_THE_CLASS about GENERALKNOWLEDGE, "
                                       "at difficulty [0-9]+ with [1-9][0-9]* coins"));
}

TEST(Program, PaysNoClassTwiceWheneverItIsKilled)
{
    const std::string papers = PlayPart("papers.txt");
    // The script begins at stage index 1, and one paid class makes it 2. If the next start still
    // found 1, the same class could be taught and paid again. Each time gets a new folder, so that
    // no case profits from the one before.
    for (const char* const seconds : {"0", "1.5", "2.2", "3"}) { // after the press that pays
        const TempFolder player;
        const Outcome first = Play("give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
                                   "give BUCKET_GAMEPLAY selected_teacher_character_gender male\n"
                                   "give BUCKET_GAME_CORE progress_manager_stage_index 1\n"
                                       + papers + "pass " + seconds + "\nfocus off\nkill\n",
                                   player / "");
        EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
        const Outcome second =
            Play("wait StartScreen(Clone)\nsaved BUCKET_GAME_CORE progress_manager_stage_index 2\n", player / "");
        EXPECT_EQ(second.exitCode, 0) << seconds << second.log;
    }
}

TEST(Program, LosesNoClassThatWasPaidForWheneverTheWheelIsKilled)
{
    for (const char* const seconds : {"0", "0.5", "5", "8"}) { // after the press that pays
        const TempFolder player;
        // With a single class in unlockOrder the wheel has only one to give, so the next start can
        // ask for it by name.
        std::ofstream(player / "remote_config.json") << R"({ "TilbaGameSettings": {
            "MiniGameOrder": { "unlockOrder": ["ASK_THE_CLASS"] }, "EconomySettings": { "upgradeBaseCost": 400 } } })";
        const Outcome first = Play(std::string(R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender male
give BUCKET_GAMEPLAY assigned_first_catagory FOOD
give BUCKET_GAMEPLAY free_minigame_unlock_day_counter 3
give BUCKET_GAME_CORE progress_manager_level_index 1
give BUCKET_MUTATION_HISTORY transhist_transaction_1 {"mutationIndex":1,"amount":1250,"type":"transaction","objectKey":"coin"}
wait HomeScreen(Clone)
pass 1
tap NewClassButton
pass )") + seconds + "\nkill\n",
                                   player / "");
        EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
        // The price is gone and the class is there, even if the wheel was still turning: 1250 -
        // 400 leaves $850, and the counter of days has gone from 3 to 0.
        const Outcome second = Play("wait HomeScreen(Clone)\nsaved BUCKET_GAMEPLAY mini_game_unlockedASK_THE_CLASS 1\n"
                                    "saved BUCKET_GAMEPLAY free_minigame_unlock_day_counter 0\ntext $850\n",
                                    player / "");
        EXPECT_EQ(second.exitCode, 0) << seconds << second.log;
    }
}

TEST_F(TwoDevices, GoOnWhereThePlayerWas)
{
    Own("tablet");
    // After Accept comes the start screen, without the question who the player is: the phone has
    // answered it, and its level index 4 holds here too.
    const Outcome tablet = Play(
        "wait Accept\ntap Accept\nwait StartScreen(Clone)\nsaved BUCKET_GAME_CORE progress_manager_level_index 4\n",
        player / "tablet");
    EXPECT_EQ(tablet.exitCode, 0) << tablet.log;
}

TEST_F(TwoDevices, GoHomeFromAClassThatTheOtherHasLeftBehind)
{
    Own("tablet", R"(,"seconds":4)"); // so long that a class has begun when the cloud answers
    // The tablet is given a teacher of its own, and in the middle of its class the phone's day
    // takes over: the home screen with day 5, the female teacher and the lesson about food. The
    // waits of 0 want all of it at once. The last line shows that the new day can be played from
    // there.
    const Outcome tablet = Play("give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
                                "give BUCKET_GAMEPLAY selected_teacher_character_gender male\n"
                                "give BUCKET_GAME_CORE progress_manager_stage_index 1\n"
                                "wait StartScreen(Clone)\ntap Play\nwait MarkingPencil\ngone MarkingPencil\npass 1\n"
                                "wait HomeScreen(Clone) 0\ntext \"Day 5\" 0\nwait Female(Clone) 0\nwait Food(Clone) 0\n"
                                "tap Play\ngone HomeScreen(Clone)\ntap Play\nwait GameScreen(Clone)\n",
                                player / "tablet");
    EXPECT_EQ(tablet.exitCode, 0) << tablet.log;
}

TEST_F(TwoDevices, TakeTheWayThroughTheOldDayAway)
{
    Own("tablet", R"(,"seconds":4)");
    // Here the player doesn't touch the class at all. Once the home screen has come, the pips of
    // the old day must be off the screen, with no time left to wait for it.
    const Outcome tablet = Play("give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
                                "give BUCKET_GAMEPLAY selected_teacher_character_gender male\n"
                                "wait GameScreen(Clone)\nwait HomeScreen(Clone)\npass 1\ngone LevelPips(Clone) 0\n",
                                player / "tablet");
    EXPECT_EQ(tablet.exitCode, 0) << tablet.log;
}

// In the first class, between two, and before the choice of a lesson.
TEST_F(TwoDevices, GoOnTogetherWheneverTheCloudAnswers)
{
    // The number serves as the device's name and as the delay of its cloud. Each device thus
    // starts empty, while all meet in the cloud folder that the phone has filled.
    for (const char* const seconds : {"2", "11", "13.5", "24", "35"}) {
        Own(seconds, std::string(R"(,"seconds":)") + seconds);
        // The fixed seed keeps the course of the play the same, so that the delays keep falling on
        // the places meant. The script gives no teacher, and the last line wants the phone's.
        const Outcome outcome = Play("seed 1\ngive BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\nteach 5 well\n"
                                     "saved BUCKET_GAMEPLAY selected_teacher_character_gender female\n",
                                     player / seconds);
        EXPECT_EQ(outcome.exitCode, 0) << seconds << outcome.log;
    }
}

// Won on the phone in the evening, while on the tablet, which can't know of it, the next lesson begins.
TEST_F(TwoDevices, KeepWhatWasWonOnOneThoughAClassHasBegunOnTheOther)
{
    Own("tablet");
    // Each visit ends by leaving the game and coming back to it before it quits.
    const auto play = [this](const char* device, const std::string& script) {
        const Outcome outcome = Play(script + "pass 3\nfocus off\npass 1\nfocus on\npass 1\nquit\n", player / device);
        EXPECT_EQ(outcome.exitCode, 0) << device << outcome.log;
    };
    // First both devices are brought to the same evening, level index 5 with no lesson chosen.
    // Only then does the phone win the teacher, while the tablet isn't running.
    play("phone",
         "give BUCKET_GAME_CORE progress_manager_level_index 5\ngive BUCKET_GAME_CORE progress_manager_stage_index 0\n"
         "give BUCKET_GAMEPLAY selected_catagory \"\"\n"
         "wait HomeScreen(Clone)\n");
    play("tablet", "give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\nwait HomeScreen(Clone)\n");
    play("phone",
         "wait HomeScreen(Clone)\npass 1\ntap TeacherShopButton\nwait ShopScreenCharacters(Clone)\npass 1\n"
         "tap shark-teacher\nwait FakeAdsRewardVideo(Clone)\ngone FakeAdsRewardVideo(Clone) 20\n");
    // The network is off before the lesson is chosen, so the tablet has gone on by itself when it
    // meets the phone's progress.
    play("tablet", "network off\n" + PlayPart("lesson.txt") + "pass 5\nnetwork on\n");
    // The phone comes last, to show that what the tablet did meanwhile hasn't taken the teacher
    // away from it.
    for (const char* const device : {"tablet", "phone"})
        play(device,
             "wait HomeScreen(Clone)\npass 2\n"
             "saved BUCKET_GAMEPLAY equipped_shop_cosmeticTEACHERfemale shark-teacher\n");
}

TEST(Program, TellsThePublisherWhatIsTaughtWheneverItStarts)
{
    const TempFolder player;
    // The uploads of both starts gather in one file, so the count of events must equal the number
    // of the start. It is a ptrdiff_t because std::distance returns one.
    for (const std::ptrdiff_t run : {1, 2}) {
        const Outcome outcome = Play("give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
                                     "give BUCKET_GAMEPLAY selected_teacher_character_gender male\n"
                                     "wait GameScreen(Clone)\npass 3\n",
                                     player / "");
        EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
        const std::string told = Read(player / "uploads.jsonl");
        const std::regex event("game_status");
        EXPECT_EQ(std::distance(std::sregex_iterator(told.begin(), told.end(), event), {}), run) << outcome.log;
    }
}

TEST(Program, TellsThePublisherOfPopUps)
{
    const TempFolder player;
    // The pop-up is opened and closed again with "back" before the script ends. The publisher
    // knows it by another name than the scene does.
    const Outcome outcome = Play("give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1\n"
                                 "give BUCKET_GAMEPLAY selected_teacher_character_gender male\n"
                                 "give BUCKET_GAMEPLAY assigned_first_catagory FOOD\n"
                                 "wait HomeScreen(Clone)\npass 2\ntap Options\nwait PopUp-Settings(Clone)\n"
                                 "pass 1\nback\ngone PopUp-Settings(Clone)\npass 1\n",
                                 player / "");
    EXPECT_EQ(outcome.exitCode, 0) << outcome.log;
    EXPECT_THAT(Read(player / "uploads.jsonl"), testing::HasSubstr("SettingsPopUp"));
}

TEST(Program, TwoNeverShareTheirData)
{
    const TempFolder player;
    const std::string data = player / "";
    {
        // Holds the folder until the end of this block, while the game is started on it from
        // outside.
        const Engine first({.title = "first", .mode = Engine::Mode::Simulated, .dataFolder = data});
        StoredSettings::Get().SetInt("coins", 5);
        StoredSettings::Get().Flush();
        const Outcome second = Play("wait CharacterSelectScreen(Clone)\n", data);
        EXPECT_EQ(second.exitCode, 1);
        EXPECT_NE(second.log.find("another game is using"), std::string::npos) << second.log;
        // Reads the file again, so that the 5 comes from the disk and not from memory: the game
        // that was turned away has not written over it.
        StoredSettings::Get().Load();
        EXPECT_EQ(StoredSettings::Get().GetInt("coins"), 5);
    }
    // The first engine is gone by now, and the same folder can be played again.
    EXPECT_EQ(Play("wait CharacterSelectScreen(Clone)\n", data).exitCode, 0);
}

TEST(Program, BeginsNothingNewBesideASaveThatCantBeOpened)
{
    const TempFolder player;
    std::filesystem::create_directories(player / "settings.json"); // nobody can read it, whatever his rights
    const Outcome outcome = Play("wait CharacterSelectScreen(Clone)\n", player / "");
    EXPECT_EQ(outcome.exitCode, 1);
    EXPECT_NE(outcome.log.find("can't be read"), std::string::npos) << outcome.log;
    // A game that began anew would have put a file of its own in this place.
    EXPECT_TRUE(std::filesystem::is_directory(player / "settings.json"));
}

// Played in a window, off screen, by a program that goes on until something ends it.
TEST(Program, EndsInGoodOrderWhenItsTerminalIsClosed)
{
    const TempFolder player;
    const std::string data = player / "";
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "lectova";
    const pid_t game = fork();
    if (game == 0) {
        // A signal that is ignored stays ignored through exec, as under nohup, and the game would
        // then start deaf to the hangup.
        signal(SIGHUP, SIG_DFL);
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        std::freopen("/dev/null", "w", stderr);
        std::freopen("/dev/null", "w", stdout);
        execl(program.c_str(), program.c_str(), "--data", data.c_str(), nullptr);
        // Reached only if the game couldn't be started. _exit leaves out the exit handlers and the
        // buffers that the child has copied from the test.
        _exit(127);
    }
    // Goes on until the game has written its log, or has ended before that: waitpid gives 0 only
    // while the child still runs, and without it a failed start would be waited for without end.
    while (!std::filesystem::exists(player / "quorvel_log.txt") && waitpid(game, nullptr, WNOHANG) == 0)
        usleep(10'000); // until it has begun
    kill(game, SIGHUP);
    int status = 0;
    waitpid(game, &status, 0);
    // It must have left by itself with 0. Death by the signal would make WIFEXITED false.
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << status;
}

TEST(Program, EndsWithASentenceWhereADisplayRefusesIt)
{
    const TempFolder player;
    // Points to displays that shouldn't exist, and takes away a driver that the tests may have
    // set, with which no display is needed. If the game went on running, timeout would end it with
    // 124 and not 1.
    const int status =
        std::system(("DISPLAY=:199 WAYLAND_DISPLAY=:199 timeout 60 env -u SDL_VIDEODRIVER " + Game() + " --data '"
                     + (player / "").string() + "' > '" + (player / "log").string() + "' 2>&1")
                        .c_str());
    EXPECT_EQ(WEXITSTATUS(status), 1);
    EXPECT_THAT(Read(player / "log"), testing::HasSubstr("ERROR: the game can't open a window"));
}

TEST(Program, TakesNoTapForWhatTheLoadingScreenStillHides)
{
    // The screen for the choice exists while the loading screen still covers it. The tap has to
    // wait for that cover, so almost no time is allowed for it to go afterwards.
    const Outcome start = Play("wait Accept\ntap Accept\nwait CharacterSelectScreen(Clone) 10\ntap Female\n"
                               "gone LoadingScreen(Clone) 0.02\nquit\n");
    EXPECT_EQ(start.exitCode, 0) << start.log;
}

TEST(Program, CoinsOutliveItsEnd)
{
    const TempFolder player;
    std::ofstream(player / "remote_config.json")
        << R"({ "CoreSettings": { "socialFollow": { "showOnBoot": 1, "rewardAmount": 250 } } })";
    // The player leaves for the page and comes back, which closes the pop-up and pays. The kill
    // follows at once, so the coins must have been saved by then.
    const Outcome first = Play(std::string(KnownPlayer)
                                   + "give BUCKET_GAMEPLAY assigned_first_catagory GENERALKNOWLEDGE\n"
                                     "wait Follow(Clone)\npass 1\ntap Follow(Clone)\npass 0.5\n"
                                     "focus off\npass 2\nfocus on\ngone FollowUs-Popup(Clone)\nkill\n",
                               player / "");
    EXPECT_EQ(first.exitCode, 128 + SIGKILL) << first.log;
    // No line gives him coins, so 250 in the wallet can only be the reward from the settings
    // above.
    const Outcome second = Play("wait Wallet\ntext 250\n", player / "");
    EXPECT_EQ(second.exitCode, 0) << second.log;
}
