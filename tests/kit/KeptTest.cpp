#include "engine/scene/Time.h"
#include "kit/progress/OfflineEarningsPopUp.h"
#include "kit/progress/UpgradeManager.h"
#include "tests/app/Play.h"
#include "tests/WholeGame.h"

#include <gtest/gtest.h>

#include <csignal>

namespace {

// What a player has, though his phone went off in the middle.
class KeptByTheKit : public testing::Test {
protected:
    void Begin(const std::string& piece, const std::string& script)
    {
        const Outcome played = Play(R"(give BUCKET_CORE TERMS_OF_USE_ACCEPTED 1
give BUCKET_GAMEPLAY selected_teacher_character_gender male
give BUCKET_MUTATION_HISTORY transhist_transaction_1 {"mutationIndex":1,"amount":60,"type":"transaction","objectKey":"coin"}
wait GameScreen(Clone)
pass 1
open Prefabs/Kit/)" + piece + "\npass 0.5\n"
                                        + script + "kill\n",
                                    m_player / "");
        EXPECT_EQ(played.exitCode, 128 + SIGKILL) << played.log;
    }
    void ComeBack(const std::string& piece, const std::string& script)
    {
        const Outcome played =
            Play("wait GameScreen(Clone)\npass 1\nopen Prefabs/Kit/" + piece + "\npass 1\n" + script, m_player / "");
        EXPECT_EQ(played.exitCode, 0) << played.log;
    }

private:
    const TempFolder m_player;
};

} // namespace

// One is bought for coins, and the next, which he can't afford, for a film.
TEST_F(KeptByTheKit, UpgradesPaidForInCoinsAndFilms)
{
    Begin("Upgrades", "tap Pencils/Buy\ntext \"Level 2\"\npass 1\ntap Pencils/Buy\ntext \"Level 3\"\n");
    ComeBack("Upgrades", "text \"Level 3\"\ntext $10\n");
}

// Who turns to something else while his wage is offered still gets it; but only for the time in which he was away.
TEST_F(KeptByTheKit, AWageForEachHourAway)
{
    Begin("Upgrades", R"(focus off
pass 5
focus on
pass 600
open Prefabs/Kit/Upgrades
pass 1
gone OfflineEarningsPopUp(Clone) 0
focus off
pass 36000
focus on
wait OfflineEarningsPopUp(Clone)
pass 1
focus off
pass 1
)");
    ComeBack("Upgrades",
             "wait OfflineEarningsPopUp(Clone)\npass 1\ntap Collect\ngone OfflineEarningsPopUp(Clone)\ntext $300\n");
}

// A phone ends games that nobody looks at.
TEST_F(KeptByTheKit, AWageForTimeAfterWhichTheGameBeginsAnew)
{
    Begin("Upgrades", "focus off\npass 1\n");
    ComeBack("Timer", "focus off\npass 36000\nfocus on\nopen Prefabs/Kit/Upgrades\nwait OfflineEarningsPopUp(Clone)\n");
}

// The game may switch it on when its upgrades are there already, and open them again at any time.
TEST(TimeAway, IsPaidOnce)
{
    const TempFolder player;
    WholeGame game(player, {});
    UpgradeManager& upgrades = *UpgradeManager::Instance();
    upgrades.Configure();
    upgrades.RegisterOfflineEarnings("HolidayWage", {}, 0);
    game.Pass(1);
    Focus::Set(false);
    Time::PassAway(600);
    Focus::Set(true);
    auto* const popUp = World::Get().FindFirst<OfflineEarningsPopUp>();
    ASSERT_TRUE(popUp);
    popUp->OnContinueButtonPressed();
    game.Pass(90);
    upgrades.Configure();
    EXPECT_FALSE(OfflineEarningsPopUp::IsShowing());
}

TEST_F(KeptByTheKit, ARecordAndAFilmTowardsAHat)
{
    Begin("SteeredOnPath", "drag 270 300 290 420 420 220 360 440 300 440 7\ntap Finish\ntext \"New record!\"\n");
    ComeBack("SteeredOnPath", "text 10\n");
    Begin("Shop", "tap Video\ntext 1/2\n");
    ComeBack("Shop", "text 1/2\n");
}
