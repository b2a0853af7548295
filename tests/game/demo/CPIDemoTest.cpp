/*
 * Loads the Demo scene, reports touches to it, and reads back how far the film has run and which
 * objects are active. One world carries through the whole test, so each step starts where the last
 * one left the film: held, let go, held to the end, then tapped to begin anew.
 */
#include "engine/animation/Animator.h"
#include "engine/content/Scenes.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"

#include <gtest/gtest.h>

// Moves only under a finger, ends when the film has been seen, and begins anew.
TEST(CPIDemo, PlaysWhileAFingerIsDown)
{
    ListAllComponents();
    World world;
    Scenes::Load("Demo");
    Pass(0.1);
    const auto find = [&](const char* name) { return world.Find(name, true); };
    // The share of the clip that has played, times 7, so that two seconds under a finger compare
    // with about 1.85.
    const auto seen = [&] { return find("Film")->Get<Animator>()->NormalisedTime() * 7; };
    const auto touch = [](TouchPhase phase) { Input::Report({0, phase, {200, 700}}); };
    Pass(2);
    EXPECT_EQ(seen(), 0);
    touch(TouchPhase::Began);
    Pass(2);
    EXPECT_NEAR(seen(), 1.85, 0.1);
    touch(TouchPhase::Ended);
    Pass(0.5);
    // Read half a second after the finger lifts, so any running out is over before the film must
    // stand exactly still.
    const double stopped = seen();
    Pass(2);
    EXPECT_EQ(seen(), stopped);
    EXPECT_FALSE(find("Done")->IsActive());
    touch(TouchPhase::Began);
    Pass(6);
    EXPECT_TRUE(find("Done")->IsActive());
    EXPECT_FALSE(find("Hint")->IsActive());
    touch(TouchPhase::Ended);
    Pass(0.1);
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        Input::Report({0, phase, {270, 420}});
        Pass(0.1);
    }
    EXPECT_FALSE(find("Done")->IsActive());
    EXPECT_EQ(seen(), 0);
}
