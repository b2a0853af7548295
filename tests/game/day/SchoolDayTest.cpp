/*
 * These tests play school days with the real managers but with classes, screens and ads that take
 * no time and note what happens in s_told. The fixture supplies settings, services and a saved
 * game. Play builds the scene anew from that save, which is how a restart is imitated. FinishDay
 * and ChooseLesson then carry the player from one day to the next. The tests check which classes
 * are dealt, what survives a restart, how wages and difficulty move, and what happens when
 * progress arrives from the cloud.
 */
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/AdsAccess.h"
#include "boot/AudioAccess.h"
#include "boot/CoreServices.h"
#include "boot/GameCoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/core/Random.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "game/day/GameLevelManager.h"
#include "game/day/MiniGameManager.h"
#include "game/day/ReloadMainSceneOnCloudDataLoaded.h"
#include "game/day/WageManager.h"
#include "game/people/StudentManager.h"
#include "game/questions/DifficultyManager.h"
#include "game/records/GameBuckets.h"
#include "game/startup/GameManager.h"
#include "game/vocabulary/ClassScreens.h"
#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameplayEvents.h"
#include "kit/AllComponents.h"
#include "progress/ProgressManager.h"
#include "progress/UseStatsManager.h"
#include "settings/TilbaGameSettingsManager.h"
#include "social/SocialPlatformEvents.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"
#include "tests/TestResources.h"
#include "toolkit/popups/CoreUI.h"

#include <gmock/gmock.h>

#include <array>
#include <map>

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using enum MiniGameTypes;

namespace {

std::vector<std::string> s_told;

// A class that takes no time.
class StandIn : public MiniGameBeforeResults {
public:
    void SetUp() override { s_told.push_back("set up " + Owner()->Name()); }
    void Started() override { s_told.push_back("start " + Owner()->Name()); }
    // Goes straight to the results, so a class is over within the call that finishes it.
    void Finished() override { ShowResults(); }
    void Clean() override { s_told.push_back("clean " + Owner()->Name()); }
    // The bell test counts on this number: three progress events fill the bar by a third each.
    int SectionsPerGame() const override { return 3; }

    BOOST_DESCRIBE_CLASS(StandIn, (MiniGameBeforeResults), (), (), ())
};

class HomeStandIn : public HomeScreenBase {
public:
    void Config(bool) override { }

    BOOST_DESCRIBE_CLASS(HomeStandIn, (HomeScreenBase), (), (), ())
};

class ResultsStandIn : public ResultScreenBase {
public:
    void Config(const ClassResult&) override { s_told.push_back("results"); }

    BOOST_DESCRIBE_CLASS(ResultsStandIn, (ResultScreenBase), (), (), ())
};

// Besides ordinary entries this holds the awkward ones. A_LATER_KIND and NIGHTMARE are names the
// game doesn't know, and one kind is written in lower case and must still be understood. The
// second day's list has no known kind, so that day is dealt freely. MARKING_TEXT stands among the
// third classes with the highest weight, yet must not be dealt there. The ranges of the first two
// difficulties overlap at 4 and 5.
constexpr const char* Tuning = R"({
    "MiniGameOrder": {
        "unlockOrder": ["BODY_SCAN", "CHEATING", "CLEAN_BLACKBOARD", "A_LATER_KIND"],
        "levelOrder": [ { "miniGameOrder": ["PENCIL_SHARPENING", "MARKING_IMAGE_TEXT", "ASK_THE_CLASS"] },
                        { "miniGameOrder": ["A_LATER_KIND"] } ],
        "microGames": [ { "miniGame": "pencil_sharpening", "weight": 1 }, { "miniGame": "CLEAN_BLACKBOARD", "weight": 5 },
                        { "miniGame": "BREAK_UP_FIGHT", "weight": 1 } ],
        "firstMiniGames": [ { "miniGame": "MARKING_TEXT", "weight": 2 }, { "miniGame": "MARKING_DRAWING", "weight": 1 },
                            { "miniGame": "MARKING_MISSING_TEXT", "weight": 0 } ],
        "secondMiniGames": [ { "miniGame": "ASK_THE_CLASS", "weight": 1 }, { "miniGame": "CHEATING", "weight": 1 },
                             { "miniGame": "MARKING_TEXT", "weight": 9 }, { "miniGame": "HALL_MONITOR", "weight": 1 } ] },
    "DifficultyManagerSettings": { "minDifficulty": 0, "maxDifficulty": 20, "range": [
        { "clientId": "very_easy", "minValue": 0, "maxValue": 5 }, { "clientId": "EASY", "minValue": 4, "maxValue": 9 },
        { "clientId": "NIGHTMARE", "minValue": 0, "maxValue": 20 } ] } })";

