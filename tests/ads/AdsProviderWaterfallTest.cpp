/*
 * Feeds the waterfall of one ad format with tables of offers and compares who wins and what the
 * winner is told about the rest. No game is needed, as the providers' ads are plain data. The
 * choice is made by GetCurrentProviderInUse, and the same call leaves the rival's bid, its name
 * and the auction texts with the winner.
 */
#include "ads/providers/AdsProviderWaterfall.h"

#include "tests/ads/TestProvider.h"

#include <gtest/gtest.h>

namespace {

// An empty revenue means that nothing is loaded, which is not the same as a loaded ad worth 0.0.
// The length of the list is the number of providers.
struct Case {
    const char* what;
    std::vector<std::optional<double>> revenues; // of the providers A, B and C
    const char* winner;
    std::optional<double> bestBid = {};
    const char* competitor = "";
};

} // namespace

TEST(AdsProviderWaterfall, ChoosesWhoEarnsMost)
{
    // A lone provider wins even with nothing loaded, but two such have no winner. With equal
    // revenues the earlier one wins and is told of the other's 0.02. A rival without an ad isn't
    // reported: in the last case C hears of A.
    const Case cases[] = {
        {"nobody serves the format", {}, ""},
        {"alone, with nothing loaded", {{}}, "A"},
        {"two, with nothing loaded", {{}, {}}, ""},
        {"the second has more", {0.01, 0.02}, "B", 0.01, "A"},
        {"both have the same", {0.02, 0.02}, "A", 0.02, "B"},
        {"one has nothing", {{}, 0.0}, "B"},
        {"three", {0.02, {}, 0.03}, "C", 0.02, "A"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        AdsProviderWaterfall waterfall(AdFormat::REWARD);
        std::vector<std::unique_ptr<TestProvider>> providers;
        for (const auto& revenue : each.revenues) {
            // The size is read before the new one is added, so 0, 1 and 2 pick A, B and C.
            providers.push_back(std::make_unique<TestProvider>(std::string(1, "ABC"[providers.size()])));
            if (revenue)
                providers.back()->ads[AdFormat::REWARD] = {.revenue = revenue, .mediatorName = "M"};
            waterfall.AddProviderToTheWaterfall(*providers.back());
            // Adding a provider twice must change nothing, or the lone A would become two with
            // nothing loaded and lose.
            waterfall.AddProviderToTheWaterfall(*providers.back());
        }
        AdsProviderBase* const winner = waterfall.GetCurrentProviderInUse();
        ASSERT_EQ(winner ? winner->GetProviderName() : "", each.winner);
        if (winner) {
            const auto& told = static_cast<TestProvider*>(winner)->competitors[AdFormat::REWARD];
            EXPECT_EQ(told.competitorBestBid, each.bestBid);
            EXPECT_EQ(told.competitorName, each.competitor);
        }
    }
}

TEST(AdsProviderWaterfall, TellsTheWinnerOfAllAuctions)
{
    const std::string longText = "{\"a\":\"" + std::string(3990, 'x') + "\"}"; // 3998 characters
    // The limit counts the ads' texts without the mediators' names: 3998 and the 2 of "{}" make
    // 4000, which fits, while the 3 of "[1]" make 4001, and an error takes the place of that text.
    // Text that isn't JSON goes in as a string.
    const struct {
        std::vector<std::pair<const char*, std::string>> ads; // mediator and its text
        std::string told;
    } cases[] = {
        {{{"MAX", ""}, {"CrossPromo", ""}}, ""},
        {{{"MAX", R"({"say":"\"hi\\\""})"}, {"CrossPromo", R"({"b":1})"}},
         R"({"MAX":{"say":"\"hi\\\""},"CrossPromo":{"b":1}})"},
        {{{"", "{}"}, {"", "no JSON"}}, R"({"mediator1":{},"mediator3":"no JSON"})"},
        {{{"MAX", longText}, {"CrossPromo", "{}"}}, R"({"MAX":)" + longText + R"(,"CrossPromo":{}})"},
        {{{"MAX", longText}, {"CrossPromo", "[1]"}},
         R"({"MAX":)" + longText + R"(,"CrossPromo2":{"Error":"Json Size Too Big, Size: 4001 For CrossPromo"}})"},
    };
    for (const auto& each : cases) {
        AdsProviderWaterfall waterfall(AdFormat::BANNER);
        TestProvider first("A"), second("B");
        // Only the first has a revenue, so it wins and the joined texts are found in its record.
        first.ads[AdFormat::BANNER] = {
            .revenue = 1, .jsonRepresentation = each.ads[0].second, .mediatorName = each.ads[0].first};
        second.ads[AdFormat::BANNER] = {.jsonRepresentation = each.ads[1].second, .mediatorName = each.ads[1].first};
        waterfall.AddProviderToTheWaterfall(first);
        waterfall.AddProviderToTheWaterfall(second);
        // Called for what it leaves in first.competitors, so the result isn't needed.
        waterfall.GetCurrentProviderInUse();
        EXPECT_EQ(first.competitors[AdFormat::BANNER].allCompetitorsAuctionResultJson, each.told);
    }
}
