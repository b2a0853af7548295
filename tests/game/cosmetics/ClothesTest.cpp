/*
 * These tests build small figures from JSON templates and check what clothing does to them. One
 * binds a coat's shape to the limbs of its wearer and reads the bounds of the shape as the limbs
 * move. The other has a cosmetic handler change outfits and looks at which body parts stay active.
 * The fixture lists the components before a template is read, since the templates name them by
 * type.
 */
#include "engine/content/Template.h"
#include "engine/drawing/Shape.h"
#include "engine/scene/World.h"
#include "game/cosmetics/StudentCosmeticHandler.h"
#include "kit/AllComponents.h"
#include "tests/TestResources.h"

#include <gtest/gtest.h>

namespace {

class Clothes : public testing::Test {
protected:
    Clothes() { ListAllComponents(); }

    World world;
};

} // namespace

TEST_F(Clothes, FollowTheLimbsOfWhoeverWearsThem)
{
    // The ball and its mirror image hang on different bones: bone 1 is the coat's Arm, bone 2 its
    // Tail. The figure has an Arm of its own but no Tail, so the two halves show a bone that finds
    // its partner and one that doesn't.
    SceneObject* const figure = Template::FromText(R"({ "children": [
        { "name": "Arm", "position": [1, 0, 0] },
        { "name": "Skin", "components": [ { "type": "Shape", "m_bones": ["../Arm"] } ] },
        { "name": "Coat", "children": [ { "name": "Arm" }, { "name": "Tail" } ], "components": [
            { "type": "Shape", "m_bones": ["Arm", "Tail"], "m_pieces": [
                { "kind": "Ball", "position": [1, -1, 0], "mirrored": true, "bones": [1], "mirroredBones": [2] } ] },
            { "type": "ClothingFix", "m_targetSkin": "../Skin" } ] } ] })")
                                    ->Instantiate();
    const auto* const coat = figure->Find("Coat")->Get<Shape>();
    const auto reach = [&] { return coat->WorldBounds(); };
    EXPECT_NEAR(reach().min.y, -1.05f, 0.01f); // nothing moves by being bound
    figure->Find("Arm")->SetPosition({1, 3, 0});
    // The ball's centre goes from -1 to 2 with the arm's three units, and its radius adds 0.05.
    EXPECT_NEAR(reach().max.y, 2.05f, 0.01f);
    EXPECT_NEAR(reach().min.y, -1.05f, 0.01f) << "there is no tail, so that stays with the coat";
    EXPECT_NEAR(reach().min.x, -1.05f, 0.01f);
}

TEST_F(Clothes, HideWhatHasNoRoomUnderThem)
{
    TestResources resources;
    // The hat also covers a beard, which this child lacks, so a missing part has to be tolerated.
    resources.Add("StudentCosmeticHandlerData", R"({ "cosmetics": [
        { "cosmeticID": "bear", "covers": ["Skirt", "Head/Bun"], "mesh": [ { "kind": "Ball" } ] },
        { "cosmeticID": "hat", "covers": ["Head/Bun", "Head/Beard"], "mesh": [ { "kind": "Ball" } ] } ] })");
    SceneObject* const child = Template::FromText(R"({
        "components": [ { "type": "StudentCosmeticHandler", "m_meshRenderer": "Outfit" } ],
        "children": [ { "name": "Outfit", "components": [ { "type": "Shape", "m_enabled": false } ] },
            { "name": "Skirt" }, { "name": "Head", "children": [ { "name": "Bun" } ] } ] })")
                                   ->Instantiate();
    struct Case {
        const char* worn;
        bool outfit, skirt, bun;
    };
    // The order matters: going from bear to hat must bring the skirt back while the bun stays
    // hidden.
    for (const Case& now :
         {Case{"bear", true, false, false}, {"hat", true, true, false}, {"default", false, true, true}}) {
        child->Get<StudentCosmeticHandler>()->Wear(now.worn);
        EXPECT_EQ(child->Find("Outfit")->Get<Shape>()->IsEnabled(), now.outfit) << now.worn;
        EXPECT_EQ(child->Find("Skirt")->IsActive(), now.skirt) << now.worn;
        EXPECT_EQ(child->Find("Head/Bun")->IsActive(), now.bun) << now.worn;
    }
    child->Get<StudentCosmeticHandler>()->SetEnabled(false);
    child->Get<StudentCosmeticHandler>()->Wear("bear");
    EXPECT_FALSE(child->Find("Outfit")->Get<Shape>()->IsEnabled()) << "who keeps his own clothes";
}
