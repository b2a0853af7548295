#include "tests/app/Play.h"

#include <gtest/gtest.h>

#include <iomanip>
#include <iostream>
#include <regex>

// Two months at school, of a player who does everything right and of one who hardly does, and who both buy one new
// thing a day if they can. The table that it writes is there to be looked at: what a day brings, and when there is
// something new.

namespace {

struct Day {
    int number = 0;
    long coins = 0, earned = 0, spent = 0; // in the evening
    int things = 0;
    int place = 0; // on the leaderboard
};

std::vector<Day> ReadDays(const std::string& log)
{
    const std::regex climb("from place ([0-9]+) to ([0-9]+)"),
        moment(
            "Day ([0-9]+), class [0-9]: .* with ([0-9]+) coins, earned ([0-9]+), spent ([0-9]+), and ([0-9]+) things");
    std::vector<Day> evenings(1);
    Day now;
    std::istringstream lines(log);
    std::smatch part;
    for (std::string line; std::getline(lines, line);) {
        if (std::regex_search(line, part, climb)) {
            EXPECT_TRUE(now.place == 0 || now.place == std::stoi(part[1])) << line; // nobody falls over night
            now.place = std::stoi(part[2]);
        } else if (std::regex_search(line, part, moment)) {
            const int day = std::stoi(part[1]);
            now = {day, std::stol(part[2]), std::stol(part[3]), std::stol(part[4]), std::stoi(part[5]), now.place};
            EXPECT_EQ(now.coins, now.earned - now.spent) << line;
            if (day > evenings.back().number + 1) {
                now.number = day - 1;
                evenings.push_back(now);
            }
        }
    }
    return evenings;
}

class SixtyDaysAtSchool : public testing::TestWithParam<const char*> { };

} // namespace

TEST_P(SixtyDaysAtSchool, AddUpToTheCoin)
{
    const Outcome played = Play("seed 5\nteach 60 " + std::string(GetParam()) + "\nquit\n");
    ASSERT_EQ(played.exitCode, 0) << played.log.substr(played.log.size()
                                                       - std::min<std::size_t>(played.log.size(), 3000));
    const std::vector<Day> days = ReadDays(played.log);
    ASSERT_GE(days.size(), 61u);
    std::cout << "  day  earned   spent   coins  things  place\n";
    for (std::size_t i = 1; i < 61; ++i) {
        const Day &day = days[i], &before = days[i - 1];
        const long earned = day.earned - before.earned;
        std::cout << std::setw(5) << day.number << std::setw(8) << earned << std::setw(8) << day.spent - before.spent
                  << std::setw(8) << day.coins << std::setw(8) << day.things << std::setw(7) << day.place << "\n";
        EXPECT_LE(day.place, before.place == 0 ? 1001 : before.place);
        EXPECT_GT(earned, 0);
        EXPECT_LT(earned, 9000); // three classes: the needle multiplies one by five, films up to two by three
    }
    EXPECT_LT(days[60].place, days[1].place);
}

INSTANTIATE_TEST_SUITE_P(, SixtyDaysAtSchool, testing::Values("well", "badly"));
