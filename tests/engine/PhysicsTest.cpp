/*
 * Checks rays, triggers and bodies, and fingers that reach colliders through the camera. Objects
 * are made from the same JSON that templates use, and Pass moves the simulation on by calling
 * Physics::Step, without running frames of the engine. Rays need no step: they have to find
 * colliders where they stand at the moment of the call. Bodies and trigger events do need steps,
 * so those tests change something, let time pass and then look.
 */
#include "engine/physics/Physics.h"

#include "engine/ComponentTypes.h"
#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/World.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Pointers.h"
#include "engine/window/Display.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class PhysicsTest : public testing::Test {
protected:
    // Templates name their components as text, so the types must be listed before Make is called.
    PhysicsTest() { ListEngineComponents(); }

    // The text goes into a JSON list, so several components are given with commas between them.
    // The position is set only after the object has been made.
    SceneObject* Make(const std::string& components, const glm::vec3& position = {0, 0, 0})
    {
        SceneObject* const made =
            Template::FromText(R"({"name": "Thing", "components": [)" + components + "]}")->Instantiate();
        made->SetPosition(position);
        return made;
    }

    static void Pass(float seconds)
    {
        // Sixty steps to a second. The added half rounds to the nearest count, so that a product
        // just below 6 does not become 5.
        for (int step = 0; step < static_cast<int>(seconds * 60 + 0.5f); ++step)
            Physics::Step();
    }

    // From the front, towards +Z.
    static SceneObject* HitAt(float x, float y, float distance = 100)
    {
        // Starts at z = -10, so a thing is met only if its front is nearer than that plus the
        // distance.
        const auto hit = Physics::Cast({{x, y, -10}, {0, 0, 1}}, distance);
        return hit ? hit->collider->Owner() : nullptr;
    }

    World world;
};

} // namespace

TEST_F(PhysicsTest, RaysMeetTheNearestColliderAsItStandsNow)
{
    SceneObject* const box = Make(R"({"type": "BoxCollider", "m_centre": [0, 1, 0], "m_size": [1, 2, 1]})");
    SceneObject* const ball = Make(R"({"type": "SphereCollider", "m_radius": 0.5})", {0, 1, -3});
    SceneObject* const pole = Make(R"({"type": "CapsuleCollider", "m_radius": 0.2, "m_height": 2})", {5, 0, 0});

    const auto hit = Physics::Cast({{0, 1, -10}, {0, 0, 1}});
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider->Owner(), ball);
    // The ball's front is at -3 - 0.5 = -3.5, which is 6.5 from the start at -10. A ray of length
    // 6 therefore ends before it.
    EXPECT_NEAR(hit->distance, 6.5f, 1e-3f);
    EXPECT_NEAR(hit->point.z, -3.5f, 1e-3f);
    EXPECT_NEAR(hit->normal.z, -1, 1e-3f);
    EXPECT_EQ(HitAt(0, 1, 6), nullptr);
    EXPECT_EQ(HitAt(0.45f, 1.95f), box);
    EXPECT_EQ(HitAt(0, -0.05f), nullptr);
    EXPECT_EQ(HitAt(5, 0.95f), pole);
    // The height of the pole includes its round ends: at 0.95 it is already narrower than 0.2,
    // though a box would be hit here.
    EXPECT_EQ(HitAt(5.19f, 0.95f), nullptr);

    ball->Get<Collider>()->SetEnabled(false);
    EXPECT_EQ(HitAt(0, 1), box);
    box->SetPosition({2, 0, 0});
    box->SetScale(2);
    // No step has passed since the box moved. It now covers x from 1 to 3 and y from 0 to 4, and
    // the ball is switched off.
    EXPECT_EQ(HitAt(0, 1), nullptr);
    EXPECT_EQ(HitAt(2.9f, 3.9f), box);
    pole->SetEulerAngles({0, 0, 90});
    EXPECT_EQ(HitAt(5.95f, 0), pole);

    box->SetLayer(Layers::Number("Hidden"));
    // Only layers in the mask are met. The ignored layer is also left out when no mask is given.
    EXPECT_FALSE(Physics::Cast({{2, 1, -10}, {0, 0, 1}}, 100, Layers::Mask("Default")));
    EXPECT_TRUE(Physics::Cast({{2, 1, -10}, {0, 0, 1}}, 100, Layers::Mask("Hidden")));
    box->SetLayer(Layers::Number(Physics::IgnoredLayer));
    EXPECT_EQ(HitAt(2, 1), nullptr);
    pole->SetActive(false);
    EXPECT_EQ(HitAt(5, 0), nullptr);
    // The ray starts in the middle of the box, and even with the right layer in the mask, a
    // collider is not met from within.
    EXPECT_FALSE(Physics::Cast({{2, 1, 0}, {0, 0, 1}}, 100, Layers::Mask(Physics::IgnoredLayer))); // from inside
}