// The difficulty ranges given here differ from those in the settings, so a test can tell which are
// in force. Teacher and Lesson have no kinds, as they are the two choices and not classes of the
// day. The percent sign is the place where SceneWithAllKinds puts the kinds for Class.
constexpr const char* Scene = R"({ "name": "Game",
    "components": [
        { "type": "GameManager", "m_canvas": "." }, { "type": "Canvas" },
        { "type": "DifficultyManager", "m_difficultyRanges": [
            { "difficulty": "VERY_EASY", "minValue": 9, "maxValue": 9 }, { "difficulty": "EASY", "minValue": 9, "maxValue": 9 },
            { "difficulty": "MEDIUM", "minValue": 10, "maxValue": 12 } ] },
        { "type": "WageManager" }, { "type": "GameLevelManager" },
        { "type": "StudentManager" }, { "type": "CharacterSelectionManager" },
        { "type": "MiniGameManager", "m_characterSelectMiniGame": "Teacher", "m_classSelectionMiniGame": "Lesson" } ],
    "children": [
        { "name": "Teacher", "components": [ { "type": "StandIn" } ] }, { "name": "Lesson", "components": [ { "type": "StandIn" } ] },
        { "name": "Pencil", "components": [ { "type": "StandIn", "m_kinds": ["PENCIL_SHARPENING"] } ] }, { "name": "Marking", "components": [ { "type": "StandIn",
            "m_kinds": ["MARKING_TEXT", "MARKING_MISSING_TEXT", "MARKING_IMAGE_TEXT", "MARKING_DRAWING"] } ] },
        { "name": "Ask", "components": [ { "type": "StandIn", "m_kinds": ["ASK_THE_CLASS"] } ] },
        { "name": "Class", "components": [ { "type": "StandIn", "m_kinds": [%] } ] } ] })";

// With all kinds that come after those of marking.
std::string SceneWithAllKinds()
{
    std::string kinds;
    // COUNT is the end of the enum and not a kind, so the loop stops before it. The names are
    // quoted and joined by commas to fit into the JSON array.
    for (int kind = static_cast<int>(CHEATING); kind < static_cast<int>(COUNT); ++kind)
        kinds += (kinds.empty() ? "\"" : ", \"") + NameOf(static_cast<MiniGameTypes>(kind)) + "\"";
    std::string scene = Scene;
    return scene.replace(scene.find('%'), 1, kinds);
}

// The ad is over at once: finished is called before the method returns, so whatever follows an ad
// happens within the same call.
struct TellingAds : AdsAccess {
    void ShowInterstitialAd(const std::string& location, Callback<> finished, bool) override
    {
        s_told.push_back("ad at " + location);
        finished();
    }
};

