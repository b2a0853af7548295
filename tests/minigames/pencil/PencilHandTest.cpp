#include "engine/input/Input.h"
#include "engine/window/Display.h"
#include "minigames/pencil/Pencil.h"
#include "minigames/pencil/PencilEvents.h"
#include "tests/minigames/DueClass.h"

#include <cmath>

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

TEST_F(FirstPencils, AreDoneWhenTheirTipIsPerfectOrNothingIsLeftOfThem)
{
    using Told = std::pair<PencilTipState, bool>;
    Told told;
    int done = 0;
    const Callback<PencilTipState, bool> hear = [&](PencilTipState tip, bool isUsedUp) { told = {tip, isUsedUp}; };
    const Callback<> count = [&] { ++done; };
    GameplayEvents::PencilSharpened += hear;
    GameplayEvents::MinigameProgressMade += count;
    Pass(5);
    const auto* const pencil = World::Get().FindFirst<Pencil>();
    const std::pair<float, PencilTipState> tips[] = {{90, PencilTipState::BLUNT},  {70, PencilTipState::STILL_BLUNT},
                                                     {50, PencilTipState::MIDDLE}, {37, PencilTipState::NEARLY_SHARP},
                                                     {90, PencilTipState::BLUNT}, // too long
                                                     {20, PencilTipState::PERFECT}};
    for (const auto& [left, tip] : tips) {
        Report(TouchPhase::Began);
        for (int frame = 0; frame < 200 && std::abs(pencil->GetHealth() - left) > 1; ++frame)
            Pass(1 / 60.0);
        Report(TouchPhase::Ended);
        Pass(3);
        EXPECT_EQ(told, Told(tip, false)) << left;
        EXPECT_EQ(done, tip == PencilTipState::PERFECT);
    }
    Report(TouchPhase::Began);
    Pass(10); // and goes on holding
    EXPECT_EQ(told, Told(PencilTipState::BLUNT, true));
    EXPECT_EQ(done, 2);
    GameplayEvents::PencilSharpened -= hear;
    GameplayEvents::MinigameProgressMade -= count;
}
