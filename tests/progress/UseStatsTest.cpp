/*
 * Plays the sessions of a player against the usage statistics and checks the counters, durations,
 * ad revenue and device measurements that come out. The fixture moves the clock by hand and raises
 * the ad events itself, so a test is a script of play, ads and absences followed by the expected
 * numbers. A restart is played by building a new manager over the same saved buckets, which shows
 * what was kept. The manager reads the analytics session through a callback, so a test begins a
 * new session by assigning another name before the player returns or an ad ends.
 */
#include "ads/vocabulary/AdEvents.h"
#include "boot/CoreEvents.h"
#include "engine/Engine.h"
#include "engine/scene/Time.h"
#include "engine/window/Display.h"
#include "platform/Http.h"
#include "progress/GameCoreEvents.h"
#include "progress/UseStatsManager.h"
#include "savedata/SdkBuckets.h"
#include "tests/savedata/SavedGame.h"
#include "tests/settings/PublisherSettings.h"

#include <gmock/gmock.h>

#include <optional>

using testing::ElementsAre;
using testing::FloatEq;

namespace {

// A player who comes and goes, plays and sees ads.
class UseStats : public SavedGame {
protected:
    void SetUp() override
    {
        Time::Reset(true);
        SavedGame::SetUp();
        CoreEvents::OnCombinedRevenuePaidEvent += {this, &UseStats::TakeRevenue};
        Boot();
    }
    // The event outlives the fixture, so a listener left behind would be called on a destroyed
    // object by a later test.
    ~UseStats() override { CoreEvents::OnCombinedRevenuePaidEvent -= {this, &UseStats::TakeRevenue}; }

    // Replaces the manager without a pause, as if the program had been closed and opened. The
    // lambda reads the session name when it is called, so later assignments count too.
    void Boot()
    {
        stats.emplace([this] { return session; });
        stats->Initialise();
    }
    // Each step is one frame for the routines too.
    void Pass(int seconds)
    {
        // Time moves in steps of one second rather than in one jump, so routines that watch the
        // clock see each second pass.
        for (int i = 0; i < seconds; ++i) {
            Time::Advance(1);
            world.RunRoutines();
        }
    }
    void Leave() { stats->DoOnApplicationPause(true); }
    void Return()
    {
        stats->DoOnApplicationPause(false);
        stats->DoOnApplicationPauseCompleted(false);
    }
    // The type of the ad is told when it ends, so the manager has to time it before it knows which
    // kind it was.
    void WatchAd(AdType type, int seconds)
    {
        AdEvents::OnFullscreenAdStartedEvent.Raise("provider");
        Pass(seconds);
        AdEvents::OnFullscreenAdFinishedEvent.Raise(type);
    }
    void Earn(double dollars)
    {
        CoreMediatorImpressionData ad;
        ad.revenue = dollars;
        AdEvents::OnMediatorRevenuePaidEvent.Raise(ad);
    }
    void TakeRevenue(float total) { revenue.push_back(total); }

    // Turns each event into a short text that is easy to compare: type 0 lasting 30'000
    // milliseconds becomes "0 for 30".
    std::vector<std::string> Timeline()
    {
        std::vector<std::string> events;
        for (const TimeEvent& event : stats->GetEventsTimeline())
            events.push_back(std::to_string(static_cast<int>(event.type)) + " for "
                             + std::to_string((event.finishTime - event.startTime) / 1000));
        return events;
    }

    World world;
    std::string session = "first";
    std::vector<float> revenue;
    // Declared last and so destroyed first, while the session that its callback reads still
    // exists.
    std::optional<UseStatsManager> stats;
};

} // namespace

