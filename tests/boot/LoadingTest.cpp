/*
 * Plays the time between start-up and the game scene: steps that run one after the other in an
 * EventsQueue, and a LoadingManager that brings the scene when they are done or the wait is over.
 * The fixture makes its manager known as Riredara::Loading and notes the events of loading in
 * `happened`. Time moves only through Pass, in frames of a fiftieth of a second, so the tests can
 * say when a thing has to happen.
 */
#include "boot/ActionsDispatcher.h"
#include "boot/EventsQueue.h"
#include "boot/LoadingManager.h"
#include "boot/QXConfig.h"
#include "boot/Riredara.h"
#include "engine/content/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/Complaints.h"
#include "tests/TestResources.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A program from the end of its start-up until the scene "Home" can be played.
class Loading : public testing::Test {
protected:
    static constexpr int FramesASecond = 50;

    Loading()
    {
        Time::Reset(true);
        resources.Add("Scenes/Home", "{}");
        resources.Add("Prefabs/Loading/QXLoadingScreen", R"({ "name": "LoadingScreen" })");
        config.m_loading.m_enabled = true;
        config.m_loading.m_sceneToLoad = "Assets/Scenes/Home.scene";
        config.m_loading.m_showCustomSplashScreen = false;
        QXConfig::Use(&config);
        ActionsDispatcher::Initialize();
        Riredara::Loading.Initialise(manager);
        LoadingManager::OnLoadingStarted += {this, &Loading::TellStarted};
        LoadingManager::OnLoadingCompleted += {this, &Loading::TellCompleted};
    }
    ~Loading() override
    {
        // Taken off with the same pairs of object and method that were added, because these events
        // are static and would go on calling a fixture that is gone.
        LoadingManager::OnLoadingStarted -= {this, &Loading::TellStarted};
        LoadingManager::OnLoadingCompleted -= {this, &Loading::TellCompleted};
        Riredara::Clear();
        Scenes::Step(); // what was last asked for
        QXConfig::Use(nullptr);
        Time::Reset(false);
    }

    // Runs whole frames, with scene changes last. Pass(0.02) is 0.02 × 50 = 1 frame, the finest
    // step in which a test can look.
    void Pass(double seconds)
    {
        for (int frame = 0; frame < seconds * FramesASecond; ++frame) {
            Time::Advance(1.0 / FramesASecond);
            world.RunStarted();
            world.RunFrames();
            world.RunRoutines();
            world.RunEndOfFrame();
            Scenes::Step();
        }
    }
    bool IsScreenShown() const { return world.Find("LoadingScreen(Clone)"); }

    void FinishStartUp() { happened.push_back("last steps"); }
    void TellStarted() { happened.push_back("started"); }
    void TellCompleted() { happened.push_back("completed"); }

    TestResources resources;
    Complaints complaints;
    QXConfig config;
    World world;
    std::vector<std::string> happened;
    // Has to be declared before `manager`, which is built from it, since members are initialised
    // in the order of their declaration.
    Callback<> lastSteps{this, &Loading::FinishStartUp};
    LoadingManager manager{lastSteps};
};

// A step of the start-up that ends when the test says so, or by itself.
struct Step {
    // Only referred to, so the queue and the list must outlive the step. The step in turn must
    // stay where it is, as the queue knows it by its address.
    EventsQueue& queue;
    std::vector<std::string>& ran;
    std::string id;
    bool endsAtOnce = false, fails = false;

    void Run()
    {
        // Noted before anything else, so that a step which fails or ends at once is still seen to
        // have run. With both flags set it ends first and throws afterwards.
        ran.push_back(id);
        if (endsAtOnce)
            End();
        if (fails)
            throw std::runtime_error(id + " fails");
    }
    void Begin() { queue.Subscribe({this, &Step::Run}, "Test." + id); }
    void End() { queue.Unsubscribe({this, &Step::Run}); }
};

} // namespace

