/*
 * Plays clips on an object that stands at x = 10 and checks where it goes, and what becomes of
 * callbacks when a state can't be played. "Walk" is added to the place where the object stands,
 * while "Sit" only has its first key replaced by that place. The fixture builds the object from
 * text and keeps the clips it uses, and XAfter lets time pass and then reads the position.
 */
#include "toolkit/widgets/UIAnimator.h"

#include "engine/content/Template.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"

#include <gmock/gmock.h>

#include <functional>

using testing::ElementsAre;

namespace {

class UIAnimatorTest : public testing::Test {
protected:
    UIAnimatorTest()
    {
        ListAllComponents();
        Time::Reset(true);
        child = Template::FromText(R"({"name": "Child", "position": [10, 0, 0], "components": [
            {"type": "Animator"},
            {"type": "UIAnimator", "m_animStates": [
                {"animationName": "Walk", "isPositionRelative": true},
                {"animationName": "Sit", "overrideFirstPosition": true}]}]})")
                    ->Instantiate();
        child->Get<Animator>()->SetClips(clips.get());
        animator = child->Get<UIAnimator>();
    }

    float XAfter(float seconds)
    {
        Pass(seconds);
        return child->Position().x;
    }

    Complaints complaints;
    World world;
    Keep<const ClipLibrary> clips = ClipLibrary::FromText(R"({
        "Walk": {"tracks": {"position": [[0, [0, 0, 0]], [1, [4, 0, 0], "Linear"]]}},
        "Sit": {"tracks": {"position": [[0, [20, 0, 0]], [1, [20, 0, 0]]]}}})",
                                                          "test");
    SceneObject* child;
    UIAnimator* animator;
};

} // namespace

TEST_F(UIAnimatorTest, BeginsWhereItsObjectStands)
{
    animator->PlayAnimation("Walk");
    EXPECT_FLOAT_EQ(XAfter(1 / 60.0f), 10);
    // The first frame showed the very start, so this is half of a one-second clip: 10 + 4 * 0.5 =
    // 12.
    EXPECT_NEAR(XAfter(0.5f), 12, 1e-3f);
    EXPECT_NEAR(XAfter(2), 14, 1e-3f); // and stays
    animator->PlayAnimation("Sit");
    EXPECT_NEAR(XAfter(1 / 60.0f), 14, 1e-3f);
    // The track itself stays at 20, but its first key is now 14, so halfway is 17.
    EXPECT_NEAR(XAfter(0.5f), 17, 1e-3f);
    EXPECT_NEAR(XAfter(2), 20, 1e-3f);
}

TEST_F(UIAnimatorTest, BeginsThereForPopUpsToo)
{
    AnimatorHelper* const asPopUpsHaveIt = animator;
    // Called through the base class, Play has to find the same starting place: 10 + 4 = 14, not 4.
    asPopUpsHaveIt->Play("Walk");
    EXPECT_NEAR(XAfter(2), 14, 1e-3f);
}

TEST_F(UIAnimatorTest, LetsGoOnWhoWaitsForAStateThatThereIsnt)
{
    int ends = 0;
    // A missing state counts as played: the answer is true and the callback runs within the call,
    // so a caller who waits for it isn't stuck.
    EXPECT_TRUE(animator->PlayAnimation("Dance", [&] { ++ends; }));
    EXPECT_EQ(ends, 1);
    child->SetActive(false);
    // On an inactive object the answer is false and the callback is dropped, so the caller has to
    // go by the result.
    EXPECT_FALSE(animator->PlayAnimation("Walk", [&] { ++ends; }));
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(complaints,
                ElementsAre("The animation Dance trying to be played in (Child(Clone)) doesn't exist",
                            "Trying to play animation: Walk, but animator is disabled"));
}

TEST_F(UIAnimatorTest, EndsARowOfIdlesThatArentThere)
{
    int idles = 0;
    // Each end asks for the next idle. As a missing state ends at once, the calls nest inside each
    // other and would use up the stack if nothing stopped them.
    std::function<void()> next = [&] {
        ++idles;
        animator->PlayAnimation("Idle", next);
    };
    next();
    EXPECT_LT(idles, 100);
}
