/*
 * Follows scene objects from creation to destruction through a component that writes down each
 * hook it gets. Tests build a small tree, run frames and compare the written lines with the
 * expected order, taking them out each time. Callbacks set by a test let it throw, destroy or move
 * objects in the middle of a hook. Further tests cover references to the dead, events, routines
 * that wait, and poses in the tree.
 */
#include "engine/Engine.h"
#include "engine/scene/Reply.h"
#include "engine/scene/Time.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

namespace {

// Shared by all witnesses, so that the order between objects can be seen. Scene empties it before
// each test.
std::vector<std::string> s_told;

// Tells every hook, and does what a test asks inside one.
class Witness : public Component {
public:
    // A test can set this only after Add, so on an object that is awake "created" and "enabled"
    // are still told as "w". Most such tests throw those lines away with Told().
    std::string name = "w";
    std::function<void(const std::string& hook)> during;

    void Tell(const std::string& hook)
    {
        // Written before the test's own code runs, so the line is there even if that code throws
        // or destroys the object.
        s_told.push_back(name + " " + hook);
        if (during)
            during(hook);
    }
    Callback<> callback;

    void OnCreated() override { Tell("created"); }
    void OnEnabled() override { Tell("enabled"); }
    void OnStarted() override { Tell("started"); }
    void OnFrame() override { Tell("frame"); }
    void OnLateFrame() override { Tell("late"); }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }

    // Tells a step before it waits, so step 0 belongs to the call that starts the routine and
    // "done" comes one frame after the last step.
    Routine Count(int steps)
    {
        for (int i = 0; i < steps; ++i) {
            Tell("step " + std::to_string(i));
            co_await NextFrame();
        }
        Tell("done");
    }
    Routine CountTwice()
    {
        co_await Count(1);
        co_await Count(1);
    }
    Routine WaitSeconds(double seconds, bool real)
    {
        co_await (real ? RealSeconds(seconds) : Seconds(seconds));
        Tell("woke");
    }
    Routine Listen(Event<int>& event)
    {
        // Takes the first value the event raises. The second reply is held by the callback field
        // alone besides this routine, so a test can answer it by calling the field or give it up
        // by clearing it.
        Reply<int> number(event);
        co_await number;
        Tell("heard " + std::to_string(number.Get()));
        Reply<> forgotten;
        callback = forgotten;
        co_await forgotten;
        Tell(forgotten.HasCome() ? "was called" : "went on without a call");
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("on purpose");
    }
    Routine StopMyself(RoutineHandle* handle)
    {
        // The caller's handle is assigned when the start call returns. Stopping before this wait
        // would therefore use the old handle.
        co_await NextFrame();
        handle->Stop();
        Tell("still in the step");
        co_await NextFrame();
        Tell("never");
    }
};

class Scene : public testing::Test {
protected:
    Scene()
    {
        s_told.clear();
        Time::Reset(true);
    }

    static void Frame() { Engine::RunFrame(1 / 60.0); }

    // Hands out the lines and leaves the list empty, so each check sees just what is new since the
    // last one.
    static std::vector<std::string> Told() { return std::exchange(s_told, {}); }

    World world;
};

using Lines = std::vector<std::string>;

} // namespace

TEST_F(Scene, HooksComeInTheOrderOfALife)
{
    SceneObject* const top = SceneObject::CreateAsleep("top", nullptr);
    SceneObject* const child = SceneObject::Create("child", top);
    top->Add<Witness>()->name = "a";
    child->Add<Witness>()->name = "b";
    SceneObject* const sleeper = SceneObject::Create("sleeper", top);
    // Asleep before the witness is added, so "c" tells nothing in the whole test, not even that it
    // was destroyed.
    sleeper->SetActive(false);
    sleeper->Add<Witness>()->name = "c";
    EXPECT_EQ(Told(), Lines{});
    top->Wake();
    EXPECT_EQ(Told(), (Lines{"a created", "a enabled", "b created", "b enabled"}));
    Frame();
    // Each phase goes through the whole tree, parents first, before the next one begins. Waking up
    // again below does not repeat "started".
    EXPECT_EQ(Told(), (Lines{"a started", "b started", "a frame", "b frame", "a late", "b late"}));
    child->SetActive(false);
    child->SetActive(true);
    EXPECT_EQ(Told(), (Lines{"b disabled", "b enabled"}));

    const Ref<Witness> ref = child->Get<Witness>();
    top->Destroy();
    // Destroy() only marks the tree. It lives through one more frame, and its references turn
    // false after that.
    EXPECT_TRUE(ref);
    Frame();
    EXPECT_EQ(
        Told(),
        (Lines{"a frame", "b frame", "a late", "b late", "a disabled", "b disabled", "a destroyed", "b destroyed"}));
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->Tell(""), std::logic_error);
}

