/*
 * Feeds finger and key reports to Input and checks what a frame then sees of them. Reports wait
 * until Input::NextFrame takes them in; Next() makes that call and writes the touches as one line
 * of text to compare. Input is reached through static calls, so a finger left down or a report
 * left waiting carries over to the next step.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include <string>

namespace {

// The touches of the next frame: "0 began 10,20; 1 moved 3,4".
std::string Next()
{
    // Indexed by the value of the phase, so the order here has to be that of TouchPhase.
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
    // The move to 11,20 never shows, as the end at 12,20 comes in the same frame. The second touch
    // of finger 0 waits one frame more and then stands behind finger 1.
    EXPECT_EQ(Next(), "0 ended 12,20; 1 rests 3,4");
    Input::Report({1, TouchPhase::Moved, {5, 5}});
    Input::Report({1, TouchPhase::Moved, {6, 6}});
    EXPECT_EQ(Next(), "1 moved 6,6; 0 began 50,50");
    EXPECT_EQ(Next(), "1 rests 6,6; 0 rests 50,50");
    Input::Report({0, TouchPhase::Ended, {50, 50}});
    Input::Report({1, TouchPhase::Ended, {6, 6}});
    EXPECT_EQ(Next(), "1 ended 6,6; 0 ended 50,50");
    // Finger 0 is not down, so this makes no touch, yet the pointer still follows it to 7,8.
    Input::Report({0, TouchPhase::Moved, {7, 8}});
    Input::Report({0, TouchPhase::Ended, {7, 8}});
    EXPECT_EQ(Next(), "");
    EXPECT_EQ(Input::PointerPosition(), glm::vec2(7, 8));
}

TEST(Input, NoPointOfAQuickStrokeIsLost)
{
    // A tick of 0.2 s, told by a mouse 1000 times a second to a game that draws 42 pictures a second.
    const auto pointAt = [](int milliseconds) {
        const float across = static_cast<float>(milliseconds);
        // Down to the corner at (60, -60), then steeply up. The corner falls between the frames at
        // 48 and 72 ms, so one position a frame would cut it off.
        return glm::vec2(across, milliseconds < 60 ? -across : across * 2 - 180);
    };
    std::vector<glm::vec2> drawn, seen;
    int frames = 0;
    for (int now = 0; now <= 200; ++now) {
        drawn.push_back(pointAt(now));
        Input::Report({0,
                       now == 0         ? TouchPhase::Began
                           : now == 200 ? TouchPhase::Ended
                                        : TouchPhase::Moved,
                       drawn[now]});
        // A frame is due when the count of pictures goes up, first at 24 ms (24 * 42 / 1000 = 1),
        // and once more at the end. That makes 9 frames for 201 points.
        if (now != 200 && now * 42 / 1000 == frames)
            continue;
        ++frames;
        Input::NextFrame();
        const auto& path = Input::Find(0)->path;
        seen.insert(seen.end(), path.begin(), path.end());
    }
    EXPECT_LT(frames, 12);
    EXPECT_EQ(seen, drawn);
}

TEST(Input, ResetCancelsEveryTouchUntilItsFingerHasLifted)
{
    Input::Report({0, TouchPhase::Began, {1, 1}});
    Next();
    Input::Report({1, TouchPhase::Began, {2, 2}});
    Input::Report(Key::Back);
    Input::Reset();
    Input::Reset();
    // Finger 1 had not been seen by a frame yet, so it vanishes without being cancelled. The
    // second Reset changes nothing.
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

TEST(Input, OneFingerAtATimeCountsWithoutMultiTouch)
{
    Input::SetMultiTouch(false);
    Input::Report({0, TouchPhase::Began, {1, 1}});
    Input::Report({1, TouchPhase::Began, {2, 2}});
    EXPECT_EQ(Next(), "0 began 1,1");
    Input::Report({0, TouchPhase::Ended, {1, 1}});
    // Finger 1 came while finger 0 was down. It does not take over when finger 0 lifts, but has to
    // lift and begin again.
    Input::Report({1, TouchPhase::Moved, {3, 3}});
    EXPECT_EQ(Next(), "0 ended 1,1");
    Input::Report({1, TouchPhase::Ended, {3, 3}});
    Input::Report({1, TouchPhase::Began, {4, 4}});
    EXPECT_EQ(Next(), "1 began 4,4");
}
