#include "game/vocabulary/EnumNames.h"
#include "game/vocabulary/GameTypes.h"
#include "tests/app/Play.h"

#include <gmock/gmock.h>

#include <regex>

using testing::AllOf;
using testing::Contains;
using testing::Each;
using testing::IsEmpty;
using testing::Not;

// A day with each kind of class: somebody plays his way through it, and it ends.
class EveryClass : public testing::TestWithParam<int> { };

namespace {

// Whether all went right, as the results of a day tell it one by one.
std::vector<bool> ResultsOf(const std::string& kind, const std::string& how)
{
    const Outcome day = Play("class " + kind + "\nteach 1 " + how + "\n");
    EXPECT_EQ(day.exitCode, 0) << day.log;
    const std::regex result("([0-9]+) of ([0-9]+) went right");
    std::vector<bool> results;
    for (std::sregex_iterator at(day.log.begin(), day.log.end(), result), end; at != end; ++at)
        results.push_back((*at)[1] == (*at)[2]);
    return results;
}

} // namespace

TEST_P(EveryClass, PraisesWhoDoesItRightAndNobodyElse)
{
    const std::string kind = NameOf(static_cast<MiniGameTypes>(GetParam()));
    EXPECT_THAT(ResultsOf(kind, "well"), AllOf(Not(IsEmpty()), Each(true)));
    EXPECT_THAT(ResultsOf(kind, "badly"), Contains(false));
}

INSTANTIATE_TEST_SUITE_P(, EveryClass, testing::Range(0, static_cast<int>(MiniGameTypes::COUNT)),
                         [](const auto& kind) { return NameOf(static_cast<MiniGameTypes>(kind.param)); });
