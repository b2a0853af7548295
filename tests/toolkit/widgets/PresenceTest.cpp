/*
 * Checks widgets whose look depends on what was shown or hidden before: Presence, which shrinks an
 * object away and brings it back, BigWord, of which the latest has the stage, and the YesButton
 * prefab, which centres its icon and label. The fixture gives each test a fresh World with a
 * Screen object as parent. Animations need Pass to move on, while the layout is asked for directly
 * with Canvas::LayOutAll.
 */
#include "toolkit/widgets/Presence.h"

#include "engine/content/Template.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"
#include "toolkit/widgets/BigWord.h"

#include <gtest/gtest.h>

namespace {

class OnScreen : public testing::Test {
protected:
    OnScreen()
    {
        ListAllComponents();
        Time::Reset(true);
    }

    World world;
    SceneObject* screen = SceneObject::Create("Screen");
};

} // namespace

TEST_F(OnScreen, WhatLeavesCanBeCalledBackAndKeepsItsSize)
{
    SceneObject* const hint = SceneObject::Create("Hint", screen);
    hint->SetScale(0.5f);
    Presence& presence = Presence::Of(*hint);
    presence.Hide();
    Pass(0.05);
    presence.Hide(); // once is enough
    Pass(0.05);
    EXPECT_TRUE(hint->IsActive());
    EXPECT_LT(hint->Scale().x, 0.5f); // on its way
    // Called back halfway, when the scale is already below 0.5. If that were taken for the
    // object's own size, it would stay too small.
    presence.Show();
    Pass(1);
    EXPECT_TRUE(hint->IsActive());
    EXPECT_FLOAT_EQ(hint->Scale().x, 0.5f);
    presence.Hide();
    Pass(1);
    EXPECT_FALSE(hint->IsActive());
    presence.Show();
    Pass(1);
    EXPECT_FLOAT_EQ(hint->Scale().x, 0.5f);
}

TEST_F(OnScreen, WhatLeavesTakesNoPress)
{
    SceneObject* const panel = SceneObject::Create("Panel", screen);
    panel->Add<Rect>();
    SceneObject* const place = SceneObject::Create("Button", panel);
    place->Add<Rect>();
    const auto* const button = place->Add<Button>();
    Presence& presence = Presence::Of(*panel);
    EXPECT_TRUE(button->IsInteractable());
    // No frame runs between these calls, so the button has to stop and start answering at once,
    // not when the animation is over.
    presence.Hide();
    EXPECT_FALSE(button->IsInteractable());
    presence.Show();
    EXPECT_TRUE(button->IsInteractable());
}

TEST_F(OnScreen, TheLastBigWordHasTheStage)
{
    const Template& model = *Template::Load("Prefabs/Widgets/BigWord");
    SceneObject* const first = model.Instantiate(screen);
    SceneObject* const second = model.Instantiate(screen);
    // Enabling the second made the first fade, which takes 0.1 seconds, so after 0.2 it is done.
    Pass(0.2);
    EXPECT_FLOAT_EQ(first->Get<CanvasGroup>()->Alpha(), 0);
    EXPECT_FLOAT_EQ(second->Get<CanvasGroup>()->Alpha(), 1);
    // Off and on again makes the first the latest one enabled, and the two change roles.
    first->SetActive(false);
    first->SetActive(true);
    Pass(0.2);
    EXPECT_FLOAT_EQ(first->Get<CanvasGroup>()->Alpha(), 1);
    EXPECT_FLOAT_EQ(second->Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(OnScreen, IconAndWordsStandTogetherInTheMiddleOfTheirButton)
{
    SceneObject* const button = Template::Load("Prefabs/Widgets/YesButton")->Instantiate(screen);
    const Rect& icon = *Rect::Of(button->Find("Icon"));
    const Rect& words = *Rect::Of(button->Find("Label"));
    auto& label = *button->Find("Label")->Get<Label>();
    // Two lengths, since fixed places could happen to suit one of them.
    for (const char* const text : {"Yes", "Certainly"}) {
        label.SetText(text);
        Canvas::LayOutAll(); // wherever in a frame it appeared
        const float left = icon.Position().x - icon.Size().x / 2;
        // The width of the text counts, not that of its Rect. If the icon is 40 wide and stands at
        // -30, it begins at -50, and the words have to end near 50.
        const float right = words.Position().x + label.Layout().Size().x / 2;
        EXPECT_NEAR(left, -right, 0.5f) << text;
    }
    button->Find("Icon")->SetActive(false);
    Canvas::LayOutAll();
    EXPECT_FLOAT_EQ(words.Position().x, 0);

    const Complaints complaints;
    // The layout has to cope with a button that has lost its label, and complain just once.
    button->Find("Label")->DestroyNow();
    Canvas::LayOutAll(); // ends nothing else
    EXPECT_EQ(complaints.size(), 1u);
}
