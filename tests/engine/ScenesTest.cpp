#include "engine/content/Scenes.h"

#include "engine/animation/Animator.h"
#include "engine/content/Curtain.h"
#include "engine/content/ReadAhead.h"
#include "engine/Engine.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> NamesInWorld()
{
    std::vector<std::string> names;
    for (const SceneObject* root : World::Get().Roots())
        names.push_back(root->Name());
    return names;
}

using Names = std::vector<std::string>;

} // namespace

TEST(Scenes, OneTakesThePlaceOfAnotherBetweenFrames)
{
    const TestResources resources;
    resources.Add("Scenes/Home", R"({ "children": [ { "name": "Door" } ] })");
    resources.Add("Scenes/Class", "{}");
    resources.Add("Scenes/Yard", "{}");
    const Complaints complaints;
    World world;
    SceneObject::Create("Teacher")->SurviveSceneLoads();
    SceneObject::Create("Chalk");

    const auto home = Scenes::Load("Home");
    EXPECT_FALSE(home->isDone);
    EXPECT_EQ(NamesInWorld(), (Names{"Teacher", "Chalk"}));
    Scenes::Step();
    EXPECT_TRUE(home->isDone && !home->failed);
    EXPECT_EQ(NamesInWorld(), (Names{"Teacher", "Home"}));
    EXPECT_TRUE(world.Find("Home/Door"));

    Scenes::Add("Yard");
    EXPECT_EQ(NamesInWorld(), (Names{"Teacher", "Home", "Yard"}));
    EXPECT_TRUE(Scenes::Remove("Yard"));
    EXPECT_FALSE(Scenes::Remove("Yard"));
    world.RunEndOfFrame();
    EXPECT_EQ(NamesInWorld(), (Names{"Teacher", "Home"}));

    const auto nowhere = Scenes::Load("Nowhere");
    Scenes::Step();
    EXPECT_TRUE(nowhere->isDone && nowhere->failed);
    EXPECT_EQ(Scenes::Current(), "Home");
    EXPECT_EQ(complaints.size(), 1u);

    const auto overtaken = Scenes::Load("Yard");
    Scenes::Load("Class");
    Scenes::Step();
    EXPECT_TRUE(overtaken->failed);
    EXPECT_EQ(NamesInWorld(), (Names{"Teacher", "Class"}));

    world.Find("Class")->SetName("Changed");
    Scenes::Reload();
    Scenes::Step();
    EXPECT_EQ(NamesInWorld(), (Names{"Teacher", "Class"}));
}

TEST(ReadAhead, KeepsWhatTheNextSceneNeeds)
{
    ListComponents<ReadAhead>();
    const TestResources resources;
    resources.Add("Chalk", R"({ "name": "Chalk" })");
    resources.Add("Scenes/Class", "{}");
    resources.Add("Scenes/Boot", R"({ "children": [ { "name": "Ahead",
        "components": [ { "type": "ReadAhead", "m_templates": ["Chalk"] } ] } ] })");
    World world;
    Time::Reset(true);
    Scenes::Load("Boot");
    Pass(1);
    resources.Add("Chalk", R"({ "name": "Sponge" })"); // whoever reads it now finds this

    Scenes::Load("Class");
    Pass(0.1);
    LoadedContent::ForgetUnused();
    EXPECT_EQ(Template::Load("Chalk")->Name(), "Chalk");
    Pass(5);
    EXPECT_EQ(NamesInWorld(), Names{"Class"});
    LoadedContent::ForgetUnused();
    EXPECT_EQ(Template::Load("Chalk")->Name(), "Sponge");
}

TEST(Curtain, HidesOneChangeOfSceneHoweverLongItTakes)
{
    ListComponents<Animator>();
    const TestResources resources;
    resources.Add("Scenes/Class", "{}");
    resources.Add("Scenes/Yard", "{}");
    resources.Add("Clips", R"({ "Close": { "length": 0.3 }, "Open": { "length": 0.3 } })");
    resources.Add("Paper", R"({ "components": [ { "type": "Animator", "m_clips": "Clips", "m_unscaled": true } ] })");
    World world;
    Time::Reset(true);
    Time::SetScale(0);
    const auto pass = [&](int frames, double secondsEach = 0.02) {
        for (; frames > 0; --frames)
            Engine::RunFrame(secondsEach);
    };
    const auto isHeard = [&] {
        Input::Report(Key::Back);
        pass(1);
        return Input::IsPressed(Key::Back);
    };

    Input::Report({0, TouchPhase::Began, {1, 1}});
    pass(1);
    Curtain::Change(*Template::Load("Paper"), "Class");
    Curtain::Change(*Template::Load("Paper"), "Yard"); // of two fast taps the first counts
    pass(14);
    EXPECT_EQ(NamesInWorld().size(), 1u); // the curtain
    EXPECT_FALSE(isHeard());
    pass(6);
    EXPECT_EQ(Scenes::Current(), "Class");
    EXPECT_EQ(NamesInWorld().size(), 2u);
    pass(1, 5);
    pass(11);
    EXPECT_EQ(NamesInWorld().size(), 2u);
    EXPECT_FALSE(isHeard());
    pass(7);
    EXPECT_EQ(NamesInWorld(), Names{"Class"});
    EXPECT_TRUE(isHeard());
    EXPECT_TRUE(Input::Touches().empty()); // the finger that was down has yet to lift
}