TEST_F(PhysicsTest, RaysFindSmallAndMirroredThingsFromFarAway)
{
    // The arms of a figure's left side are those of the right in a mirror: this one points down and to -X.
    SceneObject* const side = SceneObject::Create("left");
    side->SetScale({-1, 1, 1});
    side->SetWorldPosition({0, 0, 600});
    SceneObject* const arm = Make(R"({"type": "BoxCollider", "m_centre": [0, -1, 0], "m_size": [0.1, 2, 0.1]})");
    // The arm keeps its place relative to the parent, so it goes 600 away with it and is mirrored.
    arm->SetParent(side);
    arm->SetEulerAngles({0, 0, 45});
    // Along the diagonal these are 0.14 and 1.84 from the shoulder, near both ends of an arm of
    // length 2. Its front is half a thickness nearer than 600.
    for (const float along : {0.1f, 1.3f}) {
        const auto hit = Physics::Cast({{-along, -along, 0}, {0, 0, 1}});
        ASSERT_TRUE(hit) << along;
        EXPECT_NEAR(hit->point.z, 599.95f, 1e-3f);
    }
}

TEST_F(PhysicsTest, RaysThatOnlyTouchAThingMeetItWhereItIsOrGoOn)
{
    const auto* const limb =
        Make(R"({"type": "CapsuleCollider", "m_radius": 0.12, "m_height": 0.3})", {0.35f, 0.4f, 0.4f})->Get<Collider>();
    const glm::vec3 eye(0, 1.5f, 3.2f);
    // Aims slightly outside the capsule's outline, over 2 radians in tiny steps, so that many rays
    // just graze it. Each may miss, but a hit must lie close to the limb and not somewhere along
    // the ray.
    for (int i = 0; i < 200'000; ++i) { // around its edge
        const float angle = 0.00001f * static_cast<float>(i);
        const glm::vec3 edge(0.35f + 0.13f * std::sin(angle), 0.4f + 0.16f * std::cos(angle), 0.4f);
        const auto hit = Physics::Cast({eye, glm::normalize(edge - eye)});
        ASSERT_TRUE(!hit || glm::distance(hit->point, limb->WorldBounds().Center()) < 0.4f) << i;
    }
}

TEST_F(PhysicsTest, TriggersTellWhoEntersAndLeaves)
{
    SceneObject* const hand = Make(R"({"type": "SphereCollider", "m_isTrigger": true})");
    SceneObject* const item = Make(R"({"type": "BoxCollider", "m_isTrigger": true})", {5, 0, 0});
    std::vector<std::string> told;
    auto* const trigger = hand->Get<Collider>();
    trigger->OnEntered += [&](Collider& other) { told.push_back(other.Owner() == item ? "in" : "?"); };
    trigger->OnLeft += [&](Collider& other) { told.push_back(other.Owner() == item ? "out" : "?"); };
    Pass(0.1f);
    EXPECT_TRUE(told.empty());
    // A ball of radius 0.5 and a box half as wide as 1 touch below x = 1. So the item enters,
    // stays, leaves and enters again.
    for (const float x : {0.9f, 0.8f, 1.1f, 0.5f}) {
        item->SetPosition({x, 0, 0});
        // Touches answers at once, while the events wait for the steps in Pass.
        EXPECT_EQ(trigger->Touches(*item->Get<Collider>()), x < 1);
        Pass(0.1f);
    }
    EXPECT_THAT(told, ElementsAre("in", "out", "in"));
    // A collider that dies inside a trigger is not told as leaving.
    item->DestroyNow();
    Pass(0.1f);
    EXPECT_EQ(told.size(), 3u);
}

TEST_F(PhysicsTest, BodiesFallOnWhatIsSolid)
{
    Make(R"({"type": "BoxCollider", "m_size": [10, 1, 10]})", {0, -0.5f, 0});
    // A trigger in the way of the fall; the ball has to pass through it to reach the ground.
    Make(R"({"type": "BoxCollider", "m_size": [10, 1, 10], "m_isTrigger": true})", {0, 2, 0});
    SceneObject* const ball =
        Make(R"({"type": "RigidBody", "m_isKinematic": true}, {"type": "SphereCollider"})", {0, 4, 0});
    Pass(1);
    // A kinematic body hangs where it was put, without gravity.
    EXPECT_EQ(ball->Position().y, 4);
    auto* const body = ball->Get<RigidBody>();
    body->SetKinematic(false);
    body->AddImpulse({0, 0, -2});
    Pass(0.1f);
    EXPECT_NEAR(body->Velocity().z, -2, 0.05f);
    Pass(3);
    // The ground's upper side is at 0, so the ball rests with its middle one radius above it.
    EXPECT_NEAR(ball->Position().y, 0.5f, 0.05f);
    EXPECT_LT(ball->Position().z, -2);
    EXPECT_EQ(HitAt(0, 0.5f), ball);

    body->SetKinematic(true);
    ball->SetPosition({0, 6, 0});
    Pass(1);
    // Made kinematic again, it stays exactly where it is put, with nothing left of its former
    // speed.
    EXPECT_EQ(ball->Position(), glm::vec3(0, 6, 0));
}

