/*
 * Builds a small stage from text and follows one child of a Company through a whole visit: coming
 * with a camera shot, reacting to events and leaving when another shot takes over. Everything
 * hangs on one running clock, so each Pass is chosen against the clip lengths and the wait given
 * in the text, and changing one of them shifts the later checks.
 */
#include "game/people/Company.h"

#include "engine/content/Template.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/scene/Time.h"
#include "game/vocabulary/GameplayEvents.h"
#include "tests/Pass.h"
#include "tests/TestResources.h"

#include <gtest/gtest.h>

TEST(Company, ComesWithItsShotSharesTheMoodAndLeaves)
{
    World world;
    Time::Reset(true);
    ListComponents<Animator, Company, VirtualCamera>();
    const TestResources resources;
    resources.Add("Animations/Child", R"json({ "first": "Comes", "Comes": { "length": 0.5 },
        "Waits": { "length": 1, "loop": true }, "Cheers": { "length": 1 }, "Worries": { "length": 1 },
        "Sighs": { "length": 1 }, "Goes": { "length": 0.5 } })json");
    SceneObject* const stage = Template::FromText(R"json({ "children": [
        { "name": "Results", "components": [{ "type": "VirtualCamera", "m_priority": 11 }] },
        { "name": "Paper", "components": [{ "type": "VirtualCamera", "m_priority": 0 }] },
        { "name": "Confetti", "active": false },
        { "name": "Company",
          "components": [{ "type": "Company", "m_shots": [
            { "shot": "../Results", "wait": 0.5, "mood": "Waits", "exits": ["Goes"] }],
                           "m_happy": ["Cheers"], "m_worried": ["Worries", "Sighs"],
                           "m_confetti": "../Confetti" }],
          "children": [{ "name": "Ada", "active": false,
                         "components": [{ "type": "Animator", "m_clips": "Animations/Child" }] }] } ] })json")
                                   ->Instantiate();
    const SceneObject& ada = *stage->Find("Company/Ada");
    const Animator& does = *ada.Get<Animator>();
    // 0.4 s falls short of the shot's wait of 0.5. With 0.3 more, 0.7 s have gone and the child is
    // about 0.2 into the half second of Comes.
    Pass(0.4f);
    EXPECT_FALSE(ada.IsActive()); // others leave first
    Pass(0.3f);
    EXPECT_TRUE(does.IsCurrent("Comes"));
    Pass(0.5f);
    EXPECT_TRUE(does.IsCurrent("Waits"));
    // 0.4 counts as worrying and the 0.5 raised further down as happy. Worries lasts 1 s, so 1.4 s
    // after this the second worried clip must be playing.
    GameplayEvents::TeacherReact.Raise(0.4f);
    Pass(0.2f);
    EXPECT_TRUE(does.IsCurrent("Worries"));
    Pass(1.2f);
    EXPECT_TRUE(does.IsCurrent("Sighs")); // and not back to the mood of before
    GameplayEvents::TeacherReact.Raise(0.5f);
    Pass(0.2f);
    EXPECT_TRUE(does.IsCurrent("Cheers"));
    GameplayEvents::Celebrated.Raise();
    EXPECT_TRUE(stage->Find("Confetti")->IsActive());

    VirtualCamera& paper = *stage->Find("Paper")->Get<VirtualCamera>();
    // 12 outranks the 11 of Results, so the company's shot is no longer the one in view. Goes
    // lasts 0.5 s: still playing after 0.3, over after 0.8.
    paper.SetPriority(12);
    Pass(0.3f);
    EXPECT_TRUE(does.IsCurrent("Goes"));
    EXPECT_FALSE(stage->Find("Confetti")->IsActive());
    Pass(0.5f);
    EXPECT_FALSE(ada.IsActive());

    // Results is back in view for only 0.3 s of its 0.5 s wait, so the coming must be called off
    // rather than finish later.
    paper.SetPriority(0);
    Pass(0.3f);
    paper.SetPriority(12);
    Pass(0.1f);
    EXPECT_FALSE(ada.IsActive()); // she hadn't come yet
}
