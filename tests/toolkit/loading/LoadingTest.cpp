/*
 * Follows the loading of the game from the last part of its start-up until the scene can be
 * played. An events queue runs start-up steps one after another, while a loading manager waits for
 * the queue and for registered dependencies, loads the scene behind a loading screen and tells its
 * start and end. The fixture wires both into the shared services and writes what it is told into
 * one list, so the tests can compare order as well as time. Time passes only as the tests let it.
 */
#include "analytics/vocabulary/AnalyticsAccess.h"
#include "boot/ActionsDispatcher.h"
#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "savedata/SdkBuckets.h"
#include "tests/Pass.h"
#include "tests/savedata/SavedGame.h"
#include "tests/toolkit/loading/LoadingContent.h"
#include "toolkit/loading/EventsQueue.h"
#include "toolkit/loading/LoadingManager.h"
#include "toolkit/loading/LoadingScreen.h"
#include "toolkit/popups/CoreUI.h"

#include <gmock/gmock.h>

#include <thread>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A program from the end of its start-up until the scene "Home" can be played.
class Loading : public SavedGame {
protected:
    void SetUp() override
    {
        QXConfig::Use(&config);
        SavedGame::SetUp();
        ListAllComponents();
        Time::Reset(true);
        resources.Add("Scenes/Home", "{}");
        AddLoadingScreen(resources);
        resources.Add("Prefabs/Loading/SplashScreen", R"({ "name": "Splash", "components": [
            { "type": "Animator", "m_clips": "Animations/PlainScreens" }, { "type": "SplashScreenUI" } ] })");
        config.m_loading.m_enabled = true;
        // The configured path has a leading folder and an ending that the resource "Scenes/Home",
        // added above, does without.
        config.m_loading.m_sceneToLoad = "Assets/Scenes/Home.scene";
        config.m_loading.m_showCustomSplashScreen = false;
        ActionsDispatcher::Initialize();
        ui.Initialise();
        Riredara::Core.Initialise(core);
        Riredara::Analytics.Initialise(analytics);
        Riredara::Loading.Initialise(loading);
        // The boot count decides how long loading waits for its dependencies; 1 stands for the
        // very first start.
        BucketUseStats::SetBootCount(1);
        LoadingManager::OnLoadingStarted += {this, &Loading::TellStarted};
        LoadingManager::OnLoadingCompleted += {this, &Loading::TellCompleted};
    }
    // The two events are static and outlive the fixture, so its callbacks must be taken out. A
    // scene change still pending is carried out here, while the world and the configuration exist.
    ~Loading() override
    {
        LoadingManager::OnLoadingStarted -= {this, &Loading::TellStarted};
        LoadingManager::OnLoadingCompleted -= {this, &Loading::TellCompleted};
        Riredara::Clear();
        Scenes::Step(); // what was last asked for
        QXConfig::Use(nullptr);
    }

    // Shown means found in the world by name; a screen made from a prefab has "(Clone)" behind its
    // name.
    bool IsShown(const char* screen) const { return world.Find(screen); }

    void FinishStartUp() { happened.push_back("last steps"); }
    void TellStarted() { happened.push_back("started"); }
    void TellCompleted() { happened.push_back("completed"); }

    TestResources resources;
    QXConfig config;
    World world;
    std::vector<std::string> happened;
    // The manager below is built from this callback, and the services further down point at the
    // queue and the user interface, so the order of these members matters.
    Callback<> lastSteps{this, &Loading::FinishStartUp};
    LoadingManager loading{lastSteps};
    EventsQueue queue{{"Test.first", "Test.second", "Test.third", "Test.absent"}};
    AnalyticsAccess analytics;
    CoreUI ui;
    CoreServices core{.eventsQueue = &queue, .ui = &ui};
};

// A step of the start-up that ends when the test says so, or by itself.
struct Step {
    EventsQueue& queue;
    std::vector<std::string>& ran;
    std::string id;
    bool endsAtOnce = false, fails = false;

    void Run()
    {
        ran.push_back(id);
        // Ending comes before failing, so a step with both flags throws when it has already left
        // the queue.
        if (endsAtOnce)
            End();
        if (fails)
            throw std::runtime_error(id + " fails");
    }
    void Begin() { queue.Subscribe({this, &Step::Run}, "Test." + id); }
    // The same object and method make an equal callback, by which the queue finds the one to
    // remove. A step must therefore stay at its address while it is subscribed.
    void End() { queue.Unsubscribe({this, &Step::Run}); }
};

} // namespace

