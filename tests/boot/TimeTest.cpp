#include "engine/scene/Time.h"

#include "boot/CoroutineHelper.h"
#include "boot/QXConfig.h"
#include "boot/ServerTimeManager.h"
#include "boot/TimeUtils.h"
#include "engine/Engine.h"
#include "platform/Accounts.h"
#include "platform/Datagrams.h"
#include "platform/Http.h"
#include "platform/Network.h"
#include "tests/Complaints.h"
#include "tests/Pass.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Trouble = DatagramAnswer::Trouble;

namespace {

constexpr std::int64_t Year2024 = 1'704'067'200'000;

// What a time server says; its seconds count from 1900, in 32 bits.
DatagramAnswer ServerSays(std::uint32_t seconds, char header = 0x24, char stratum = 2)
{
    std::string bytes(48, '\0');
    bytes[0] = header;
    bytes[1] = stratum;
    // The highest byte goes first: 86400 is 0x00015180 and becomes 00 01 51 80 in bytes 40 to 43.
    for (int i = 0; i < 4; ++i)
        bytes[40 + i] = static_cast<char>(seconds >> (24 - 8 * i));
    return {.bytes = bytes};
}
// Both count from 1900. Their difference, 1'704'067'200, is Year2024 in seconds.
constexpr std::uint32_t SecondsIn1970 = 2'208'988'800, SecondsIn2024 = 3'913'056'000;

class TrustedTime : public testing::Test {
protected:
    TrustedTime()
    {
        Time::Reset(true);
        // In DEVELOPMENT the questions go on after an answer, which would upset the lists of hosts
        // expected below.
        config.m_core.m_environment = SdkEnvironment::PRODUCTION;
        QXConfig::Use(&config);
        Accounts::Get().timeSources = {"time.one", "https://page", "time.two"};
        Datagrams::SetStandIn([this](const DatagramQuestion& question) {
            asked.push_back(question.host);
            return answer;
        });
        Http::SetStandIn([this](const HttpRequest& request) {
            asked.push_back(request.address);
            return page;
        });
    }
    ~TrustedTime() override
    {
        Http::SetStandIn(nullptr);
        Datagrams::SetStandIn(nullptr);
        Network::SetSimulated(true);
        Accounts::Get() = accounts;
        QXConfig::Use(nullptr);
    }

    Complaints complaints;
    World world;
    QXConfig config;
    // Copied before the constructor's body changes the time sources, so that the destructor can
    // put the old ones back.
    const Accounts accounts = Accounts::Get();
    ServerTimeManager manager;
    std::vector<std::string> asked;
    DatagramAnswer answer{.trouble = Trouble::Silence};
    HttpResponse page{.code = 200, .headers = {{"date", "Mon, 01 Jan 2024 00:00:00 GMT"}}};
};

} // namespace