TEST_F(UseStats, StartsAndVersionsAreCounted)
{
    const std::string id = BucketUseStats::InstallId();
    EXPECT_EQ(id.size(), 44u);
    const auto counts = [] {
        return std::vector{BucketUseStats::BootCount(), BucketUseStats::BootCountThisVersion(),
                           BucketUseStats::SessionCount(), BucketUseStats::SessionCountThisVersion()};
    };
    // The first boot of a version raises the total but leaves that version's own count at 0, so
    // the two stay one apart.
    EXPECT_THAT(counts(), ElementsAre(1, 0, 0, 0));
    EXPECT_EQ(BucketUseStats::PreviousInstallVersion(), "");
    Leave();
    Return();
    Boot();
    EXPECT_THAT(counts(), ElementsAre(2, 1, 1, 1));
    EXPECT_EQ(BucketUseStats::PreviousInstallVersion(), "1.4.157");
    EXPECT_FALSE(stats->GetHasBeenUpdated());

    BucketUseStats::SetCurrentInstallVersion("1.3.1"); // as if an older one had run before
    BucketUseStats::SetOriginalInstallVersion("1.3.1");
    // A change of version sets both counts of this version back to 0, while the totals go on from
    // 2 boots and 1 session.
    Boot();
    EXPECT_THAT(counts(), ElementsAre(3, 0, 1, 0));
    EXPECT_TRUE(stats->GetHasBeenUpdated());
    EXPECT_EQ(BucketUseStats::InstallId(), id);

    // An empty id counts as none, and the one under the older key is taken over before a new one
    // would be made.
    BucketUseStats::SetInstallId("");
    store.SetString("authInstallId", "older");
    Boot();
    EXPECT_EQ(BucketUseStats::InstallId(), "older");
}