TEST_F(Loading, StepsRunOneAtATimeInTheConfiguredOrder)
{
    EventsQueue queue({"Test.first", "Test.second", "Test.third", "Test.absent"});
    queue.Initialise();
    std::vector<std::string> ran;
    Step other{queue, ran, "other"}, third{queue, ran, "third"}, second{queue, ran, "second"},
        again{queue, ran, "second"}, first{queue, ran, "first"}, late{queue, ran, "late"};
    // Begun in nearly the reverse of the configured order, with one name used twice, and none may
    // run before the manager is initialised.
    for (Step* step : {&other, &third, &second, &again, &first})
        step->Begin();
    EXPECT_THAT(ran, IsEmpty());
    manager.Initialise(1);
    EXPECT_THAT(ran, ElementsAre("first"));
    second.End(); // withdraws before its turn
    third.endsAtOnce = true;
    first.End();
    // "second" has withdrawn, "absent" never came, and neither holds up the rest. "third" ends
    // within its own Run, so the same call goes on to "other", which comes last because the
    // configuration doesn't name it.
    EXPECT_THAT(ran, ElementsAre("first", "third", "other"));
    EXPECT_EQ(manager.Progress(), 0);
    other.End();
    EXPECT_EQ(manager.Progress(), 1);
    late.Begin();
    // With the queue worked off, a late step has nobody to wait for and runs at once.
    EXPECT_EQ(ran.back(), "late");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Loading, AFailingStepMakesWayForTheNext)
{
    EventsQueue queue({});
    queue.Initialise();
    std::vector<std::string> ran;
    Step broken{queue, ran, "broken", false, true}, ended{queue, ran, "ended", true, true},
        second{queue, ran, "second"}, third{queue, ran, "third"};
    for (Step* step : {&broken, &ended, &second, &third})
        step->Begin();
    manager.Initialise(1);
    // "broken" never ends, so its exception has to move the queue on. "ended" has already moved it
    // on, so its exception must not do so again, or "third" would be here as well.
    EXPECT_THAT(ran, ElementsAre("broken", "ended", "second"));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("broken fails"), HasSubstr("ended fails")));
    second.End();
    third.End();
    EXPECT_EQ(manager.Progress(), 1);
}

TEST_F(Loading, TheSceneComesWhenAllAreDoneOrThePlayerHasWaitedLongEnough)
{
    struct Case {
        const char* name;
        // A first start waits up to 10 seconds for what is registered, later ones 1 second, as the
        // two cases without network show.
        int bootCount;
        LoadingDependency dependency;
        double released; // seconds after the start; 0 for never
        // The seconds at which the scene has to be there and the screen gone. The screen usually
        // leaves 0.15 after the scene, but in the last case the scene comes at 1 and the screen
        // stays until the release at 3.
        double sceneBy, endBy;
    };
    for (const Case& c : {
             Case{"all done", 1, {}, 0.5, 0.5, 0.65},
             Case{"first start without network", 1, {}, 0, 10, 10.15},
             Case{"later start without network", 2, {}, 0, 1, 1.15},
             Case{"the splash holds the scene", 2, {.weight = 0, .waitUntilUnregistered = true}, 3, 3, 3.15},
             Case{"a question holds the screen", 2, {.showLoadingUntilUnregistered = true}, 3, 1, 3},
         }) {
        SCOPED_TRACE(c.name);
        happened.clear();
        // Removes the scene of the case before, which would otherwise be found at once and taken
        // for the new one.
        world.DestroyScene();
        LoadingManager loading(lastSteps);
        loading.Register("one", c.dependency);
        loading.Initialise(c.bootCount);
        EXPECT_THAT(happened, ElementsAre("started"));
        double scene = 0, end = 0;
        // 12 seconds are more than the longest case needs, 10.15, so a manager that never finishes
        // fails the test instead of hanging it.
        for (double now = 0.02; now < 12 && !end; now += 0.02) {
            Pass(0.02);
            // The window is one frame wide, so the release happens once. It comes from another
            // thread, which the manager has to put up with.
            if (c.released > 0 && now >= c.released && now < c.released + 0.02)
                std::thread([&] { loading.Unregister("one"); }).join();
            if (!scene && world.Find("Home"))
                scene = now;
            if (loading.IsLoaded())
                end = now;
            else
                EXPECT_TRUE(IsScreenShown());
        }
        // The tolerance of 0.06 is three frames.
        EXPECT_NEAR(scene, c.sceneBy, 0.06);
        EXPECT_NEAR(end, c.endBy, 0.06);
        EXPECT_FALSE(IsScreenShown());
        EXPECT_THAT(happened, ElementsAre("started", "last steps", "completed"));
    }
}

TEST_F(Loading, GoesOnWithoutWhatIsMissing)
{
    config.m_loading.m_sceneToLoad.clear();
    LoadingManager sceneless(lastSteps);
    sceneless.Initialise(2);
    Pass(1.5);
    EXPECT_TRUE(sceneless.IsLoaded());
    // A missing scene is reported, but loading is completed all the same.
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("names no scene")));
    sceneless.Register("late", {});
    sceneless.Unregister("nobody");
    EXPECT_THAT(complaints[1], HasSubstr("after loading has been completed"));
    EXPECT_THAT(complaints[2], HasSubstr("that is not registered"));

    happened.clear();
    config.m_loading.m_enabled = false;
    manager.Initialise(1);
    Pass(0.9);
    EXPECT_THAT(happened, IsEmpty());
    // When loading is switched off, the three events still come in their usual order, together,
    // between 0.9 and 1.1 seconds after the start.
    Pass(0.2);
    EXPECT_THAT(happened, ElementsAre("started", "last steps", "completed"));
}