// The managers of a school day with classes that take no time, and a player who has chosen a teacher.
class SchoolDay : public SavedGame {
protected:
    SchoolDay()
    {
        // The configuration is a member, so the destructor takes it out of use again.
        QXConfig::Use(&config);
        ListAllComponents();
        ListComponents<StandIn, HomeStandIn, ResultsStandIn>();
        Time::Reset(true);
        resources.Add("LevelData", "{}");
        resources.Add("FirebaseConfigs/TilbaGameSettings", Tuning);
        resources.Add("FirebaseConfigs/CoreSettings", "{}");
        resources.Add("FirebaseConfigs/AppUpdateSettings", "{}");
        // Punishments are off unless a test replaces this, so they can't come between a class and
        // its results.
        resources.Add("FirebaseConfigs/PostTilbaGameSettings", R"({ "punishmentsEnabled": false })");
    }
    ~SchoolDay() override
    {
        // The services refer to members of this fixture and are cleared while those still exist.
        Riredara::Clear();
        QXConfig::Use(nullptr);
    }

    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketGameplay>());
        setup.projectBuckets.push_back(std::make_unique<BucketFTUE>());
        return setup;
    }

    void SetUp() override
    {
        SavedGame::SetUp();
        // Built from the bottom up, since each of these takes the ones before it: the server needs
        // the configuration and Firebase, and the settings need the server.
        configuration = std::make_unique<DesktopRemoteConfiguration>();
        firebase = new FirebaseManager(services);
        server = std::make_unique<FirebaseServerManager>(*configuration, *firebase, false);
        settings = std::make_unique<TilbaGameSettingsManager>(*server);
        core.saveData = manager.get();
        core.useStats = &useStats;
        core.ui = &ui;
        gameCore.progress = &progress;
        Riredara::Core.Initialise(core);
        Riredara::GameCore.Initialise(gameCore);
        Riredara::Ads.Initialise(ads);
        Riredara::Analytics.Initialise(analytics);
        Riredara::Firebase.Initialise(*server);
        // With a teacher already chosen, the days begin with a class and end with the choice of a
        // lesson.
        BucketGameplay::SetSelectedTeacherCharacterGender("female");
    }

    // As after a restart: the managers are made anew from what was saved.
    MiniGameManager& Play()
    {
        // The old managers have to go before new ones are made, or two sets would exist at once.
        // References from an earlier Play are dead after this. The log is cleared afterwards, so
        // it starts with the new scene.
        if (MiniGameManager::Exist())
            MiniGameManager::Instance()->Owner()->DestroyNow();
        s_told.clear();
        Template::FromText(SceneWithAllKinds())->Instantiate();
        Pass(0.1);
        return *MiniGameManager::Instance();
    }

    // To the choice of the next lesson.
    void FinishDay(MiniGameManager& classes)
    {
        // The count is taken once, before the loop. The last class puts the stage back to 0, so
        // reading it again each time would begin another day. At stage 1 of 3 classes it runs
        // twice.
        for (int left = classes.ClassPerDay() - progress.CurrentStage(); left > 0; --left)
            classes.MiniGameComplete(true);
    }
    // Makes the calls of a lesson choice by hand. The new day is dealt before the choice is
    // finished, and the event comes last; it is what tells the wages which lesson counts.
    void ChooseLesson(MiniGameManager& classes, QuestionCategory lesson)
    {
        DifficultyManager::Instance()->OnCatagorySelected(lesson);
        classes.ReconfigureMiniGameOrder();
        classes.FinishMiniGame();
        classes.MiniGameComplete(false);
        GameplayEvents::ClassroomSelected.Raise(lesson);
    }

    QXConfig config;
    TestResources resources;
    World world;
    // From here on the order of declaration matters: members are destroyed in reverse, so the
    // settings go before the server, and the server before the Firebase manager and the
    // configuration it was given.
    DesktopBackEndServices services;
    std::unique_ptr<DesktopRemoteConfiguration> configuration;
    Keep<FirebaseManager> firebase;
    std::unique_ptr<FirebaseServerManager> server;
    std::unique_ptr<TilbaGameSettingsManager> settings;
    ProgressManager progress;
    UseStatsManager useStats{[] { return std::string(); }};
    TellingAds ads;
    CoreUI ui; // without a canvas for pop-ups
    AnalyticsAccess analytics;
    CoreServices core;
    GameCoreServices gameCore;
};

// Relies on the marking kinds standing side by side in the enum, from MARKING_TEXT to
// MARKING_DRAWING.
bool IsMarking(MiniGameTypes kind)
{
    return kind >= MARKING_TEXT && kind <= MARKING_DRAWING;
}