TEST_F(Loading, StepsRunOneAtATimeInTheConfiguredOrder)
{
    queue.Initialise();
    std::vector<std::string> ran;
    // The steps begin in an order unlike the configured one. "other" isn't configured at all, and
    // "again" shares its id with "second".
    Step other{queue, ran, "other"}, third{queue, ran, "third"}, second{queue, ran, "second"},
        again{queue, ran, "second"}, first{queue, ran, "first"}, late{queue, ran, "late"};
    for (Step* step : {&other, &third, &second, &again, &first})
        step->Begin();
    // The queue collects steps but doesn't run them until loading is initialised.
    EXPECT_THAT(ran, IsEmpty());
    loading.Initialise();
    EXPECT_THAT(ran, ElementsAre("first"));
    second.End(); // withdraws before its turn
    // Ending inside its own run, "third" makes way at once, so a single call of first.End() brings
    // up both "third" and "other".
    third.endsAtOnce = true;
    first.End();
    // "again" doesn't run either, although "second" has withdrawn. "other" comes after the
    // configured steps, and "Test.absent", which nobody subscribed to, holds nothing up.
    EXPECT_THAT(ran, ElementsAre("first", "third", "other"));
    // Two steps are done, but the progress stays at 0 until the last has ended.
    EXPECT_EQ(loading.Progress(), 0);
    other.End();
    EXPECT_EQ(loading.Progress(), 1);
    // Once the queue has run dry, a newcomer runs as soon as it subscribes.
    late.Begin();
    EXPECT_EQ(ran.back(), "late");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Loading, AFailingStepMakesWayForTheNext)
{
    queue.Initialise();
    std::vector<std::string> ran;
    // "broken" throws without ending, so the queue itself has to move on. "ended" has left before
    // it throws.
    Step broken{queue, ran, "broken", false, true}, ended{queue, ran, "ended", true, true}, next{queue, ran, "next"},
        last{queue, ran, "last"};
    for (Step* step : {&broken, &ended, &next, &last})
        step->Begin();
    loading.Initialise();
    // "last" isn't here yet: a failure after the end must not move the queue on a second time, or
    // it would have begun beside "next".
    EXPECT_THAT(ran, ElementsAre("broken", "ended", "next"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("broken fails"), HasSubstr("ended fails")));
    next.End();
    last.End();
    EXPECT_EQ(loading.Progress(), 1);
}

TEST_F(Loading, TheSceneComesWhenAllAreDoneOrThePlayerHasWaitedLongEnough)
{
    struct Case {
        const char* name;
        int bootCount;
        LoadingDependency dependency;
        double released; // seconds after the start; 0 for never
        double sceneBy, endBy;
    };
    // An open dependency is waited for 10 seconds on the first start and 1 second on later ones.
    // waitUntilUnregistered lifts that limit for the scene; showLoadingUntilUnregistered lets the
    // scene come after 1 second but keeps the screen until the release at 3. Otherwise the screen
    // ends about 0.15 seconds after the scene comes.
    for (const Case& c : {
             Case{"all done", 1, {}, 0.5, 0.5, 0.65},
             Case{"first start without network", 1, {}, 0, 10, 10.15},
             Case{"later start without network", 2, {}, 0, 1, 1.15},
             Case{"the splash holds the scene", 2, {.weight = 0, .waitUntilUnregistered = true}, 3, 3, 3.15},
             Case{"a question holds the screen", 2, {.showLoadingUntilUnregistered = true}, 3, 1, 3},
         }) {
        SCOPED_TRACE(c.name);
        happened.clear();
        world.DestroyScene();
        BucketUseStats::SetBootCount(c.bootCount);
        Riredara::Loading.Clear();
        // A manager that has completed complains about new dependencies, so each case gets its
        // own.
        LoadingManager run(lastSteps);
        Riredara::Loading.Initialise(run);
        run.Register("one", c.dependency);
        run.Initialise();
        EXPECT_THAT(happened, ElementsAre("started"));
        double scene = 0, end = 0;
        // Just under 12 seconds, enough for the longest case with its 10.15.
        for (int frame = 1; frame < 12 * 60 && !end; ++frame) {
            Pass(1 / 60.0);
            const double now = frame / 60.0;
            // The exact comparison works because 30 / 60.0 and 180 / 60.0 are exactly 0.5 and 3; 0
            // never matches, as frames count from 1. The release comes from another thread, joined
            // before the next frame, since dependencies may end outside the main thread.
            if (now == c.released)
                std::thread([&] { run.Unregister("one"); }).join();
            if (!scene && world.Find("Home"))
                scene = now;
            if (run.IsLoaded())
                end = now;
            else
                EXPECT_TRUE(IsShown("LoadingScreen(Clone)"));
        }
        // The tolerance is a little more than three frames.
        EXPECT_NEAR(scene, c.sceneBy, 0.06);
        EXPECT_NEAR(end, c.endBy, 0.06);
        EXPECT_EQ(world.FindFirst<LoadingScreen>()->Owner()->GetInChildren<Image>()->Fill(), 1);
        // The screen is still there when loading is over and goes with its Outro clip of 0.1
        // seconds.
        Pass(0.2);
        EXPECT_FALSE(IsShown("LoadingScreen(Clone)"));
        EXPECT_THAT(happened, ElementsAre("started", "last steps", "completed"));
    }
}

