#include "engine/content/Template.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "kit/AllComponents.h"

#include <gtest/gtest.h>

#include <cmath>

// Foam and pies fly until they hit something: in no room may they fly on for ever, wherever the player aims.
TEST(Scenery, HoldsWhatIsThrownInAnyRoom)
{
    ListAllComponents();
    for (const char* const room : {"Prefabs/Rooms/Corridor", "Prefabs/Rooms/BodyScanner", "Prefabs/Rooms/Classroom",
                                   "Prefabs/Rooms/Lessons/GeneralKnowledge"}) {
        World world;
        ASSERT_TRUE(Template::Load(room)->Instantiate());
        for (int yaw = 110; yaw <= 250; yaw += 4)
            for (int pitch = -25; pitch <= 25; pitch += 5) {
                const glm::vec3 ahead = RotationFromEuler({pitch, yaw, 0}) * glm::vec3(0, 0, 1);
                const auto hit = Physics::Cast({{0, 1.4f, 2}, ahead});
                EXPECT_TRUE(hit && hit->distance < 15) << room << ", yaw " << yaw << ", pitch " << pitch;
            }
    }
}