// Names without a kind are dropped, so a list of nothing but unknown names comes out empty.
std::vector<MiniGameTypes> Kinds(const std::vector<std::string>& names)
{
    std::vector<MiniGameTypes> kinds;
    for (const std::string& name : names)
        if (const auto kind = FromName<MiniGameTypes>(name))
            kinds.push_back(*kind);
    return kinds;
}

// Under a tuning of its own, or that of a file.
class SixtyDays : public SchoolDay, public testing::WithParamInterface<const char*> {
protected:
    SixtyDays()
    {
        const std::string tuning = GetParam();
        // Replaces what the base constructor added, still before SetUp makes the settings. A
        // parameter ending in .json is a path to read; anything else is the settings text itself.
        resources.Add("FirebaseConfigs/TilbaGameSettings",
                      tuning.ends_with(".json") ? Files::Read(tuning).value() : tuning);
    }
};

} // namespace

// A given day comes as it is. In every other one each class is, of those in its list that aren't locked, the one dealt
// longest ago, or never; but what was unlocked the evening before comes at once.
TEST_P(SixtyDays, BringEveryKindInTurnAndNoneThatIsLocked)
{
    MiniGameManager& classes = Play();
    const QXTilba::MiniGameOrder& tuning = GameManager::Instance()->GameSetting().MiniGameOrder;
    // The three lists belong to the first, second and third class of a day, in this order.
    const std::array lists = {&tuning.microGames, &tuning.firstMiniGames, &tuning.secondMiniGames};
    // The running number of the deal in which a kind last came. Numbers start at 1, so the 0 that
    // the map gives to a new key means not dealt so far, and sorts before all others.
    std::map<MiniGameTypes, int> lastDealt;
    int deals = 0;
    // COUNT stands for no kind here, as it does in the answer of GetNextUnlock.
    MiniGameTypes unlocked = COUNT;
    for (std::size_t day = 0; day < 60; ++day) {
        SCOPED_TRACE("day " + std::to_string(day));
        ASSERT_EQ(progress.CurrentLevel(), static_cast<int>(day));
        const std::vector<MiniGameTypes> dealt = classes.GetMiniGamesForDay();
        // Has to stop the test, because the loop below reads three entries.
        ASSERT_EQ(dealt.size(), 3u);
        // Empty on days beyond the list and on days whose list has no known kind. Both count as
        // free days, so the rules below apply to them.
        const std::vector<MiniGameTypes> given =
            day < tuning.levelOrder.size() ? Kinds(tuning.levelOrder[day].miniGameOrder) : std::vector<MiniGameTypes>();
        EXPECT_TRUE(given.empty() || dealt == given);
        for (std::size_t i = 0; i < 3; ++i) {
            const MiniGameTypes kind = dealt[i];
            std::vector<std::string> names;
            std::ranges::transform(*lists[i], std::back_inserter(names), &QXTilba::MiniGameOrder::MiniGame::miniGame);
            std::vector<MiniGameTypes> choice = Kinds(names);
            std::erase_if(choice, [&](MiniGameTypes each) {
                return classes.IsMiniGameLocked(each) || (i == 2 && IsMarking(each)); // no two papers a day
            });
            // If the dealt kind last came as number 7 and another choice as number 4, the other
            // should have had its turn and the check fails. Two that haven't come yet are equal,
            // so either will do. Weights play no part: a kind with weight 0 takes its turn as
            // well.
            const auto isDealtEarlier = [&](MiniGameTypes each) { return lastDealt[each] < lastDealt[kind]; };
            if (given.empty()) {
                EXPECT_THAT(choice, Contains(kind));
                EXPECT_TRUE(kind == unlocked || std::ranges::none_of(choice, isDealtEarlier)) << NameOf(kind);
            }
            // Updated after the checks, which need the previous number, and on given days too,
            // since those also count as a turn.
            lastDealt[kind] = ++deals;
        }
        // Any of the three places will do for what was unlocked the evening before.
        EXPECT_TRUE(unlocked == COUNT || std::ranges::count(dealt, unlocked)) << NameOf(unlocked);

        FinishDay(classes);
        ASSERT_EQ(s_told.back(), "start Lesson");
        // Every tenth evening brings an unlock, first after day 9. Sixty days have six such
        // evenings, which must be enough for the whole unlock order, as the check after the loop
        // expects nothing to be left.
        unlocked = day % 10 == 9 ? classes.GetNextUnlock().type : COUNT;
        if (unlocked != COUNT)
            classes.UnlockMiniGame(unlocked);
        ChooseLesson(classes, QuestionCategory::FOOD);
    }
    EXPECT_EQ(classes.GetNextUnlock().type, COUNT);
    // Unknown names in the settings may be complained about, but nothing else may.
    EXPECT_THAT(complaints, Each(testing::ContainsRegex("The settings name '(A_LATER_KIND|NIGHTMARE)'")));
}