TEST_F(Loading, TheSplashIsSeenToItsEnd)
{
    config.m_loading.m_showCustomSplashScreen = true;
    config.m_loading.m_splashScreenDurationSeconds = 3;
    queue.Initialise();
    loading.Initialise();
    Pass(1);
    CoreEvents::SystemBackPressed.Raise();
    // 2.9 of the 3 seconds are over. The back button pressed in between must not cut the splash
    // short, and the scene waits for it.
    Pass(1.9);
    EXPECT_TRUE(IsShown("Splash(Clone)"));
    EXPECT_FALSE(IsShown("Home"));
    Pass(0.4);
    EXPECT_FALSE(IsShown("Splash(Clone)"));
    EXPECT_TRUE(IsShown("Home"));
    EXPECT_TRUE(loading.IsLoaded());
}

TEST_F(Loading, ASplashWithoutTimeHoldsNobodyUp)
{
    config.m_loading.m_showCustomSplashScreen = true;
    config.m_loading.m_splashScreenDurationSeconds = 0;
    queue.Initialise();
    loading.Initialise();
    Pass(0.2);
    EXPECT_FALSE(IsShown("Splash(Clone)"));
    EXPECT_TRUE(loading.IsLoaded());
}

TEST_F(Loading, TheScreenStaysUntilTheSceneHasItsCanvas)
{
    config.m_loading.m_waitForGameplayCanvas = true;
    loading.Initialise();
    // This is beyond the 10 seconds of a first start, so the canvas is all that is still waited
    // for.
    Pass(11);
    EXPECT_TRUE(IsShown("Home"));
    EXPECT_FALSE(loading.IsLoaded());
    ui.SetGameplayCanvas(SceneObject::Create("Canvas")->Add<Canvas>());
    // Setting the canvas completes the loading at once, without another frame.
    EXPECT_TRUE(loading.IsLoaded());
}

TEST_F(Loading, GoesOnWithoutWhatIsMissing)
{
    config.m_loading.m_sceneToLoad.clear();
    // A later start waits 1 second at most, so 1.5 seconds are enough below.
    BucketUseStats::SetBootCount(2);
    LoadingManager sceneless(lastSteps);
    sceneless.Initialise();
    Pass(1.5);
    EXPECT_TRUE(sceneless.IsLoaded());
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("names no scene")));
    // Registering too late and unregistering an unknown name are complained about and change
    // nothing that is checked here.
    sceneless.Register("late", {});
    sceneless.Unregister("nobody");
    EXPECT_THAT(complaints[1], HasSubstr("after loading has been completed"));
    EXPECT_THAT(complaints[2], HasSubstr("that is not registered"));

    // The manager without a scene has written its own events into the same list.
    happened.clear();
    config.m_loading.m_enabled = false;
    loading.Initialise();
    Pass(0.9);
    EXPECT_THAT(happened, IsEmpty());
    Pass(0.2);
    // With loading switched off the same three events still come in the same order, after about a
    // second.
    EXPECT_THAT(happened, ElementsAre("started", "last steps", "completed"));
}
