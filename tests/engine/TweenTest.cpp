/*
 * Starts tweens on scene objects, lets time run with Pass and checks the values reached and how
 * tweens end. The fixture resets the clock before each test, as time is shared. Values on the way
 * are compared with some room, while several end values have to be exact. Callbacks append to
 * told, which shows what ended and in which order.
 */
#include "engine/animation/Tween.h"

#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "tests/Pass.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>
#include <utility>

namespace {

class TweenTest : public testing::Test {
protected:
    TweenTest() { Time::Reset(true); }

    World world;
    SceneObject* object = SceneObject::Create("object");
    std::string told;
};

} // namespace

TEST_F(TweenTest, MovesFromWhereItsTargetIsWhenItBegins)
{
    Tween::Position(object, {10, 0, 0}, 1).After(0.5f).Then([&] { told += "end"; });
    object->SetPosition({4, 0, 0});
    Pass(1);
    // Half a second of delay leaves half of the one-second move: from 4 to 10 that is 7. The 4 was
    // set after the tween was made, so the start must be read when the move begins.
    EXPECT_NEAR(object->Position().x, 7, 0.15f);
    Pass(1);
    EXPECT_EQ(object->Position().x, 10);
    EXPECT_EQ(told, "end");
}

TEST_F(TweenTest, FollowsADrawnCurve)
{
    float value = 0;
    Tween::Value(object, 0, 1, 1, [&](float now) { value = now; }).Ease({{{0, 0}, {0.2f, 0.8f}, {0.6f, 1.2f}, {1, 1}}});
    // The curve is smooth and may pass its target. Its slopes at 0.2 and 0.6 follow from the
    // neighbouring points, 1.2 / 0.6 = 2 and 0.2 / 0.8 = 0.25, so at 0.4 it stands at 1 + 0.4 / 8
    // * (2 - 0.25) = 1.0875, above the 1.0 of a straight line.
    const std::pair<float, float> moments[] = {{0.2f, 0.8f}, {0.4f, 1.0875f}, {0.6f, 1.2f}, {1.1f, 1}};
    float now = 0;
    for (const auto& [time, expected] : moments) {
        Pass(time - now);
        now = time;
        EXPECT_NEAR(value, expected, 0.04f) << time;
    }
    EXPECT_EQ(value, 1);
}

TEST_F(TweenTest, FadesAndColours)
{
    auto* const group = object->Add<CanvasGroup>();
    auto* const image = object->Add<Image>();
    group->SetAlpha(0.5f);
    Tween::Alpha(group, 0, 1);
    Tween::Tint(image, Colour(1, 0, 0, 0), 1);
    Pass(0.5);
    EXPECT_NEAR(group->Alpha(), 0.25f, 0.01f);
    EXPECT_NEAR(image->Tint().g, 0.5f, 0.02f);
    Pass(0.6);
    EXPECT_EQ(group->Alpha(), 0);
    EXPECT_EQ(image->Tint(), Colour(1, 0, 0, 0));
}

TEST_F(TweenTest, SequencesRepeatsAndKills)
{
    Tween first = Tween::Custom(object, 0.2f, [&](float share) { told += share == 1 ? "a" : ""; }).Repeat(2);
    first.Then(Tween::Custom(object, 0.1f, [&](float share) { told += share == 1 ? "b" : ""; }));
    Pass(0.35f);
    // The first round is over at 0.2, but a share of 1 is given only when the last one ends at
    // 0.4. Then "b" takes 0.1 more, so both are told by 0.65.
    EXPECT_EQ(told, "");
    Pass(0.3f);
    EXPECT_EQ(told, "ab");

    Tween endless = Tween::Scale(object, glm::vec3(2), 0.5f).Repeat(-1, true);
    Pass(0.1f);
    EXPECT_LT(object->Scale().x, 1.5f); // there comes first
    Pass(5);
    EXPECT_TRUE(endless.IsRunning());
    endless.Kill();
    const glm::vec3 scale = object->Scale();
    Pass(0.3f);
    EXPECT_EQ(object->Scale(), scale);
}

TEST_F(TweenTest, IsNoLessSmoothAfterAWeek)
{
    float value = 0;
    Tween::Value(object, 0, 1, 1, [&](float now) { value = now; }).Repeat(-1);
    // A step of 1/64 second at this scale is 604800 seconds, a whole number of rounds. A float of
    // that size moves in steps of 0.0625, so the small frames that follow would be lost if the
    // time were counted in one.
    Time::SetScale(7 * 86400 * 64);
    Time::Advance(1 / 64.0);
    Tween::StepAll();
    Time::SetScale(1);
    Pass(0.25);
    EXPECT_NEAR(value, 0.25f, 0.01f);
}