INSTANTIATE_TEST_SUITE_P(Own, SixtyDays, testing::Values(Tuning));
// The path is relative, so the tests have to run from the directory that holds resources.
INSTANTIATE_TEST_SUITE_P(Shipped, SixtyDays, testing::Values("resources/FirebaseConfigs/TilbaGameSettings.json"));

// To who knows all that he had before. Also if the game was closed before the next lesson was chosen.
TEST_F(SchoolDay, BringsWhatWasWonOnTheFirstEveningOnTheNextDayAndAnotherOneADayLaterAtMost)
{
    resources.Add("FirebaseConfigs/TilbaGameSettings",
                  Files::Read("resources/FirebaseConfigs/TilbaGameSettings.json").value());
    MiniGameManager* classes = &Play();
    std::vector<MiniGameTypes> known;
    // Collects all that is open from the start and saves it as already played, so that nothing old
    // is still waiting for its first turn and could compete with the two that are won.
    for (int kind = 0; kind < static_cast<int>(COUNT); ++kind)
        if (!classes->IsMiniGameLocked(static_cast<MiniGameTypes>(kind)))
            known.push_back(static_cast<MiniGameTypes>(kind));
    BucketGameplay::SetPlayedMiniGameOrder(known);
    FinishDay(*classes);
    std::vector<MiniGameTypes> won;
    for (int i = 0; i < 2; ++i) {
        won.push_back(classes->GetNextUnlock().type);
        EXPECT_TRUE(classes->UnlockMiniGame(won.back()));
    }
    // The restart comes between winning and choosing, so what was won has to be found in the save.
    // The pointer is renewed because the old manager is gone.
    classes = &Play();
    ChooseLesson(*classes, QuestionCategory::FOOD);
    std::vector<MiniGameTypes> dealt = classes->GetMiniGamesForDay();
    // The later of the two comes first. The earlier one has the day after as its last chance,
    // which is why both days are put together before the final check.
    EXPECT_THAT(dealt, Contains(won.back()));
    FinishDay(*classes);
    ChooseLesson(*classes, QuestionCategory::SPORT);
    dealt.insert(dealt.end(), classes->GetMiniGamesForDay().begin(), classes->GetMiniGamesForDay().end());
    EXPECT_THAT(dealt, Contains(won.front()));
}

TEST_F(SchoolDay, ARestartGoesOnWithTheSameClassAndWage)
{
    MiniGameManager& first = Play();
    FinishDay(first);
    WageManager::Instance()->AssignValues({QuestionCategory::FOOD, QuestionCategory::SPORT, QuestionCategory::SCIENCE});
    ChooseLesson(first, QuestionCategory::SPORT);
    first.MiniGameComplete(true);
    // A copy is needed here, because Play destroys the manager it comes from.
    const auto day = first.GetMiniGamesForDay();
    const int wage = WageManager::Instance()->GetWage(1);

    MiniGameManager& again = Play();
    EXPECT_EQ(again.GetMiniGamesForDay(), day);
    // One class of the day was completed, so the restart continues with the second, at index 1.
    EXPECT_EQ(again.GetCurrentMiniGame(), day[1]);
    // The class is set up but not yet started; that waits for GameStarted.
    EXPECT_EQ(s_told, std::vector<std::string>{"set up Marking"});
    EXPECT_EQ(WageManager::Instance()->GetWage(1), wage);
    EXPECT_EQ(DifficultyManager::Instance()->CurrentCatagory(), QuestionCategory::SPORT);

    GameplayEvents::GameStarted.Raise();
    EXPECT_EQ(s_told.back(), "start Marking");

    // But not with one that only another version of the game can play.
    for (const MiniGameTypes unknown : {MARKING_ARTSANDCRAFT, static_cast<MiniGameTypes>(99)}) {
        // Writes a saved day whose second class can't be played. It must be replaced by one that
        // fits the second place, and the second list of the tuning holds marking alone.
        BucketGameplay::SetMiniGameOrder<MiniGameTypes>({PENCIL_SHARPENING, unknown, ASK_THE_CLASS});
        EXPECT_TRUE(IsMarking(Play().GetCurrentMiniGame()));
    }
}

