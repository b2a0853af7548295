/*
 * Checks the camera helpers by looking through a real camera instead of comparing positions. The
 * fixture holds one camera and a flat box of 2 by 1 at z = 0, and Covered turns the view of that
 * box into a single number, which the fitting tests compare with a share worked out by hand. Tall,
 * very tall and wide screens are tried, since the screen's shape decides whether width or height
 * sets the distance. The later tests measure hierarchies, the viewport's shape and the way between
 * room and canvas.
 */
#include "toolkit/CameraUtils.h"

#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/World.h"
#include "engine/window/Display.h"
#include "kit/AllComponents.h"
#include "tests/Pass.h"
#include "toolkit/extras/CameraAutoFit.h"
#include "toolkit/extras/CanvasPositioningExtensions.h"

#include <glm/gtc/epsilon.hpp>
#include <gtest/gtest.h>

namespace {

struct Framing : testing::Test {
    Framing() { ListAllComponents(); }

    // The share of the picture that the box covers, in the direction that is fuller.
    float Covered() const
    {
        // Viewport coordinates run from 0 to 1, so * 2 - 1 puts the middle at 0 and the edges at
        // -1 and 1. A result of 1 means that the box just touches an edge, and more than 1 that it
        // sticks out. The box has no depth, so four corners are enough.
        glm::vec2 reach(0);
        for (const float x : {box.min.x, box.max.x})
            for (const float y : {box.min.y, box.max.y})
                reach = glm::max(reach, glm::abs(glm::vec2(camera->WorldToViewport({x, y, 0})) * 2.0f - 1.0f));
        return glm::max(reach.x, reach.y);
    }

    World world;
    Camera* camera = SceneObject::Create("Camera")->Add<Camera>();
    const Bounds box{{-1, -0.5f, 0}, {1, 0.5f, 0}};
};

} // namespace

TEST_F(Framing, MovesACameraBackUntilAllIsSeen)
{
    const std::array corners{SceneObject::Create("A"), SceneObject::Create("B")};
    corners[0]->SetPosition(box.min);
    corners[1]->SetPosition(box.max);
    for (const glm::ivec2 screen : {glm::ivec2(540, 960), glm::ivec2(540, 1400), glm::ivec2(1600, 900)}) {
        Display::Get().Resize(screen);
        CameraUtils::PositionCamera(*camera, std::span(&box, 1), {});
        EXPECT_NEAR(Covered(), 1, 1e-3f);
        CameraUtils::PositionCamera(*camera, corners, {}, 0.2f);
        // The padding is a length here: half the box grows from 1 by 0.5 to 1.2 by 0.7. On tall
        // screens the width decides, which gives 1 / 1.2. On 16:9 the height does, as 1.2 / 0.7 =
        // 1.71 is less than 1.78: half the view is then 0.7 high and 0.7 * 16 / 9 = 1.244 wide, so
        // the box covers 1 / 1.244 = 0.804.
        EXPECT_NEAR(Covered(), screen.x > screen.y ? 9 / (16 * 0.7f) : 1 / 1.2f, 1e-3f);

        SceneObject& shot = *camera->Owner();
        shot.SetPosition({0, 0, -0.5f});
        CameraUtils::MoveTransformBackToFitBounds(shot, camera->FieldOfView(), *camera, box, 0.25f);
        // This padding is a share of the box, not a length: 1 / 1.25 = 0.8 on the wide screen too,
        // where a length of 0.25 would give 0.75.
        EXPECT_NEAR(Covered(), 0.8f, 1e-3f);
        const glm::vec3 fitted = shot.Position();
        for (const float z : {fitted.z * 2, 1.0f}) { // far enough, or past it
            shot.SetPosition({0, 0, z});
            CameraUtils::MoveTransformBackToFitBounds(shot, camera->FieldOfView(), *camera, box, 0.25f);
            // Compared exactly, because a camera that needn't go back must not be moved at all.
            EXPECT_EQ(shot.Position().z, z);
        }
    }
}

TEST_F(Framing, TellsHowLargeAThingMayBe)
{
    const auto scale = [&](float z, float padding) {
        camera->Owner()->SetPosition({0, 0, z});
        return CameraUtils::GetUniformScaleToFitBoundsInView(*camera, box, padding);
    };
    CameraUtils::PositionCamera(*camera, std::span(&box, 1), {});
    const float fitting = camera->Owner()->Position().z;
    // At half the distance the view is half as large, so the box must shrink to 0.5.
    EXPECT_NEAR(scale(fitting / 2, 0), 0.5f, 1e-3f);
    // The padding is taken off both sides of the view: 1 - 2 * 0.1 = 0.8.
    EXPECT_NEAR(scale(fitting, 0.1f), 0.8f, 1e-3f);
    EXPECT_EQ(scale(fitting * 2, 0), 1); // never larger than it is
    // Padding of 0.5 on both sides leaves no room at all, and the answer is then 1 instead of 0.
    EXPECT_EQ(scale(fitting, 0.5f), 1);
    EXPECT_EQ(scale(1, 0), 1); // behind the camera
}