TEST_F(TrustedTime, ComesFromTheFirstSourceThatAnswersAndGrowsStaleWithAbsence)
{
    const std::int64_t local = Time::EpochMilliseconds();
    EXPECT_EQ(TimeUtils::GetEpochTimeMillsServerTime(), std::nullopt);
    manager.Initialise();
    Pass(0.2);
    EXPECT_THAT(asked, ElementsAre("time.one", "https://page"));
    EXPECT_FALSE(ServerTimeManager::IsTimeUnavailable());
    Time::Advance(10);
    // Ten seconds on from the page's date, with 200 ms of tolerance for the 0.2 seconds that had
    // passed before.
    EXPECT_NEAR(static_cast<double>(TimeUtils::GetEpochTimeMillsServerTime().value() - Year2024), 10'000, 200);
    EXPECT_GT(local, Year2024);

    page = {.error = "HTTP error 500", .code = 500};
    answer = ServerSays(SecondsIn2024 + 3600);
    manager.DoOnApplicationPause(true);
    EXPECT_FALSE(ServerTimeManager::IsTimeUnavailable());
    // Coming back, not going away, makes the time stale. The old value can still be read until a
    // new answer replaces it.
    manager.DoOnApplicationPause(false);
    EXPECT_TRUE(ServerTimeManager::IsTimeUnavailable());
    EXPECT_TRUE(TimeUtils::GetEpochTimeMillsServerTime());
    Pass(0.2);
    // The second search begins with the page, which answered last, and not with time.one. As the
    // page now fails, time.two is next and gives a time one hour later.
    EXPECT_THAT(asked, ElementsAre("time.one", "https://page", "https://page", "time.two"));
    EXPECT_NEAR(static_cast<double>(*TimeUtils::GetEpochTimeMillsServerTime() - Year2024), 3'600'000, 200);
    manager.DoOnApplicationQuit();
    EXPECT_EQ(TimeUtils::GetEpochTimeMillsServerTime(), std::nullopt);
}

TEST_F(TrustedTime, AServerThatDoesNotKnowItIsNotBelieved)
{
    page.headers["date"] = "yesterday";
    // In turn: no time at all, stratum 0, a packet marked as a client's question (mode 3), a clock
    // that says it is not synchronised (both top bits set), and a time that is exactly the start
    // of 1970.
    for (const DatagramAnswer& bad :
         {ServerSays(0), ServerSays(SecondsIn2024, 0x24, 0), ServerSays(SecondsIn2024, 0x23),
          ServerSays(SecondsIn2024, '\xE4'), ServerSays(SecondsIn1970)}) {
        asked.clear();
        answer = bad;
        manager.Initialise();
        Pass(2.5);
        EXPECT_TRUE(ServerTimeManager::IsTimeUnavailable());
        // Three rounds of three sources. It stays at nine in later passes of the loop, so another
        // Initialise does not leave the earlier search running beside the new one.
        EXPECT_EQ(asked.size(), 9u); // and so on, round and round, one a second
    }
    answer = ServerSays(86400); // the count began anew on 7 February 2036
    Pass(1);
    // One day after the new beginning is 8 February 2036. Counted from 1900 it would be 2 January
    // 1900.
    EXPECT_EQ(TimeUtils::GetDateStringAsNumberFormatFromEpochTime(ServerTimeManager::ServerDate()), "8.02.36");
}

TEST_F(TrustedTime, AHostThatIsNotFoundHoldsUpTheOthersOnlyWithoutANetwork)
{
    answer = {.trouble = Trouble::UnknownHost};
    page.headers.clear();
    Network::SetSimulated(false);
    manager.Initialise();
    Pass(30);
    EXPECT_THAT(asked, IsEmpty());
    Network::SetSimulated(true);
    Pass(6);
    // With a network, an unknown host is tried three times before the next source has its turn. A
    // list shorter than seven would be filled up with empty names and still fail.
    asked.resize(7); // and so on
    EXPECT_THAT(asked,
                ElementsAre("time.one", "time.one", "time.one", "https://page", "time.two", "time.two", "time.two"));
}

TEST_F(TrustedTime, DevelopersSeeWhichSourcesAnswer)
{
    config.m_core.m_environment = SdkEnvironment::DEVELOPMENT;
    manager.Initialise();
    Pass(0.5);
    // All three are asked although the page has answered, and then the round starts again.
    EXPECT_THAT(asked, ElementsAre("time.one", "https://page", "time.two", "time.one", "https://page"));
    EXPECT_FALSE(ServerTimeManager::IsTimeUnavailable());
}

TEST(TimeUtils, ShowTimes)
{
    // Just the largest unit is shown, and it is cut, not rounded: 3599 seconds are 59m. Zero gives
    // the word passed in.
    const std::pair<int, const char*> durations[] = {{0, "now"},   {59, "59s"},    {60, "1m"},   {3599, "59m"},
                                                     {3600, "1h"}, {86399, "23h"}, {86400, "1d"}};
    for (const auto& [seconds, text] : durations)
        EXPECT_EQ(TimeUtils::FormatDurationAbbreviated(seconds, "now"), text);
    // Less than nothing counts as zero. 90000 seconds are 25 hours and show as 01:00:00, so whole
    // days are dropped.
    const std::pair<int, const char*> countdowns[] = {
        {-5, "00:00"}, {3599, "59:59"}, {3600, "01:00:00"}, {90000, "01:00:00"}};
    for (const auto& [seconds, text] : countdowns)
        EXPECT_EQ(TimeUtils::FormatCountdown(seconds), text);

    // A valid day is given as one second past midnight, which keeps even the first day of 1970
    // apart from 0, the answer for a date that is too early or doesn't exist.
    EXPECT_EQ(TimeUtils::GetTimeMills(1970, 1, 1), 1000);
    EXPECT_EQ(TimeUtils::GetTimeMills(1969, 1, 1), 0);
    EXPECT_EQ(TimeUtils::GetTimeMills(2024, 2, 30), 0);
    const std::int64_t march = TimeUtils::GetTimeMills(2024, 3, 5);
    EXPECT_EQ(TimeUtils::GetDateStringAsNumberFormatFromEpochTime(march), "5.03.24");
    EXPECT_EQ(TimeUtils::GetDateTimeString(march + 7), "2024-03-05 00:00:01.007");

    Time::Reset(true); // on a Monday
    EXPECT_EQ(TimeUtils::GetDateStringFromEpochTime(march), "5 March 2024");
    // Sunday is 0 and Monday 1. Two days before Monday is Saturday, 6, and six days after it is
    // Sunday, so the count wraps both ways.
    EXPECT_EQ(TimeUtils::GetDayOfTheWeek(-2), 6);
    EXPECT_EQ(TimeUtils::GetDayOfTheWeek(6), 0);
}
