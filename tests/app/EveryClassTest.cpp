#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameTypes.h"
#include "tests/app/Play.h"

#include <gtest/gtest.h>

// A day with each kind of class: somebody taps his way through it, and it ends.
class EveryClass : public testing::TestWithParam<int> { };

TEST_P(EveryClass, CanBeTaught)
{
    const std::string kind = NameOf(static_cast<MiniGameTypes>(GetParam()));
    const Outcome day = Play("class " + kind + "\nteach 1 anyhow\n");
    EXPECT_EQ(day.exitCode, 0) << day.log;
}

INSTANTIATE_TEST_SUITE_P(, EveryClass, testing::Range(0, static_cast<int>(MiniGameTypes::COUNT)),
                         [](const auto& kind) { return NameOf(static_cast<MiniGameTypes>(kind.param)); });