TEST_F(SchoolDay, AFinishedClassIsOverThoughThePlayerLeftAtOnce)
{
    Play().MiniGameComplete(true);
    GameLevelManager::Instance()->KeepClass();
    // After one completed class, KeepClass counts the second as done too, so the restart lands on
    // the third. The second restart checks that the step isn't taken again each time the game
    // opens.
    for (int starts = 0; starts < 2; ++starts)
        EXPECT_EQ(Play().GetCurrentMiniGame(), ASK_THE_CLASS);
    EXPECT_EQ(BucketGameplay::MiniGamesPlayed(), 2);

    GameLevelManager::Instance()->KeepClass();
    Play();
    // This time it was the last class of the day, so the restart leads to the choice of a lesson,
    // with the next day begun at stage 0.
    EXPECT_EQ(s_told, (std::vector<std::string>{"set up Lesson", "start Lesson"}));
    EXPECT_EQ(progress.CurrentLevel(), 1);
    EXPECT_EQ(progress.CurrentStage(), 0);
}

TEST_F(SchoolDay, AStageBeyondTheDayIsItsLastClass)
{
    progress.OverrideStage(7);
    EXPECT_EQ(Play().GetCurrentMiniGame(), ASK_THE_CLASS);
    // Stages run from 0 to 2, so 7 is brought down to 2 and saved that way.
    EXPECT_EQ(progress.CurrentStage(), 2);
}

TEST_F(SchoolDay, TheBellRingsOnceWhenAClassIsDone)
{
    // Counts the sounds played, whichever they are; the bell is the one this scene should make.
    struct Ears : AudioAccess {
        int rings = 0;
        void PlaySFX(const AudioClipReference&, const PlayOptions&) override { ++rings; }
    } ears;
    Riredara::Audio.Initialise(ears);
    resources.Add("Sounds/SoundList", "{}");
    resources.Add("Animations/Bell", R"({ "LevelProgress-SchoolBell-Ring": {}, "LevelProgress-SchoolBell-Idle": {} })");
    Play();
    SceneObject* const top = Template::FromText(R"({ "name": "Top", "components": [
        { "type": "Image", "m_fill": 0 }, { "type": "Animator", "m_clips": "Animations/Bell" }, { "type": "UIAnimator" },
        { "type": "ProgressBar", "m_barImage": ".", "m_day": "Day", "m_bellAnim": "." } ],
        "children": [ { "name": "Day", "components": [ { "type": "Label" } ] } ] })")
                                 ->Instantiate();
    Pass(0.1);
    for (const float part : {1 / 3.0f, 2 / 3.0f, 1.0f}) {
        EXPECT_EQ(ears.rings, 0);
        GameplayEvents::MinigameProgressMade.Raise();
        Pass(0.25);
        // A quarter of a second into a step the bar is halfway. In the first step that is 1/3 -
        // 1/6 = 1/6. After another 0.4 seconds it has arrived.
        EXPECT_NEAR(top->Get<Image>()->Fill(), part - 1 / 6.0f, 0.03f);
        Pass(0.4);
        EXPECT_FLOAT_EQ(top->Get<Image>()->Fill(), part);
    }
    GameplayEvents::MinigameProgressMade.Raise(); // one more than there should be
    Pass(1);
    EXPECT_EQ(ears.rings, 1);
}

