/*
 * Follows achievements from the game's events and direct reports to the games service, through
 * failed sign-ins, restarts and changes of player. A test takes a phone, reports something, lets
 * time pass for the service's answers, and then compares what Reached finds there with the answers
 * and the offline queue. What is reported without a sign-in waits in that queue, which must be
 * saved before the next start to outlast it. Groups of achievements, repeated sign-ins and the
 * analytics event for each player are tried in the same way.
 */
#include "analytics/vocabulary/AnalyticEvent.h"
#include "boot/CoreEvents.h"
#include "progress/GameCoreEvents.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"
#include "tests/social/Phone.h"

#include <gmock/gmock.h>

#include <map>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

// Keeps one table for each logged event without sorting any out, so the size of ids is the number
// of events so far.
struct Listening : AnalyticsAccess {
    void LogEvent(const AnalyticEvent& event) override { ids.push_back(event.GetEventHashTable(false)); }
    std::vector<JsonTable> ids;
};

class Achievements : public Phone {
protected:
    // In percent, by the service's ids; only those with any.
    std::map<std::string, double> Reached()
    {
        std::map<std::string, double> reached;
        games.LoadAchievements([&](const auto& achievements) {
            for (const auto& achievement : achievements)
                reached[achievement.id] = achievement.percentCompleted;
        });
        // The answer fills a local map by reference, so it has to come before this method returns.
        Pass(0.1);
        return reached;
    }
    Callback<bool> Answers()
    {
        // All callbacks made here write to the same string, which therefore shows the number and
        // the order of the answers.
        return [this](bool success) { answers += success ? "yes " : "no "; };
    }

    std::string answers;
};

constexpr double InAWeek = 7 * 24 * 60 * 60;

} // namespace

