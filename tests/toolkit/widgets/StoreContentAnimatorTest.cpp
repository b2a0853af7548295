/*
 * Checks the order and pace in which a StoreContentAnimator brings in the animators below it, and
 * that hiding and showing the panel starts the row anew.
 */
#include "toolkit/widgets/StoreContentAnimator.h"

#include "engine/content/Template.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gtest/gtest.h>

TEST(StoreContent, ComesInOneAfterTheOtherEachTimeItIsShown)
{
    ListAllComponents();
    const TestResources resources;
    // Added before the panel is made, as its animators name these clips by path. With 9 seconds
    // each, no state runs out during the test.
    resources.Add("Animations/Cell", R"({ "first": "In", "In": { "length": 9 }, "Hidden": { "length": 9 } })");
    World world;
    SceneObject& panel = *Template::FromText(R"({ "components": [ { "type": "StoreContentAnimator" } ], "children": [
        { "name": "A", "components": [ { "type": "Animator", "m_clips": "Animations/Cell" } ] },
        { "name": "B", "components": [ { "type": "LayoutGroup" } ], "children": [
            { "name": "C", "components": [ { "type": "Animator", "m_clips": "Animations/Cell" } ] }, { "name": "D" },
            { "name": "E", "components": [ { "type": "Animator", "m_clips": "Animations/Cell" } ] } ] },
        { "name": "F" } ] })")
                              ->Instantiate();
    const auto in = [&] {
        std::string names;
        // Names come in the order of the tree, so "ACE" tells who is in and not who came first.
        panel.ForEachInChildren<Animator>(true, [&](const Animator& animator) {
            if (animator.IsCurrent("In"))
                names += animator.Owner()->Name();
        });
        return names;
    };
    for (int showing = 0; showing < 2; ++showing) {
        Pass(2.0 / 60);
        // C and E inside the LayoutGroup come before A, 0.05 seconds apart. D and F have no
        // Animator and cost no wait.
        EXPECT_EQ(in(), "C");
        Pass(0.05);
        EXPECT_EQ(in(), "CE");
        Pass(0.05);
        EXPECT_EQ(in(), "ACE");
        panel.SetActive(false);
        panel.SetActive(true);
    }
}