TEST_F(SchoolDay, EndsWithAPunishmentBeforeTheLastResults)
{
    resources.Add(
        "FirebaseConfigs/PostTilbaGameSettings",
        R"({ "punishmentsEnabled": true, "startPunishmentsOnDayX": 2, "showInterstitialBeforePunishment": true })");
    resources.Add("Prefabs/Screens/LevelCompleteScreen",
                  R"({ "name": "LevelCompleteScreen", "components": [ { "type": "ResultsStandIn" } ] })");
    MiniGameManager& classes = Play();
    // Days count from 0 here, while the setting says 2 for the second day. The first pair is the
    // last class but a day too early, the next is the right day but not the last class, and only
    // the third brings a punishment.
    for (const auto& [day, stage] : {std::pair{0, 2}, {1, 1}, {1, 2}}) {
        progress.OverrideLevel(day);
        progress.OverrideStage(stage);
        s_told.clear();
        GameLevelManager::Instance()->TryShowLevelCompleteScreen({});
        if (day == 1 && stage == 2) {
            // Pencil is what gets cleaned, because Play set up the first class and the overrides
            // change the progress without changing the class.
            EXPECT_THAT(s_told, ElementsAre("ad at Punishment_Started", "clean Pencil", "set up Class"));
            // The results wait for the punishment to be finished, so the test has to end it
            // itself.
            classes.FinishMiniGame();
        }
        EXPECT_EQ(s_told.back(), "results");
        // Takes the results away again, so that the next case doesn't begin on top of them.
        GameScreenManager::PopScreen();
    }
}

TEST_F(SchoolDay, WagesGrowWithTheLessonAndTheShareOfWhatWentRight)
{
    Play();
    WageManager& wages = *WageManager::Instance();
    wages.ClearWages();
    // The place in the list sets the wage: the first lesson gets the highest range and the last
    // the lowest.
    wages.AssignValues({QuestionCategory::FOOD, QuestionCategory::SPORT, QuestionCategory::SCIENCE});
    EXPECT_EQ(wages.GetAssignValues(QuestionCategory::FOOD).value, glm::ivec2(112, 134));
    EXPECT_TRUE(wages.GetAssignValues(QuestionCategory::FOOD).highest);
    EXPECT_EQ(wages.GetAssignValues(QuestionCategory::SPORT).value, glm::ivec2(75, 90));
    EXPECT_EQ(wages.GetAssignValues(QuestionCategory::SCIENCE).value, glm::ivec2(50, 60));

    GameplayEvents::ClassroomSelected.Raise(QuestionCategory::SCIENCE);
    // The range of this lesson is 50 to 60. Half of the way is 55, and the wage is twice that. A
    // share above 1 counts as 1, so 1.5 gives twice 60, which is 120, and not 130.
    EXPECT_EQ(wages.GetWage(0.5f), 110);
    EXPECT_EQ(wages.GetWage(1.5f), 120);
    Pass(0.1);
    Start(); // after the program was killed
    EXPECT_EQ(wages.GetWage(1.5f), 120);
    // The services still have the pointer that SetUp took, so it is set again to the manager in
    // use now.
    core.saveData = manager.get();
}

TEST_F(SchoolDay, QuestionsFollowThePlayer)
{
    Play();
    DifficultyManager& difficulty = *DifficultyManager::Instance();
    for (int i = 0; i < 4; ++i)
        difficulty.UpdateDifficulty(0, false);
    // The value is now in both 0 to 5 and 4 to 9, so questions of both difficulties may come. With
    // the ranges written in the scene there would be no such overlap.
    EXPECT_THAT(difficulty.GetDifficulties(), ElementsAre(0, 1));
    difficulty.UpdateDifficulty(1, false);
    EXPECT_EQ(difficulty.GetCurrentDiffValue(), 4);
    difficulty.UpdateDifficulty(4, false);
    EXPECT_EQ(difficulty.GetCurrentDiffValue(), 4);
    difficulty.UpdateDifficulty(3, true);
    difficulty.UpdateDifficulty(2, false);
    difficulty.UpdateDifficulty(3, false);
    EXPECT_EQ(difficulty.GetCurrentDiffValue(), 0);
    // The value in use and the saved one are separate: the first is 0 here while the second is 2.
    EXPECT_EQ(BucketGameplay::CurrentDifficulty(), 2);

    BucketGameplay::SetCurrentDifficulty(48); // under another tuning
    Play();
    // The saved 48 is above the maximum of 20 in the settings and is brought down to it.
    EXPECT_EQ(DifficultyManager::Instance()->GetCurrentDiffValue(), 20);
}

