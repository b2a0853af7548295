/*
 * Opens the leaderboard after classes with given scores and reads its rows back from the scene,
 * sorted by their height. The player's points add up from one Show to the next, so the order of
 * the scores matters. Another test covers the upper limit of that sum, and the last one draws
 * opponents' names without any screen.
 */
#include "engine/core/Random.h"
#include "game/vocabulary/GameScreenManager.h"
#include "screens/results/LeaderboardScreen.h"
#include "screens/results/RandomAINameManager.h"
#include "tests/minigames/DueClass.h"

#include <limits>
#include <set>

namespace {

// Among 100 others, the best of whom has 10,000 points.
class OnTheLeaderboard : public DueClass {
protected:
    OnTheLeaderboard()
        : DueClass(1,
                   R"({ "TilbaGameSettings": { "LeaderboardSettings": {
                "scoreMultiplier": 1, "totalPlayers": 100, "topPlayerScore": 10000 } } })")
    {
    }

    struct Row {
        int rank, score;
        std::string name;
        bool isGold;
    };

    // From above, as they stand once this class has been counted, or sooner.
    std::vector<Row> Show(std::int64_t score, double seconds = 7)
    {
        // Goes to another screen first, so that the leaderboard is opened afresh on each call.
        GameScreenManager::ReplaceScreen(GameScreenManager::START_SCREEN);
        Pass(0.5);
        auto* const screen =
            static_cast<LeaderboardScreen*>(GameScreenManager::ReplaceScreen(GameScreenManager::LEADERBOARD_SCREEN));
        screen->Setup(score, [this] { ++timesContinued; });
        Pass(seconds);
        std::vector<Row> rows;
        // Keyed by the negated height, because a map runs from the smallest key up and the top row
        // has the largest y. Two rows at one height would fall together.
        std::map<float, Row> byHeight;
        screen->Owner()->ForEachInChildren<LeaderboardCell>(false, [&](const LeaderboardCell& cell) {
            byHeight[-cell.Owner()->WorldPosition().y] = {cell.Rank(), cell.Score(),
                                                          cell.Owner()->Find("Row/Name")->Get<Label>()->Text(),
                                                          cell.Owner()->Find("Row/Gold")->IsActiveSelf()};
        });
        for (const auto& [height, row] : byHeight)
            rows.push_back(row);
        // Pressed twice to show that the second press does nothing; timesContinued is checked for
        // this at the end.
        screen->OnContinuePressed();
        screen->OnContinuePressed();
        return rows;
    }
    // The rows must include the player, as the result of the search is used without a check.
    static int RankOfPlayer(const std::vector<Row>& rows) { return std::ranges::find(rows, "You", &Row::name)->rank; }

    int timesContinued = 0;
};

} // namespace

TEST_F(OnTheLeaderboard, ClimbsWithTheScore)
{
    // Ranks count from 0, so behind 100 others the player begins at 100.
    int rank = 100;
    for (const int score : {0, 250, 3000, 0, 7000}) {
        SCOPED_TRACE(score);
        // After 0.6 seconds the climb has not yet begun, and the rank is still that of the evening
        // before. The score of 0 leaves the sum alone.
        EXPECT_EQ(RankOfPlayer(Show(0, 0.6)), rank);
        const std::vector<Row> evening = Show(score);
        for (std::size_t i = 1; i < evening.size(); ++i) {
            EXPECT_EQ(evening[i].rank, evening[i - 1].rank + 1);
            EXPECT_LE(evening[i].score, evening[i - 1].score);
        }
        for (const Row& row : evening)
            EXPECT_EQ(row.isGold, row.rank == 0);
        // A class without points must keep the rank exactly; one with points must improve it.
        EXPECT_TRUE(score > 0 ? RankOfPlayer(evening) < rank : RankOfPlayer(evening) == rank);
        rank = RankOfPlayer(evening);
    }
    // 250 + 3000 + 7000 = 10250, which beats the best opponent's 10000.
    EXPECT_EQ(rank, 0);
    // Five scores with two calls of Show each make 10, though continue was pressed 20 times.
    EXPECT_EQ(timesContinued, 10);
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(OnTheLeaderboard, NeverRunsOverTheMostThatItCanCount)
{
    Show(std::numeric_limits<std::int64_t>::max());
    // Either score alone is beyond an int, and adding the second must neither wrap round nor lower
    // the total.
    Show(std::numeric_limits<std::int64_t>::max());
    EXPECT_EQ(BucketLeaderboard::PlayerScore(), std::numeric_limits<int>::max());
}

TEST(OpponentNames, AreAllUsedBeforeOneComesAgain)
{
    const auto takeAll = [] {
        std::vector<std::string> names;
        // 455 draws are one full round of the list, so the next 455 bring the same names in the
        // same order.
        for (int i = 0; i < 455; ++i)
            names.push_back(RandomAINameManager::GetRandomName());
        return names;
    };
    const std::vector<std::string> names = takeAll();
    EXPECT_EQ(takeAll(), names);
    // The list holds some names more than once: 455 - 386 = 69 draws repeat an earlier one.
    EXPECT_EQ(std::set(names.begin(), names.end()).size(), 386u);
    RandomAINameManager::ShuffleList(7);
    EXPECT_NE(takeAll(), names);
    for (int i = 0; i < 1000; ++i)
        EXPECT_FALSE(RandomAINameManager::GetRandomNameRestricted().empty());
}
