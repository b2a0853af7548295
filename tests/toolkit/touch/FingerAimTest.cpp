/*
 * Drags a finger across the screen and checks the angles an aim ends with. The fixture puts a real
 * QXInputController behind Riredara::Core, so touches reported to Input pass through an engine
 * frame before Follow is called. Each drag works on a copy of the aim and so begins at the same
 * angles.
 */
#include "toolkit/touch/FingerAim.h"

#include "boot/QXConfig.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "toolkit/touch/QXInput.h"

#include <gtest/gtest.h>

namespace {

class Aim : public testing::Test {
protected:
    Aim()
    {
        Time::Reset(true);
        QXConfig::Use(&m_config);
        m_core.input = SceneObject::Create("QXInputController")->Add<QXInputController>();
        m_core.input->Initialise();
        Riredara::Core.Initialise(m_core);
    }
    ~Aim() override
    {
        Riredara::Core.Clear();
        QXConfig::Use(nullptr);
    }

    // From the middle of the screen, by shares of its size, in so many frames.
    glm::vec2 Drag(FingerAim aim, const glm::vec2& way, int frames)
    {
        const glm::vec2 size(Display::Get().size);
        for (int i = 0; i <= frames; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(frames);
            Input::Report({0, i == 0 ? TouchPhase::Began : TouchPhase::Moved, size * (0.5f + share * way)});
            // The drag takes about half a second however many frames it is cut into, so only the
            // frame rate differs.
            Engine::RunFrame(0.5 / frames);
            aim.Follow();
        }
        // The lift is reported in the far corner: an aim that counted it as movement would miss
        // the expected angles.
        Input::Report({0, TouchPhase::Ended, size});
        Engine::RunFrame(1 / 60.0);
        EXPECT_EQ(aim.Follow(), FingerAim::Finger::Up);
        return glm::vec2(aim.EulerAngles());
    }

private:
    World m_world;
    QXConfig m_config;
    CoreServices m_core;
};

} // namespace

TEST_F(Aim, TurnsByTheWayOfTheFingerHoweverFastTheGameDraws)
{
    const FingerAim aim({350, 180, 0}, {-25, 110}, {25, 250}); // 350 is a little above the horizon
    EXPECT_FLOAT_EQ(aim.EulerAngles().x, -10);
    const glm::vec2 turned = Drag(aim, {0.3f, 0.1f}, 30);
    // 0.3 of the width gives 20 degrees, so 0.1 of the height gives 6.67 at the same rate.
    EXPECT_NEAR(turned.x, -10 - 6.67f, 0.01f); // up
    EXPECT_NEAR(turned.y, 180 + 20, 0.01f); // to the right
    EXPECT_NEAR(Drag(aim, {0.3f, 0.1f}, 7).y, turned.y, 0.01f);
    // At that rate 0.9 downwards would be 60 degrees, from -10 to 50, so the limit of 25 holds.
    EXPECT_EQ(Drag(aim, {0, -0.9f}, 5), glm::vec2(25, 180)); // no further down
    EXPECT_EQ(FingerAim({40, 300, 0}, {-25, 110}, {25, 250}).EulerAngles(), glm::vec3(25, 250, 0));
}