TEST_F(Scene, AnErrorEndsOnlyItsHook)
{
    auto* const bad = SceneObject::Create("bad")->Add<Witness>();
    // Set after Add, so it throws from "started" on. The later hooks of the same component still
    // come.
    bad->during = [](const std::string&) { throw std::runtime_error("on purpose"); };
    SceneObject::Create("good")->Add<Witness>()->name = "good";
    Told();
    Frame();
    EXPECT_EQ(Told(), (Lines{"w started", "good started", "w frame", "good frame", "w late", "good late"}));
}

TEST_F(Scene, DestroyNowInsideAHookReadsAsGoneAtOnce)
{
    SceneObject* const object = SceneObject::Create("suicide");
    auto* const witness = object->Add<Witness>();
    const Ref<SceneObject> ref = object;
    witness->during = [&](const std::string& hook) {
        // Destroying leads to further hooks, which come through here too. The check keeps them
        // from doing it all again.
        if (hook == "frame") {
            object->DestroyNow();
            EXPECT_FALSE(ref);
            object->SetActive(true); // calls on the dead do nothing
            witness->SetEnabled(true);
            object->Destroy();
        }
    };
    Told();
    Frame();
    Frame();
    EXPECT_EQ(Told(), (Lines{"w started", "w frame", "w disabled", "w destroyed"}));
}

TEST_F(Scene, WhatIsReplacedAtOnceNeverStarts)
{
    SceneObject* const screen = SceneObject::Create("screen");
    SceneObject::Create("panel", screen)->Add<Witness>();
    SceneObject* const saved = SceneObject::Create("saved", screen);
    saved->Add<Witness>()->name = "saved";
    screen->Destroy();
    Told();
    // The screen is marked but not yet gone. What leaves it before the end of the frame is saved,
    // while the panel goes without ever being started.
    saved->SetParent(nullptr);
    Frame();
    EXPECT_EQ(Told(), (Lines{"saved started", "saved frame", "saved late", "w disabled", "w destroyed"}));
}

TEST_F(Scene, WhatIsPutBelowTheDyingGoesWithThem)
{
    SceneObject* const top = SceneObject::Create("top");
    SceneObject* const late = SceneObject::Create("late");
    late->Add<Witness>()->name = "late";
    // Keeps the dead component usable after its end, so that its owner can still be reached below.
    const Keep<Witness> dead = top->Add<Witness>();
    dead->during = [&](const std::string& hook) {
        if (hook == "destroyed")
            late->SetParent(top);
    };
    Told();
    top->DestroyNow();
    // "late" joins a parent that is already being destroyed, and goes through its own end in the
    // same call.
    EXPECT_EQ(Told(), (Lines{"w disabled", "w destroyed", "late disabled", "late destroyed"}));
    Frame();
    dead->Owner()->Add<Witness>(); // the sanitizer tells whether that stays in memory
    EXPECT_EQ(Told(), Lines{});
}

TEST_F(Scene, TheDeadHearNoEventButTakeLateAnswers)
{
    Event<const std::string&> rung;
    auto* const forgetful = SceneObject::Create("forgetful")->Add<Witness>();
    auto* const other = SceneObject::Create("other")->Add<Witness>();
    other->name = "other";
    const Callback<const std::string&> answer(forgetful, &Witness::Tell);
    rung += {forgetful, &Witness::Tell}; // and no -=, ever
    rung += {other, &Witness::Tell};
    forgetful->Owner()->Destroy();
    Frame();
    Frame();
    Told();
    rung.Raise("bell");
    EXPECT_EQ(Told(), Lines{"other bell"});
    // A callback that is called directly still reaches the dead component. Only the event leaves
    // it out.
    answer("answer");
    EXPECT_EQ(Told(), Lines{"w answer"});
}

TEST_F(Scene, RaisingCallsTheSubscribersOfThatMoment)
{
    Event<> event;
    Lines calls;
    const Callback<> late([&] { calls.push_back("late"); });
    Callback<> first;
    first = [&] {
        calls.push_back("first");
        event -= late;
        event += late;
        event += late;
    };
    event += first;
    event += late;
    event.Raise();
    EXPECT_EQ(calls, (Lines{"first", "late"}));
    // One "first" and two "late": the removal took the old entry and both additions count from the
    // next raise on.
    EXPECT_EQ(event.Count(), 3u);
}

TEST_F(Scene, RoutinesStepWithTheFramesAndEndWithTheirOwner)
{
    auto* const w = SceneObject::Create("o")->Add<Witness>();
    Told();
    auto handle = w->StartRoutine(w->CountTwice());
    EXPECT_EQ(Told(), Lines{"w step 0"}); // inside the start call
    w->SetEnabled(false); // does not stop it
    Told();
    Frame();
    // The end of the first count and the start of the second fall into one frame, as awaiting
    // another routine costs no frame of its own.
    EXPECT_EQ(Told(), (Lines{"w done", "w step 0"}));
    Frame();
    EXPECT_EQ(Told(), Lines{"w done"});
    EXPECT_FALSE(handle.IsRunning());

    handle = w->StartRoutine(w->StopMyself(&handle));
    Frame();
    Frame();
    EXPECT_EQ(Told(), Lines{"w still in the step"});

    w->StartRoutine(w->Fail());
    handle = w->StartRoutine(w->Count(9));
    Frame();
    // The error of the other routine ended that one alone.
    EXPECT_TRUE(handle.IsRunning());
    w->Owner()->SetActive(false); // for good
    w->Owner()->SetActive(true);
    EXPECT_FALSE(handle.IsRunning());
    w->Owner()->SetActive(false);
    // On a sleeping object a routine is over before it begins.
    EXPECT_FALSE(w->StartRoutine(w->Count(1)).IsRunning());
}

