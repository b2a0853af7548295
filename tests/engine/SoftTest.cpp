#include "engine/ComponentTypes.h"
#include "engine/content/Template.h"
#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/FlatPainter.h"
#include "engine/drawing/RoomRenderer.h"
#include "engine/drawing/SoftGap.h"
#include "engine/physics/Drops.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/window/Display.h"
#include "engine/window/Window.h"
#include "tests/Pass.h"

#include <gmock/gmock.h>

namespace {

class SoftTest : public testing::Test {
protected:
    SoftTest() { ListEngineComponents(); }

    static SceneObject* Make(const std::string& components, const glm::vec3& position = {0, 0, 0})
    {
        SceneObject* const made =
            Template::FromText(R"({"name": "Thing", "components": [)" + components + "]}")->Instantiate();
        made->SetPosition(position);
        return made;
    }

    World world;
};

} // namespace

TEST_F(SoftTest, BallsMeltIntoOneMassThatHidesAndIsHidden)
{
    Display::Get().Resize(Display::ReferenceSize);
    auto* const camera = SceneObject::Create("camera")->Add<Camera>();
    camera->Owner()->SetPosition({0, 0, 3});
    camera->Owner()->SetEulerAngles({0, 180, 0});
    const Window window("test", true);
    RoomRenderer room({1, 1});
    FlatPainter painter;
    const auto isRed = [&](const glm::vec3& place) {
        room.Draw(*camera, painter);
        room.Show();
        const Picture picture = RenderTarget::Read(Display::Get().size);
        const glm::ivec2 at(camera->WorldToScreen(place));
        const auto* const pixel = &picture.pixels[static_cast<std::size_t>((959 - at.y) * 540 + at.x) * 4];
        return pixel[0] > 2 * pixel[2];
    };
    EXPECT_FALSE(isRed({0, 0, 0}));
    SceneObject* const mass = Make(R"({"type": "SoftMass", "m_stuff": {"colour": "#FF2020", "melt": 1},
                                       "m_balls": [[-0.105, 0, 0, 0.1], [0.105, 0, 0, 0.1]]})");
    EXPECT_TRUE(isRed({0.1f, 0, 0}));
    EXPECT_TRUE(isRed({0, 0, 0})); // between them
    EXPECT_FALSE(isRed({0, 0.1f, 0}));
    SceneObject* const other = Make(R"({"type": "SoftMass", "m_stuff": {"colour": "#FF2020", "melt": 1},
                                        "m_balls": [[0, 0, 0, 0.1]]})",
                                    {0, 0.5f, 0});
    EXPECT_TRUE(isRed({0, 0.5f, 0}));

    SceneObject* const wall =
        Make(R"({"type": "Shape", "m_pieces": [{"kind": "Box", "size": [2, 2, 0.1]}]})", {0, 0, 0.3f});
    EXPECT_FALSE(isRed({0.1f, 0, 0}));
    wall->SetPosition({0, 0, -0.3f});
    EXPECT_TRUE(isRed({0.1f, 0, 0}));

    // An eye under it looks out.
    SceneObject* const eye = Make(R"({"type": "SoftGap", "m_places": [[0, 0, 0, 0.04]]})", {0.105f, 0, 0});
    EXPECT_FALSE(isRed({0.105f, 0, 0}));
    EXPECT_TRUE(isRed({-0.1f, 0, 0}));
    eye->Destroy();
    mass->SetScale(0);
    other->SetActive(false);
    EXPECT_FALSE(isRed({0.1f, 0, 0}));
}

TEST_F(SoftTest, DropsStickToWhatTheyHitAndAreCountedThere)
{
    SceneObject* const head = Make(R"({"type": "SphereCollider", "m_radius": 0.2})", {0, 1, 0});
    SceneObject* const floor = Make(R"({"type": "BoxCollider", "m_size": [9, 1, 9]})", {0, -0.5f, 0});
    auto* const drops = Make(R"({"type": "Drops", "m_stays": [100, 100], "m_spread": 0})", {0, 2, 0})->Get<Drops>();
    std::map<SceneObject*, int> touches;
    drops->OnTouched += [&](Collider& on, int count) { touches[on.Owner()] += count; };
    drops->SetPouring(true);
    Pass(0.2);
    EXPECT_TRUE(touches.empty()); // still falling
    Pass(0.8);
    drops->SetPouring(false);
    Pass(1);
    EXPECT_EQ(drops->Count(), 60);
    EXPECT_EQ(touches.count(floor), 0);
    touches.clear();
    Pass(1);
    EXPECT_EQ(touches[head], 60 * 60); // each one in each step

    // They go along with it, and away with it.
    head->SetPosition({3, 1, 0});
    std::vector<SoftBall> balls;
    drops->CopyBalls(balls);
    for (const SoftBall& ball : balls)
        EXPECT_NEAR(ball.to.x, 3, 0.21f);
    drops->Burst(10, {0, 1, 0}, {0, 1, 0});
    head->Destroy();
    touches.clear();
    Pass(1);
    EXPECT_EQ(drops->Count(), 10);
    EXPECT_GT(touches[floor], 0);
}

TEST_F(SoftTest, SlimeRunsOverAHeadAndHangsFromItTheSameWayEachTime)
{
    const auto pour = [&] {
        Random::Seed(7);
        SceneObject* const head = Make(R"({"type": "SphereCollider", "m_radius": 0.2})", {0, 1, 0});
        SceneObject* const slime =
            Make(R"({"type": "Drops", "m_flow": 0.3, "m_thread": 0.1, "m_stays": [100, 100], "m_isPouring": true})",
                 {0, 2, 0});
        Pass(4);
        std::vector<SoftBall> balls;
        slime->Get<Drops>()->CopyBalls(balls);
        slime->DestroyNow();
        head->DestroyNow();
        std::vector<float> heights, lengths;
        for (const SoftBall& ball : balls) {
            heights.push_back(ball.to.y);
            if (ball.from.y < 1) // the ones above may still fall
                lengths.push_back(ball.from.y - ball.to.y);
        }
        EXPECT_THAT(heights, testing::Contains(testing::FloatNear(1.15f, 0.05f)));
        EXPECT_THAT(heights, testing::Contains(testing::FloatNear(1, 0.05f)));
        EXPECT_THAT(lengths, testing::Contains(testing::Gt(0.06f))); // threads
        return heights;
    };
    EXPECT_EQ(pour(), pour());
}