TEST_F(PhysicsTest, APartMayLeaveItsBodyAndDie)
{
    SceneObject* const body = Make(R"({"type": "RigidBody"}, {"type": "SphereCollider"})");
    SceneObject* const part = Make(R"({"type": "BoxCollider", "m_size": [1, 3, 1]})");
    part->SetParent(body);
    // Off and on with the part already below it: the body must come back with both colliders.
    body->SetActive(false);
    body->SetActive(true);
    Make(R"({"type": "BoxCollider", "m_size": [9, 1, 9]})", {0, -2, 0});
    Pass(1);
    // The part reaches down to -1.5, exactly the top of the floor. With only the ball of radius
    // 0.5 left, the body sinks to -1.
    EXPECT_NEAR(body->Position().y, 0, 0.05f); // it stands on its part
    part->SetParent(nullptr, true);
    part->DestroyNow();
    world.RunEndOfFrame();
    Pass(1);
    EXPECT_NEAR(body->Position().y, -1, 0.05f);
}

TEST_F(PhysicsTest, ThinWallsHoldWhatIsThrownAtOnce)
{
    Make(R"({"type": "BoxCollider", "m_size": [20, 20, 0.02]})", {0, 0, 4});
    SceneObject* const ball = Make(R"({"type": "RigidBody"}, {"type": "SphereCollider", "m_radius": 0.1})");
    // At this speed the ball covers about 1.7 in one step, far more than the wall's 0.02, so
    // checking only where each step ends would miss the wall.
    ball->Get<RigidBody>()->AddImpulse({0, 0, 100});
    Pass(0.5f);
    EXPECT_GT(ball->Position().z, 1);
    EXPECT_LT(ball->Position().z, 4);
}

TEST_F(PhysicsTest, WhatMovedWhileNothingWasFreePushesNobody)
{
    SceneObject* const bat =
        Make(R"({"type": "RigidBody", "m_isKinematic": true}, {"type": "SphereCollider"})", {-50, 0, 0});
    const char* const light = R"({"type": "RigidBody", "m_usesGravity": false}, {"type": "SphereCollider"})";
    SceneObject* const first = Make(light, {0, 9, 0});
    Pass(0.1f);
    first->DestroyNow();
    // Steps in which no free body is left. The bat then moves 50 at once, and that must not count
    // as a blow of great speed when the next free body appears.
    Pass(0.1f);
    bat->SetPosition({0, 0, 0});
    // Two radii make 1, so it stands 0.01 beside the bat. Without gravity, only a push could move
    // it.
    SceneObject* const second = Make(light, {1.01f, 0, 0});
    Pass(0.5f);
    EXPECT_NEAR(second->Position().x, 1.01f, 0.05f);
}

TEST_F(PhysicsTest, ALimbSwingsWhereItHangs)
{
    const Keep<const Template> figure = Template::FromText(R"({"name": "Body",
        "components": [ {"type": "RigidBody", "m_isKinematic": true}, {"type": "BoxCollider"} ],
        "children": [ {"name": "Arm", "position": [0.5, 0, 0],
            "components": [ {"type": "RigidBody", "m_hangsOn": "..", "m_swing": 80},
                            {"type": "BoxCollider", "m_centre": [0.5, 0, 0], "m_size": [1, 0.2, 0.2]} ]} ]})");
    // Makes sure that the template itself was understood before its behaviour is judged.
    EXPECT_THAT(figure->Mistakes(), ElementsAre());
    SceneObject* const arm = figure->Instantiate()->Find("Arm");
    Pass(3);
    // The arm's origin is the joint, so it has to stay in place while the rest turns.
    EXPECT_LT(glm::distance(arm->Position(), glm::vec3(0.5f, 0, 0)), 0.02f);
    // The arm starts out level. Below -0.9 it has turned by more than 64 degrees, which the swing
    // of 80 allows.
    EXPECT_LT((arm->WorldRotation() * glm::vec3(1, 0, 0)).y, -0.9f);
}

namespace {

// Has no collider itself; it counts the clicks that come up from the child that has one.
class Bell : public Component {
public:
    void OnPointerClick(PointerEvent&) override { ++timesRung; }
    int timesRung = 0;
};

} // namespace

TEST_F(PhysicsTest, FingersTouchWhatTheCameraSees)
{
    Display::Get().Resize(Display::ReferenceSize);
    SceneObject::Create("camera")->Add<Camera>();
    SceneObject* const bell = SceneObject::Create("bell");
    auto* const rung = bell->Add<Bell>();
    bell->SetPosition({0.2f, 0, 5});
    Make(R"({"type": "SphereCollider", "m_radius": 0.4})")->SetParent(bell);

    // Does by hand what is needed of a frame: Input has to take in the report before Pointers
    // looks at it. Press and release get a round each.
    const auto tap = [](glm::vec2 point) {
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            Input::Report({0, phase, point});
            Input::NextFrame();
            Pointers::Step();
        }
    };
    // Goes from world to screen, and the tap has to find the way back to the same thing.
    const glm::vec2 middle(Camera::Main()->WorldToScreen(bell->WorldPosition()));
    tap(middle);
    EXPECT_FALSE(Pointers::IsOverInterface());
    tap(middle + glm::vec2(200, 0));
    // The first tap rang it; the second went past the ball and added nothing.
    EXPECT_EQ(rung->timesRung, 1);
}