TEST_F(TweenTest, TakesTheNextOneWithItHoweverItBreaksOff)
{
    SceneObject* const other = SceneObject::Create("other");
    const struct {
        const char* how;
        void (*breakOff)(SceneObject* first);
    } cases[] = {
        {"all of its target are killed", [](SceneObject* first) { Tween::KillAllOf(first); }},
        {"its target is gone", [](SceneObject* first) { first->DestroyNow(); }},
        {"it fails", [](SceneObject* first) { first->SetActive(false); }},
    };
    for (const auto& [how, breakOff] : cases) {
        SceneObject* const first = SceneObject::Create("first");
        const Tween next = Tween::Delay(other, 0.1f).Then([&] { told += how; });
        // Once first is destroyed this must not be called again, as it reads the object. In the
        // last case it throws as soon as the object is inactive.
        Tween::Custom(first, 0.5f, [first](float) {
            if (!first->IsActive())
                throw std::runtime_error("on purpose");
        }).Then(next);
        Pass(0.1f);
        breakOff(first);
        Pass(1);
        EXPECT_FALSE(next.IsRunning()) << how;
    }
    EXPECT_EQ(told, "");
}

TEST_F(TweenTest, EndsWithItsTargetAndStandsStillWithTheClock)
{
    Time::SetScale(0);
    Tween::Value(object, 0, 1, 0.1f, [&](float value) { told += value == 1 ? "scaled" : ""; });
    Tween::Value(object, 0, 1, 0.1f, [&](float value) { told += value == 1 ? "real" : ""; }).Unscaled();
    Pass(0.2f);
    EXPECT_EQ(told, "real");
    Time::SetScale(1);
    const Tween orphan = Tween::Position(object, {1, 1, 1}, 5).Then([&] { told += "never"; });
    // Ends the orphan and also the scaled tween, which stood still at scale 0 and would otherwise
    // finish in the next six seconds and tell "scaled".
    object->Destroy();
    Pass(6);
    EXPECT_FALSE(orphan.IsRunning());
    EXPECT_EQ(told, "real");
}

TEST_F(TweenTest, LeadsThroughTheWorldWhereverItsTargetHangs)
{
    SceneObject* const cart = SceneObject::Create("cart");
    cart->SetEulerAngles({0, 90, 0});
    object->SetParent(cart);
    Tween::WorldPosition(object, {4, 0, 0}, 1);
    Tween::WorldRotation(object, RotationFromEuler({0, 180, 0}), 1);
    Pass(0.5f);
    // The parent rises halfway through, so a local target worked out once at the start would end 2
    // too high.
    cart->SetPosition({0, 2, 0});
    Pass(0.6f);
    EXPECT_LT(glm::distance(object->WorldPosition(), glm::vec3(4, 0, 0)), 1e-4f);
    EXPECT_NEAR(object->EulerAngles().y, 90, 1e-2f);
}

TEST_F(TweenTest, NeedsSomethingToMove)
{
    EXPECT_THROW(Tween::Scale(nullptr, glm::vec3(1), 1), std::logic_error);
}

TEST(Easing, EveryOneBeginsAndEndsInItsPlace)
{
    // Counts up to Step, so Step has to stay the last of the enumeration for new easings to be
    // tested.
    for (int i = 0; i <= static_cast<int>(Easing::Step); ++i) {
        const auto easing = static_cast<Easing>(i);
        EXPECT_NEAR(Ease(easing, 0), 0, 1e-5f) << i;
        EXPECT_NEAR(Ease(easing, 1), 1, 1e-5f) << i;
    }
    EXPECT_NEAR(Ease(Easing::OutBack, 0.7f), 1.09f, 0.01f);
    EXPECT_NEAR(Ease(Easing::OutBounce, 0.5f), 0.766f, 0.001f);
    EXPECT_NEAR(Ease(Easing::InOutCubic, 0.25f), 0.0625f, 1e-4f);
    EXPECT_NEAR(Ease(Easing::InOutBack, 0.25f), -0.0997f, 1e-4f);
    EXPECT_NEAR(Ease(Easing::InOutElastic, 0.25f), 0.01197f, 1e-4f);
}
