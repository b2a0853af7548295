#include "engine/content/Scenes.h"

#include "engine/scene/World.h"
#include "tests/Complaints.h"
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
