#include "platform/AnswerLater.h"

#include "engine/scene/Time.h"

#include <gtest/gtest.h>

TEST(AnswerLater, ComesInTimeWhoeverTurnsTheClock)
{
    Time::Reset(true);
    for (const double turned : {-1000.0, 1000.0}) {
        bool isAnswered = false;
        AnswerLater([&] { isAnswered = true; }, 5);
        Time::TurnClock(turned);
        AwaitAnswers(4);
        EXPECT_FALSE(isAnswered) << turned;
        AwaitAnswers(2);
        EXPECT_TRUE(isAnswered) << turned;
    }
}
