#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include <string>

namespace {

// The touches of the next frame: "0 began 10,20; 1 moved 3,4".
std::string Next()
{
    static constexpr const char* Phases[] = {"began", "moved", "rests", "ended", "cancelled"};
    Input::NextFrame();
    std::string told;
    for (const Touch& touch : Input::Touches())
        told += (told.empty() ? "" : "; ") + std::to_string(touch.finger) + " " + Phases[static_cast<int>(touch.phase)]
            + " " + std::to_string(static_cast<int>(touch.position.x)) + ","
            + std::to_string(static_cast<int>(touch.position.y));
    return told;
}

} // namespace

TEST(Input, AFingerChangesItsPhaseOnceAFrame)
{
    Input::Report({0, TouchPhase::Began, {10, 20}});
    Input::Report({0, TouchPhase::Moved, {11, 20}});
    Input::Report({0, TouchPhase::Ended, {12, 20}});
    Input::Report({0, TouchPhase::Began, {50, 50}});
    Input::Report({1, TouchPhase::Began, {3, 4}});
    EXPECT_EQ(Next(), "0 began 10,20; 1 began 3,4");
    EXPECT_EQ(Next(), "0 ended 12,20; 1 rests 3,4");
    Input::Report({1, TouchPhase::Moved, {5, 5}});
    Input::Report({1, TouchPhase::Moved, {6, 6}});
    EXPECT_EQ(Next(), "1 moved 6,6; 0 began 50,50");
    EXPECT_EQ(Next(), "1 rests 6,6; 0 rests 50,50");
    Input::Report({0, TouchPhase::Ended, {50, 50}});
    Input::Report({1, TouchPhase::Ended, {6, 6}});
    EXPECT_EQ(Next(), "1 ended 6,6; 0 ended 50,50");
    Input::Report({0, TouchPhase::Moved, {7, 8}});
    Input::Report({0, TouchPhase::Ended, {7, 8}});
    EXPECT_EQ(Next(), "");
    EXPECT_EQ(Input::PointerPosition(), glm::vec2(7, 8));
}

TEST(Input, ResetCancelsEveryTouchUntilItsFingerHasLifted)
{
    Input::Report({0, TouchPhase::Began, {1, 1}});
    Next();
    Input::Report({1, TouchPhase::Began, {2, 2}});
    Input::Report(Key::Back);
    Input::Reset();
    Input::Reset();
    EXPECT_EQ(Next(), "0 cancelled 1,1");
    EXPECT_FALSE(Input::IsPressed(Key::Back));
    Input::Report({0, TouchPhase::Moved, {5, 5}});
    Input::Report({1, TouchPhase::Ended, {2, 2}});
    EXPECT_EQ(Next(), "");
    Input::Report({0, TouchPhase::Ended, {5, 5}});
    Input::Report({0, TouchPhase::Began, {6, 6}});
    Input::Report(Key::Back);
    EXPECT_EQ(Next(), "0 began 6,6");
    EXPECT_TRUE(Input::IsPressed(Key::Back));
    Input::Reset();
    Next();
    EXPECT_EQ(Next(), "");
}