TEST_F(Scene, RoutinesWaitForWhatSomebodySaysAndNeverForNobody)
{
    Event<int> event;
    auto* const w = SceneObject::Create("o")->Add<Witness>();
    w->SetEnabled(false);
    for (const bool isCalled : {true, false}) {
        auto handle = w->StartRoutine(w->Listen(event));
        Frame();
        Told();
        event.Raise(3);
        // No frame has passed since the 3 came, yet the reply keeps its first value.
        event.Raise(4); // too late
        Frame();
        EXPECT_EQ(Told(), Lines{"w heard 3"});
        Frame();
        EXPECT_TRUE(handle.IsRunning());
        if (isCalled)
            w->callback();
        // Drops the last holder of the reply. In the second round nobody has called it, and the
        // routine goes on instead of waiting forever.
        w->callback = {};
        Frame();
        EXPECT_EQ(Told(), Lines{isCalled ? "w was called" : "w went on without a call"});
        EXPECT_EQ(event.Count(), 0u);
    }
    // The routine subscribed during the start call. Stopping it destroys its reply, which takes
    // itself off the event.
    w->StartRoutine(w->Listen(event)).Stop();
    EXPECT_EQ(event.Count(), 0u);
}

TEST_F(Scene, ScaledWaitsStandStillWithTheClock)
{
    auto* const w = SceneObject::Create("o")->Add<Witness>();
    w->SetEnabled(false);
    for (bool real : {false, true}) {
        Time::SetScale(0);
        const auto handle = w->StartRoutine(w->WaitSeconds(0.5, real));
        // 29 frames are 0.483 seconds and the 30th makes 0.5. At scale 0 that wakes only the
        // routine that waits in real time; the other needs 30 more frames at scale 1.
        for (int i = 0; i < 29; ++i)
            Frame();
        EXPECT_TRUE(handle.IsRunning());
        Frame();
        EXPECT_EQ(handle.IsRunning(), !real);
        Time::SetScale(1);
        for (int i = 0; i < 30; ++i)
            Frame();
        EXPECT_FALSE(handle.IsRunning());
    }
}

TEST_F(Scene, PosesFollowTheTree)
{
    SceneObject* const parent = SceneObject::Create("parent");
    SceneObject* const child = SceneObject::Create("child", parent);
    child->SetPosition({0, 0, 1});
    parent->SetEulerAngles({0, 90, 0}); // yaw turns +Z to +X
    EXPECT_NEAR(child->WorldPosition().x, 1, 1e-5);
    parent->SetEulerAngles({90, 0, 0}); // pitch looks down
    EXPECT_NEAR(child->WorldPosition().y, -1, 1e-5);
    const glm::vec3 angles{20, 130, 300};
    parent->SetEulerAngles(angles);
    for (int i = 0; i < 3; ++i)
        EXPECT_NEAR(parent->EulerAngles()[i], angles[i], 1e-3);
    const glm::vec3 before = child->WorldPosition();
    parent->SetScale(2);
    // The parent's new scale would move the child twice as far away, so its own position has to be
    // halved to stay in place.
    child->SetWorldPosition(before);
    child->SetParent(nullptr, true);
    EXPECT_NEAR(glm::distance(before, child->WorldPosition()), 0, 1e-5);
    // Leaving the parent with its pose kept turns the inherited scale of 2 into the child's own.
    EXPECT_EQ(child->Scale(), glm::vec3(2)); // it looks as before
    child->SetScale(1);

    // The limbs of a figure's left side are those of the right in a mirror.
    parent->SetScale({-1, 1, 1});
    child->SetParent(parent);
    SceneObject* const hand = SceneObject::Create("hand", child);
    child->SetEulerAngles({10, 20, 30});
    hand->SetEulerAngles({40, 50, 60});
    // The third column is where the matrix takes +Z. Its length is 1, as the scales are 1 or -1,
    // so it can be compared with Forward().
    const glm::vec3 forward(hand->WorldMatrix()[2]);
    EXPECT_NEAR(glm::distance(hand->Forward(), forward), 0, 1e-5);
    const glm::quat rotation = hand->WorldRotation();
    // The quaternion without any turn, w first. The rotation must come back from the world
    // rotation alone, through the mirrored parent.
    hand->SetRotation({1, 0, 0, 0});
    hand->SetWorldRotation(rotation);
    EXPECT_NEAR(glm::distance(glm::vec3(hand->WorldMatrix()[2]), forward), 0, 1e-5);
}