TEST_F(UseStats, TimeIsPlayOrAdOrAbsence)
{
    Pass(100);
    WatchAd(AdType::INTERSTITIAL, 30);
    Pass(20);
    Leave();
    EXPECT_EQ(stats->GetSessionGameplayDuration(), 120'000); // also when the end of the session is reported
    Time::Advance(10);
    EXPECT_EQ(stats->GetSessionGameplayDuration(), 120'000);
    Return();

    // The player leaves during this ad. Its 5 seconds go to the ad alone, so the timeline gets no
    // second absence for them.
    AdEvents::OnFullscreenAdStartedEvent.Raise("provider");
    EXPECT_EQ(stats->GetSessionGameplayDuration(), 120'000);
    Leave();
    Time::Advance(5);
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    Return(); // nobody knows when the player left
    Pass(1);
    EXPECT_THAT(Timeline(), ElementsAre("0 for 30", "2 for 10", "1 for 5"));
    EXPECT_EQ(stats->GetSessionGameplayDuration(), 121'000);
    EXPECT_EQ(stats->GetSessionInterstitialAdWatchedDuration(), 30'000);
    EXPECT_EQ(stats->GetSessionRewardAdWatchedDuration(), 5'000);
    // Play is 100 + 20 + 1 = 121 seconds, and the ads add 30 and 5 to make 156; the 10 seconds of
    // absence are left out. The accumulated time is lower by the 5 seconds that were ad and pause
    // at once.
    EXPECT_EQ(stats->GetTotalSessionDuration(), 156'000);
    EXPECT_EQ(stats->GetAccumulativeSessionTime(), 151'000);
    EXPECT_EQ(stats->GetTimeSinceSessionStartTime(), 1'000);
}

TEST_F(UseStats, ANewSessionOfAnalyticsBeginsWithNothing)
{
    int changes = 0;
    const Callback<> count = [&changes] { ++changes; };
    CoreEvents::OnSessionChanged += count;
    std::vector<std::int64_t> ads;
    const Callback<std::int64_t> takeAd = [&ads](std::int64_t duration) { ads.push_back(duration); };
    UseStatsManager::OnAdDisplayedDurationEvent += takeAd;

    WatchAd(AdType::REWARD, 30);
    Leave();
    Return();
    EXPECT_EQ(changes, 0);
    Leave();
    session = "second";
    Return();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(stats->GetTotalSessionDuration(), 0);
    EXPECT_THAT(Timeline(), ElementsAre());

    AdEvents::OnFullscreenAdStartedEvent.Raise("provider");
    Pass(7);
    // The session changes while the ad runs. Its 7 seconds belong to neither session, so a
    // duration of 0 is reported and the timeline stays empty.
    session = "third";
    AdEvents::OnFullscreenAdFinishedEvent.Raise(AdType::REWARD);
    EXPECT_THAT(ads, ElementsAre(30'000, 0));
    EXPECT_THAT(Timeline(), ElementsAre());
    UseStatsManager::OnAdDisplayedDurationEvent -= takeAd;
    CoreEvents::OnSessionChanged -= count;
}

TEST_F(UseStats, TotalsSurviveARunWithoutAttribution)
{
    CoreEvents::OnAppsflyerInitialised.Raise();
    Pass(5);
    WatchAd(AdType::REWARD, 3);
    Earn(0.01);
    Earn(0.02);
    Leave();
    EXPECT_EQ(stats->GetAdExclusiveSessionTime(), 5);

    // This run pauses without attribution having been announced. If it had not loaded the totals,
    // it could store zeros over them.
    Boot();
    Leave();
    Boot();
    Earn(0.03);
    // Each payment reports the running total, not its own amount: 0.01, then 0.01 + 0.02, then
    // 0.03 more after two restarts.
    EXPECT_THAT(revenue, ElementsAre(FloatEq(0.01f), FloatEq(0.03f), FloatEq(0.06f)));
    EXPECT_FLOAT_EQ(BucketUseStats::AdRevenue(), 0.06f);
    EXPECT_EQ(stats->GetAdExclusiveSessionTime(), 5);
}

TEST_F(UseStats, TheDeviceIsMeasuredWhenThePublisherAsksForIt)
{
    int downloads = 0;
    HttpResponse file{.code = 200};
    Http::SetStandIn([&](const HttpRequest&) {
        ++downloads;
        return file;
    });
    const auto leaveFor = [this](double seconds) {
        Leave();
        Time::Advance(seconds);
        Engine::OnTurn.Raise(); // answers come also while the player is away
        Return();
    };
    const auto playStage = [this](int frames, double seconds) {
        GameCoreEvents::GameStageStarted.Raise(0, true);
        for (int i = 0; i < frames; ++i) {
            Time::Advance(seconds);
            world.RunEndOfFrame();
        }
        GameCoreEvents::GameStageCompleted.Raise(0, true);
        return stats->DeviceTests().GetAverageFPSPerStage();
    };
    leaveFor(1);
    EXPECT_EQ(playStage(3, 1.0 / 30), 0);
    EXPECT_EQ(downloads + stats->DeviceTests().GetAvailableDiskSpaceInMB(), 0);

    const PublisherSettings settings(R"({"xPromo": {"enableLowEndDeviceSupportTest": true}})");
    EXPECT_FLOAT_EQ(playStage(3, 1.0 / 30), 30);
    // A stage without frames has no average, so the 30 of the stage before stays. The frames of
    // the next one would give 240, but the display's refresh rate is the upper bound.
    EXPECT_FLOAT_EQ(playStage(0, 0), 30);
    EXPECT_FLOAT_EQ(playStage(3, 1.0 / 240), static_cast<float>(Display::Get().refreshRate));
    leaveFor(0.5);
    EXPECT_FLOAT_EQ(stats->DeviceTests().GetDownloadSpeed(), 256'000);
    EXPECT_GT(stats->DeviceTests().GetAvailableDiskSpaceInMB(), 0);
    EXPECT_GT(stats->DeviceTests().GetAvailableRAMSpaceInMB(), 0);
    // The answer comes with no time passed, which would make the speed infinite, so the earlier
    // value is kept.
    leaveFor(0);
    EXPECT_FLOAT_EQ(stats->DeviceTests().GetDownloadSpeed(), 256'000); // and not endless
    file.error = "gone";
    leaveFor(0.1);
    leaveFor(0.1);
    EXPECT_EQ(downloads, 3);
    // The handler refers to locals of this test and must be gone before they are.
    Http::SetStandIn(nullptr);
}
