/*
 * Checks two uses of colliders: whether an object touches others near it, and random points inside
 * a sphere. Both rely on balls whose scale of 2 doubles the radius of 0.5, so that a forgotten
 * scale would change the answers.
 */
#include "toolkit/extras/CollisionHelper.h"

#include "engine/ComponentTypes.h"
#include "engine/content/Template.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

namespace {

struct Strewn : testing::Test {
    Strewn() { ListEngineComponents(); }

    static SceneObject* Ball(float x)
    {
        SceneObject* const ball =
            Template::FromText(R"({"scale": 2, "components": [{"type": "SphereCollider", "m_radius": 0.5}]})")
                ->Instantiate();
        ball->SetPosition({x, 0, 0});
        return ball;
    }

    World world;
};

} // namespace

TEST_F(Strewn, ThingsKeepOutOfEachOther)
{
    const SceneObject* const ball = Ball(0);
    const auto meets = [&](std::initializer_list<Ref<SceneObject>> others, float within = 100) {
        return CollisionHelper::DoesIntersectWithOtherSpawnedObjects(*ball, std::span(others), within);
    };
    // Two balls of radius 1 touch below a distance of 2, so 1.5 meets and 2.5 doesn't.
    SceneObject *const near = Ball(1.5f), *const far = Ball(2.5f), *const bare = SceneObject::Create("Bare");
    EXPECT_FALSE(meets({}));
    // Neither the ball itself nor an object without a collider counts as something to hit.
    EXPECT_FALSE(meets({far, bare, const_cast<SceneObject*>(ball)}));
    EXPECT_TRUE(meets({far, near}));
    EXPECT_FALSE(meets({near}, 1.5f)); // not asked about
    // Without a collider of its own the object is taken to intersect, even with an empty list.
    EXPECT_TRUE(CollisionHelper::DoesIntersectWithOtherSpawnedObjects(*bare, {})); // nobody can tell
    const Ref<SceneObject> gone = near;
    near->DestroyNow();
    // A reference to a destroyed object is passed over.
    EXPECT_FALSE(meets({gone}));
}

TEST_F(Strewn, ThingsLieAnywhereWithinASpace)
{
    const SceneObject* const ball = Ball(3);
    float farthest = 0;
    for (int i = 0; i < 500; ++i)
        farthest = std::max(
            farthest, glm::distance(CollisionHelper::RandomPointInSphere(*ball->Get<SphereCollider>()), {3, 0, 0}));
    EXPECT_LE(farthest, 1);
    // Points drawn with the unscaled radius would end at 0.5.
    EXPECT_GT(farthest, 0.8f);
}