TEST_F(SchoolDay, WakesManagersInTurnThoughTheyNeedOnesThatStillSleep)
{
    // Difficulty is listed first and so wakes while Game is still inactive. Whoever asks for the
    // game manager must in the end get the one from the scene, with its canvas, and not a
    // temporary one.
    Template::FromText(R"({ "name": "School", "components": [
            { "type": "ExecutionOrderManager", "m_executionOrderList": ["Difficulty", "Game"] } ],
        "children": [
            { "name": "Game", "active": false, "components": [ { "type": "GameManager", "m_canvas": "." }, { "type": "Canvas" } ] },
            { "name": "Difficulty", "active": false, "components": [ { "type": "DifficultyManager" } ] } ] })")
        ->Instantiate();
    EXPECT_FALSE(GameManager::IsTemporary());
    EXPECT_EQ(ScreenManager::Instance()->GetCanvas(), GameManager::Instance()->MainCanvas());
    EXPECT_TRUE(GameManager::Instance()->Owner()->IsActive());
}

TEST_F(SchoolDay, GoesHomeWithTheProgressThatTheCloudHasBrought)
{
    AudioAccess silence;
    Riredara::Audio.Initialise(silence);
    resources.Add("Prefabs/Screens/HomeScreen",
                  R"({ "name": "HomeScreen", "components": [ { "type": "HomeStandIn" } ] })");
    int restarts = 0;
    const Callback<> count = [&] { ++restarts; };
    GameplayEvents::RestartedGame += count;
    // Two listeners and two events make four requests to reload. They have to wait for a game and
    // then count as a single restart.
    for (int copies = 0; copies < 2; ++copies)
        SceneObject::Create("Reload")->Add<ReloadMainSceneOnCloudDataLoaded>();
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    Pass(3);
    EXPECT_EQ(restarts, 0); // there is no game yet
    MiniGameManager& classes = Play();
    EXPECT_EQ(restarts, 1);

    EXPECT_TRUE(classes.GoOnFromHome());
    // Progress, difficulty and the flag are changed here as the cloud might have left them. The
    // restart has to pick up the first two and clear the flag.
    progress.OverrideStage(1);
    BucketGameplay::SetCurrentDifficulty(7);
    GameManager::Instance()->StopShowingHomeScreen = true;
    s_told.clear();
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    Pass(0.1);
    EXPECT_EQ(restarts, 2);
    EXPECT_EQ(ScreenManager::Instance()->GetCurrentScreen()->GetScreenName(), "HomeScreen");
    EXPECT_FALSE(GameManager::Instance()->StopShowingHomeScreen);
    EXPECT_EQ(DifficultyManager::Instance()->GetCurrentDiffValue(), 7);
    classes.MiniGameComplete(true); // the class that the player has left
    // The class was left for the home screen, so its late completion must not move the stage on.
    EXPECT_EQ(progress.CurrentStage(), 1);
    EXPECT_THAT(s_told, ElementsAre("clean Pencil"));
    EXPECT_TRUE(classes.GoOnFromHome());
    // The second call finds the player already gone from home, so it does nothing and no class is
    // set up twice.
    EXPECT_FALSE(classes.GoOnFromHome());
    EXPECT_THAT(s_told, ElementsAre("clean Pencil", "set up Marking"));
    // Stage 1 of the first day, whose classes are given by the tuning.
    EXPECT_EQ(classes.GetCurrentMiniGame(), MARKING_IMAGE_TEXT);
    // The callback refers to a local counter and has to be removed before that goes out of scope.
    GameplayEvents::RestartedGame -= count;
}
