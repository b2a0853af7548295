/*
 * Plays the results screen by single letters and compares the money gained with the wage of the
 * class. The ads are replaced by a fake that keeps the callback of the last film, so a film ends
 * when a letter says so, even twice or after the player has left. Show opens the screen for a
 * faultless class and waits until it stands. The last two tests let a restored save interrupt the
 * screen.
 */
#include "boot/AdsAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "game/day/GameLevelManager.h"
#include "game/day/WageManager.h"
#include "game/vocabulary/ClassScreens.h"
#include "screens/VideoEarningsButtons.h"
#include "settings/BaseBank.h"
#include "social/SocialPlatformEvents.h"
#include "tests/minigames/DueClass.h"
#include "toolkit/PopUpBase.h"

namespace {

struct WaitingAds : AdsAccess {
    // The callback stays after it was called, which lets "dWW" end one film twice.
    void ShowRewardAd(const std::string&, Callback<VideoResult> finished) override { tell = finished; }
    Callback<VideoResult> tell;
};

// The results of a class in which the player has made no mistake.
class Results : public DueClass {
protected:
    Results()
        : DueClass(1)
    {
        Riredara::Ads.Clear();
        Riredara::Ads.Initialise(m_ads);
    }
    // The fake is a member of this class and is destroyed before the base, so the reference to it
    // has to be gone by then.
    ~Results() { Riredara::Ads.Clear(); } // the game ends after them

    void Show(int ignoredOffers)
    {
        BucketGameplaySubmodule::SetDoubleButtonIgnoreCount("wage", ignoredOffers);
        GameLevelManager::Instance()->TryShowLevelCompleteScreen({.papersCorrectlyMarked = 3, .totalStudents = 3});
        Pass(4);
    }
    void Do(char step)
    {
        // Looked up anew at each step, since the film letters and the pauses also work when the
        // buttons are gone.
        auto* const buttons = World::Get().FindFirst<VideoEarningsButtons>();
        switch (step) {
        case 'c': buttons->OnCollectPressed(); break;
        case 'd': buttons->OnDoublePressed(); break;
        case 't': buttons->OnTriplePressed(); break;
        case 'W': m_ads.tell(VideoResult::Finished); break;
        case 'S': m_ads.tell(VideoResult::Skipped); break;
        default: Pass(0.5);
        }
    }
    static std::int64_t Money()
    {
        const BaseBank& bank = *Riredara::GameCore->bank;
        return bank.FetchCurrentMoney(bank.GetGameRewardCurrencyID());
    }

private:
    WaitingAds m_ads;
};

} // namespace

// c, d and t press collect, double and triple; the ad is then Watched or Skipped.
TEST_F(Results, PayEachPromiseOnce)
{
    // In "dS dW c" the skipped film pays nothing, the second one pays two wages, and the late
    // collect adds none. The triple is tried with 3 ignored offers.
    const struct {
        const char* steps;
        int ignoredOffers;
        int wages;
    } cases[] = {
        {"cc", 0, 1},     {"ddW", 0, 2},     {"dWW", 0, 2},   {"dW cd", 0, 2}, {"dS c", 0, 1},
        {"dS W c", 0, 1}, {"dS dW c", 0, 2}, {"d c W", 0, 2}, {"tW t", 3, 3},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.steps);
        // Sets the stage back to class 1, so that each case earns the same wage and ends with
        // class 2 due.
        BucketGameCore::SetProgressManagerStageIndex(1);
        const std::int64_t before = Money();
        Show(each.ignoredOffers);
        for (const char* step = each.steps; *step; ++step)
            Do(*step);
        Pass(4);
        EXPECT_EQ(Money() - before, each.wages * WageManager::Instance()->GetWage(1));
        EXPECT_EQ(GameLevelManager::Instance()->CurrentClass(), 2);
    }
}

TEST_F(Results, AreForgottenWhenTheSavedGameOfAnotherDeviceArrives)
{
    Show(0);
    Do('d');
    const std::int64_t before = Money();
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    Pass(1);
    // The film began before the restore. Its reward belongs to a game that has been replaced, so
    // it must not be paid.
    Do('W');
    Show(0); // for a class that had just ended
    EXPECT_EQ(Money(), before);
    EXPECT_TRUE(World::Get().FindFirst<HomeScreenBase>());
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Results, LetNoCurtainFallOnceThePlayerIsAtHome)
{
    Show(0);
    Do('c');
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    // Looks 30 times at steps of 0.1 seconds, so a curtain that was already due has 3 seconds to
    // show itself.
    for (int wait = 0; wait < 30; ++wait) {
        Pass(0.1);
        EXPECT_FALSE(PopUpBase::IsTherePopupActive());
    }
}
