#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "tests/minigames/DueClass.h"

namespace {

class FirstPencils : public DueClass {
protected:
    FirstPencils()
        : DueClass(0)
    {
    }

    static void Report(TouchPhase phase) { Input::Report({0, phase, glm::vec2(Display::Get().size) / 2.0f}); }
    static bool SeesHand() { return World::Get().Find("SharpeningFTUE/Panel/Hand") != nullptr; }
};

} // namespace

TEST_F(FirstPencils, AreShownByAHandThatMakesRoomForTheFinger)
{
    Pass(5);
    EXPECT_TRUE(SeesHand());
    Report(TouchPhase::Began);
    Pass(0.3);
    EXPECT_FALSE(SeesHand());
    Report(TouchPhase::Ended);
    Pass(0.8);
    EXPECT_FALSE(SeesHand());
    Pass(0.4);
    EXPECT_TRUE(SeesHand()); // nearly nothing was sharpened
}