TEST_F(Achievements, ComeFromPlayingAndComingBack)
{
    Take("phone");
    // One day of the seven that the achievement asks for: 100 / 7 is about 14.29 percent.
    EXPECT_THAT(Reached(), UnorderedElementsAre(Pair("lectova-good-habits", testing::DoubleNear(100 / 7.0, 0.01))));
    Take("phone"); // the same day counts once
    EXPECT_EQ(BucketSocialPlatforms::TotalBootDays(), 1);
    // A day has 86,400,000 milliseconds. The whole-number division drops the time of day, which
    // leaves midnight in UTC.
    EXPECT_EQ(BucketSocialPlatforms::LastBootDate(),
              SocialPlatformsUtils::DateTimeToString(Time::EpochMilliseconds() / 86'400'000 * 86'400'000));
    manager->Save(false);
    Time::PassAway(InAWeek);
    Take("phone");
    EXPECT_EQ(BucketSocialPlatforms::TotalBootDays(), 2);

    // One completed level is 1 of 5 for the first week, 20 percent.
    GameCoreEvents::LevelCompleted.Raise();
    EXPECT_NEAR(Reached()["lectova-first-week"], 20, 0.01);
    progress->OverrideLevel(5);
    // OverrideLevel completes no level, so this event makes the achievements catch up: 5 of 5 is
    // 100 percent, 5 of 25 is 20.
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    EXPECT_NEAR(Reached()["lectova-first-week"], 100, 0.01);
    EXPECT_NEAR(Reached()["lectova-first-term"], 20, 0.01);
    EXPECT_TRUE(Riredara::SocialPlatforms->IsAchievementUnlocked("achievement_first_week"));

    EXPECT_FALSE(Riredara::SocialPlatforms->IsAchievementUnlocked("achievement_in_the_zone"));
    // 900 seconds are a quarter of an hour in the game.
    Pass(900);
    EXPECT_TRUE(Riredara::SocialPlatforms->IsAchievementUnlocked("achievement_in_the_zone"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Achievements, WaitForTheSignInAndArriveOnce)
{
    Take("phone", R"(,"failing":["Authenticate"])");
    SocialPlatformManager& social = *Riredara::SocialPlatforms;
    social.UnlockAchievement("achievement_redhanded", Answers());
    social.UnlockAchievement("achievement_redhanded", Answers());
    social.IncreaseAchievementProgress("achievement_first_term", 3, Answers());
    social.IncreaseAchievementProgress("achievement_first_term", 2, Answers());
    social.ReportAchievement("achievement_first_week", 2, Answers());
    social.ReportAchievement("achievement_first_week", 1, Answers());
    social.ReportAchievement("of another game", 1, Answers());
    EXPECT_EQ(answers, "no no no no no no no ");
    // Seven reports make four entries, one for each name. The steps 3 and 2 of the first term add
    // up to 5, while of 2 and 1 for the first week the higher stays.
    EXPECT_EQ(BucketSocialPlatforms::OfflineAchievementsQueue().size(), 4u);
    manager->Save(false);

    // The answers take their time. Meanwhile the network comes and goes, and more is reported.
    Take("phone", R"(,"seconds":2,"isUneven":true)");
    Pass(3.5);
    EXPECT_TRUE(Riredara::SocialPlatforms->IsLoggedIn());
    // The network's return must not send the queue a second time: the first term would then be at
    // 10 of 25, 40 percent, instead of 20.
    CoreEvents::OnConnectivityStatusChanged.Raise(true);
    Pass(5);
    LetService();
    EXPECT_THAT(Reached(),
                UnorderedElementsAre(Pair("lectova-redhanded", 100), Pair("lectova-first-term", 20),
                                     Pair("lectova-first-week", 40), Pair("lectova-good-habits", testing::_)));
    // A name that the game doesn't know can't be sent. It stays in the queue, and doesn't hold up
    // the others.
    const auto queue = BucketSocialPlatforms::OfflineAchievementsQueue();
    ASSERT_EQ(queue.size(), 1u);
    EXPECT_EQ(queue[0].achievementName, "of another game");
}

TEST_F(Achievements, WaitForWhoeverHasWonThem)
{
    Take("phone");
    // The sign-in fails now, but the start before has made ada known as the phone's player, so the
    // achievement is hers.
    Take("phone", R"(,"failing":["Authenticate"])");
    Riredara::SocialPlatforms->UnlockAchievement("achievement_redhanded", {});
    manager->Save(false);
    // Bob comes first: he must not get it, and his visit must not use up what waits for ada.
    for (const char* const who : {"bob", "ada"}) {
        player = who;
        Take("phone");
        EXPECT_EQ(Reached().contains("lectova-redhanded"), player == "ada") << who;
    }
}

TEST_F(Achievements, ThatCantBeReadAreNotTakenForNone)
{
    Take("phone");
    Riredara::SocialPlatforms->UnlockAchievement("achievement_redhanded", Answers());
    Pass(0.1);
    const auto place = folder / "cloud/ada/achievements.json", elsewhere = folder / "elsewhere";
    std::filesystem::rename(place, elsewhere);
    std::filesystem::create_symlink(place, place); // nobody can read that, whatever his rights
    Riredara::SocialPlatforms->UnlockAchievement("achievement_first_week", Answers());
    Pass(0.1);
    EXPECT_EQ(answers, "yes no ");
    std::filesystem::rename(elsewhere, place);
    // If the unreadable file had been taken for an empty one, the second unlock would have put a
    // new one in its place, without this achievement.
    EXPECT_THAT(Reached(), testing::Contains(Pair("lectova-redhanded", 100)));
}

TEST_F(Achievements, GroupsAnswerWhenAllHave)
{
    Take("phone");
    std::vector<AchievementGroupResult> results;
    const GooglePlayAchievements::GroupAnswer take = [&](const auto& result) { results.push_back(result); };
    SocialPlatformManager& social = *Riredara::SocialPlatforms;
    // Neither call gets as far as the service, so both are answered before any time passes.
    social.ReportAchievementGroupProgress("LevelsGroup", 0, take);
    social.ReportAchievementGroupProgress("NoGroup", 1, take);
    ASSERT_EQ(results.size(), 2u);
    EXPECT_EQ(results[0].ErrorMessage, "Progress must be greater than 0");
    EXPECT_EQ(results[1].ErrorMessage, "Achievement group 'NoGroup' not found in database");

    social.ReportAchievementGroupProgress("LevelsGroup", 7, take);
    EXPECT_EQ(results.size(), 2u);
    Pass(0.1);
    ASSERT_EQ(results.size(), 3u);
    EXPECT_TRUE(results[2].Success);
    EXPECT_EQ(results[2].GetSuccessful().size(), 3u);

    // The 7 reported before is more than the 5 levels of the first week, so that one has nothing
    // left to send; the other two fail.
    LetService(R"(,"failing":["ReportProgress"])");
    social.ReportAchievementGroupProgress("LevelsGroup", 8, take);
    Pass(0.1);
    ASSERT_EQ(results.size(), 4u);
    EXPECT_EQ(results[3].ErrorMessage, "2/3 achievements failed"); // the first week is complete, whoever asks
}

TEST_F(Achievements, TheSignInIsTriedAgainOnceTheNetworkIsBack)
{
    int logins = 0;
    // It has a name so that the same callback can be taken off at the end; it refers to a local
    // counter.
    const Callback<> count = [&] { ++logins; };
    SocialPlatformEvents::OnLoginCompleted += count;
    Network::SetSimulated(false);
    Take("phone");
    SocialPlatformManager& social = *Riredara::SocialPlatforms;
    social.Login(Answers());
    social.Login(Answers());
    Pass(0.1);
    EXPECT_EQ(answers, "no no ");
    EXPECT_EQ(social.GetUserID(), "");
    Network::SetSimulated(true);
    CoreEvents::OnConnectivityStatusChanged.Raise(true);
    Pass(0.1);
    EXPECT_EQ(social.GetUserID(), "ada");
    // The retry after the network's return signs in without raising OnLoginCompleted. A Login from
    // then on is answered at once.
    EXPECT_EQ(logins, 0);
    social.Login(Answers());
    EXPECT_EQ(answers, "no no yes ");
    SocialPlatformEvents::OnLoginCompleted -= count;
}

TEST_F(Achievements, AnalyticsHearOfEachPlayerOnce)
{
    Listening listening;
    analytics = &listening;
    // Gives the number of events since the test began, not those of this start alone.
    const auto play = [&](const char* who) {
        player = who;
        Take("phone");
        manager->Save(false);
        return listening.ids.size();
    };
    EXPECT_EQ(play("ada"), 0u); // she hasn't agreed
    BucketCore::SetTermsOfUseAccepted(true);
    CoreEvents::OnTermsOfUseAccepted.Raise();
    manager->Save(false);
    // Ada's event is logged once after she has agreed; starting again adds none. Ben's makes it
    // two.
    EXPECT_EQ(play("ada"), 1u);
    EXPECT_EQ(play("ben"), 2u);
}
