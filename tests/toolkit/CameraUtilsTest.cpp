#include "toolkit/CameraUtils.h"

#include "engine/content/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/World.h"
#include "engine/window/Display.h"
#include "screens/AllComponents.h"
#include "tests/Pass.h"
#include "toolkit/CameraAutoFit.h"

#include <glm/gtc/epsilon.hpp>
#include <gtest/gtest.h>

namespace {

struct Framing : testing::Test {
    Framing() { ListAllComponents(); }

    // The share of the picture that the box covers, in the direction that is fuller.
    float Covered() const
    {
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
    for (const glm::ivec2 screen : {glm::ivec2(540, 960), glm::ivec2(540, 1400), glm::ivec2(1600, 900)}) {
        Display::Get().Resize(screen);
        CameraUtils::PositionCamera(*camera, box);
        EXPECT_NEAR(Covered(), 1, 1e-3f);

        SceneObject& shot = *camera->Owner();
        shot.SetPosition({0, 0, -0.5f});
        CameraUtils::MoveTransformBackToFitBounds(shot, camera->FieldOfView(), *camera, box, 0.25f);
        EXPECT_NEAR(Covered(), 0.8f, 1e-3f);
        const glm::vec3 fitted = shot.Position();
        for (const float z : {fitted.z * 2, 1.0f}) { // far enough, or past it
            shot.SetPosition({0, 0, z});
            CameraUtils::MoveTransformBackToFitBounds(shot, camera->FieldOfView(), *camera, box, 0.25f);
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
    CameraUtils::PositionCamera(*camera, box);
    const float fitting = camera->Owner()->Position().z;
    EXPECT_NEAR(scale(fitting / 2, 0), 0.5f, 1e-3f);
    EXPECT_NEAR(scale(fitting, 0.1f), 0.8f, 1e-3f);
    EXPECT_EQ(scale(fitting * 2, 0), 1); // never larger than it is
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
    EXPECT_TRUE(glm::all(glm::epsilonEqual(bounds->Size(), glm::vec3(3, 4, 0.2f), 0.02f)));
    EXPECT_TRUE(glm::all(glm::epsilonEqual(bounds->Center(), glm::vec3(1, 0, 0), 0.01f)));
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
        EXPECT_FLOAT_EQ(std::max(share.z, share.w), 1);
        EXPECT_FLOAT_EQ(share.x * 2 + share.z, 1);
    }
}