TEST_F(Framing, MeasuresAllThatIsToBeSeen)
{
    const SceneObject* const paper = Template::FromText(R"({"name": "Hand", "position": [1, 0, 0], "children": [
        {"name": "Ball", "components": [{"type": "Shape", "m_pieces": [{"kind": "Ball", "size": [0.2, 0.2, 0.2]}]}]},
        {"name": "Sheet", "scale": 0.01,
         "components": [{"type": "Canvas", "m_isInRoom": true}, {"type": "Rect", "m_size": [300, 400]}]},
        {"name": "Hidden", "active": false, "position": [9, 9, 9], "components": [{"type": "Rect"}]}]})")
                                         ->Instantiate();
    const auto bounds = CameraUtils::TryGetHierarchyWorldBounds(paper);
    ASSERT_TRUE(bounds);
    // The sheet gives 300 * 0.01 = 3 by 400 * 0.01 = 4, and the ball alone gives the depth of 0.2.
    // The hidden child at 9, 9, 9 would stretch the bounds and shift their centre if it counted.
    EXPECT_TRUE(glm::all(glm::epsilonEqual(bounds->Size(), glm::vec3(3, 4, 0.2f), 0.02f)));
    EXPECT_TRUE(glm::all(glm::epsilonEqual(bounds->Center(), glm::vec3(1, 0, 0), 0.01f)));
    // An object with nothing to measure has no bounds, rather than empty ones at its position.
    EXPECT_FALSE(CameraUtils::TryGetHierarchyWorldBounds(camera->Owner()));
    EXPECT_FALSE(CameraUtils::TryGetHierarchyWorldBounds(nullptr));
}

TEST_F(Framing, KeepsThePictureAsSlenderAsAPhone)
{
    camera->Owner()->Add<CameraAutoFit>();
    for (const glm::ivec2 screen : {glm::ivec2(540, 960), glm::ivec2(540, 1400), glm::ivec2(1600, 900)}) {
        Display::Get().Resize(screen);
        Pass(1 / 60.0);
        EXPECT_NEAR(camera->Aspect(), 0.561f, 1e-3f);
        const glm::vec4 share = camera->Viewport();
        // The picture fills the screen in at least one direction and is centred across it. At 1600
        // by 900 it is 0.561 * 900 = 505 wide, so z is 0.316 and x is 0.342; at 540 by 1400 the
        // width is full and the height shrinks.
        EXPECT_FLOAT_EQ(std::max(share.z, share.w), 1);
        EXPECT_FLOAT_EQ(share.x * 2 + share.z, 1);
        EXPECT_NEAR(camera->WorldToViewport({0.5f, 0, 5}).x, 0.774f, 2e-3f); // always the same picture
    }
}

TEST_F(Framing, FindsPlacesOfTheRoomOnACanvas)
{
    using Places = CanvasPositioningExtensions;
    Display::Get().Resize({1600, 900});
    camera->SetViewport({0.5f, 0, 0.5f, 1});
    const SceneObject* const frame = Template::FromText(R"({"components": [{"type": "Canvas"}], "children": [
        {"components": [{"type": "Rect", "m_position": [30, 40]}]}]})")
                                         ->Instantiate()
                                         ->Children()
                                         .front();
    const glm::vec2 place = Places::WorldToCanvasPosition(*Rect::Of(frame), {0, 0, 5}, *camera);
    const float quarter = 400 / Canvas::ScreenScale(); // of the screen: the middle of the camera's half
    // The camera draws to the right half, whose middle is at 1200 of 1600, so 400 from the
    // screen's middle. The result is relative to the rect, hence its own position of 30, 40 is
    // taken off.
    EXPECT_TRUE(glm::all(glm::epsilonEqual(place, glm::vec2(quarter - 30, -40), 0.01f)));
    const glm::vec3 back = Places::CanvasToWorldPosition(*Rect::Of(frame), place, 5, *camera);
    EXPECT_TRUE(glm::all(glm::epsilonEqual(back, glm::vec3(0, 0, 5), 0.01f)));
    const glm::vec2 share = Places::CanvasToViewportPosition(*Rect::Of(frame), place);
    // Shares are of the whole screen, not of the camera's half: 1200 / 1600 = 0.75.
    EXPECT_TRUE(glm::all(glm::epsilonEqual(share, glm::vec2(0.75f, 0.5f), 0.001f)));
    EXPECT_TRUE(glm::all(glm::epsilonEqual(Places::ViewportToCanvasPosition(*Rect::Of(frame), share), place, 0.01f)));

    const glm::vec3 anywhere = Places::GetRandomVisableWorldPoint(7), seen = camera->WorldToViewport(anywhere);
    EXPECT_FLOAT_EQ(anywhere.z, 7);
    // Clamping changes nothing only if the point is inside the picture, at a depth of exactly 7.
    EXPECT_EQ(glm::clamp(seen, glm::vec3(0, 0, 7), glm::vec3(1, 1, 7)), seen);
}
