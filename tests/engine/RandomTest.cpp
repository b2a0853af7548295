/*
 * Draws thousands of times from a seeded generator and compares how often each result came with
 * its expected share. Then come the cases without a real choice, and a table that is emptied entry
 * by entry.
 */
#include "engine/core/Random.h"

#include <gmock/gmock.h>

#include <map>
#include <string>

using namespace testing;

// How often each of them came in 6000 picks.
template <class Pick> static std::map<std::string, int> Picks(Pick pick)
{
    // A name that was not picked gets no entry, so the matchers below also prove that it did not
    // come at all.
    std::map<std::string, int> counts;
    for (int i = 0; i < 6000; ++i)
        ++counts[pick()];
    return counts;
}

TEST(Random, GivesEachElementItsShare)
{
    // The same seed gives the same picks in each run, so a passing test does not fail by chance.
    Random::Seed(7);
    const std::vector<std::string> children{"Ada", "Ben", "Cleo"};
    const auto about = [](int count) { return AllOf(Gt(count - 200), Lt(count + 200)); };

    EXPECT_THAT(Picks([&] { return Random::Of(children); }),
                ElementsAre(Pair("Ada", about(2000)), Pair("Ben", about(2000)), Pair("Cleo", about(2000))));
    EXPECT_THAT(Picks([&] {
                    return Random::OfAllBut(children, {"Ben", "Nobody"});
                }),
                ElementsAre(Pair("Ada", about(3000)), Pair("Cleo", about(3000))));
    EXPECT_THAT(Picks([&] {
                    // The weights add up to 6, so Ada gets 6000 * 1 / 6 = 1000 picks and Cleo
                    // 5000.
                    return Random::Weighted(children, {1, 0, 5});
                }),
                ElementsAre(Pair("Ada", about(1000)), Pair("Cleo", about(5000))));
    EXPECT_THAT(Picks([&] {
                    return Random::Weighted(children, {0, 3}); // fewer than children
                }),
                ElementsAre(Pair("Ben", 6000)));
    // The fourth weight has no child and does not count. The rest are zero, which gives the first
    // child.
    EXPECT_THAT(Picks([&] { return Random::Weighted(children, {0, 0, 0, 9}); }), ElementsAre(Pair("Ada", 6000)));
    EXPECT_THAT(Picks([&] {
                    auto row = children;
                    Random::Shuffle(row);
                    // Three names have 3! = 6 orders, about 1000 times each.
                    return row[0] + row[1] + row[2];
                }),
                AllOf(SizeIs(6), Each(Pair(_, about(1000)))));
}

TEST(Random, HasAnAnswerWhereThereIsNothingToChoose)
{
    const std::vector<std::string> one{"Ada"};
    EXPECT_EQ(Random::Of(std::vector<std::string>()), "");
    EXPECT_EQ(Random::OfAllBut(one, one), "");
    EXPECT_EQ(Random::Weighted(one, {0}), "Ada");
}

TEST(Random, TakesEntriesOutOfATable)
{
    std::map<std::string, int> left{{"Ada", 1}, {"Ben", 2}, {"Cleo", 3}};
    std::map<std::string, int> taken;
    // This ends only because each call removes an entry from the table.
    while (!left.empty())
        taken.insert(Random::TakeFrom(left));
    EXPECT_THAT(taken, ElementsAre(Pair("Ada", 1), Pair("Ben", 2), Pair("Cleo", 3)));
}
