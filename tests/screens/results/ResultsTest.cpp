/*
 * Checks what the results screen pays, both with its buttons and with the dial whose needle
 * chooses the factor. A fake for the ads holds the callback of a film until the test ends it, and
 * lets the ads between classes finish at once while noting their place. Show and ShowNeedleOn
 * force one of the two forms, while ShowResults leaves the choice to the game. Money is compared
 * before and after, mostly in wages of class 1.
 */
#include "boot/AdsAccess.h"
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "game/day/GameLevelManager.h"
#include "game/day/WageManager.h"
#include "game/vocabulary/ClassScreens.h"
#include "screens/results/EarningsQTE.h"
#include "screens/results/PopUpQTELastChance.h"
#include "screens/results/VideoEarningsButtons.h"
#include "social/SocialPlatformEvents.h"
#include "tests/minigames/DueClass.h"
#include "toolkit/MoneyHelper.h"
#include "toolkit/popups/PopUpBase.h"

namespace {

struct WaitingAds : AdsAccess {
    void ShowRewardAd(const std::string&, Callback<VideoResult> finished) override { tell = finished; }
    void ShowInterstitialAd(const std::string& location, Callback<> finished, bool) override
    {
        lastPlace = location;
        // Finishes within the call, so the way to the next class never waits for this ad.
        finished();
    }
    Callback<VideoResult> tell;
    std::string lastPlace; // between two classes
};

// The results of a class in which the player has made no mistake.
class Results : public DueClass {
protected:
    Results()
        : DueClass(1)
    {
        // The constructor of the base has run by now, so this replaces whatever ads it may have
        // set up.
        Riredara::Ads.Clear();
        Riredara::Ads.Initialise(m_ads);
    }
    ~Results() { Riredara::Ads.Clear(); } // the game ends after them

    void Show(int ignoredOffers)
    {
        BucketGameplay::SetToggleQte(1); // buttons, no needle
        BucketGameplaySubmodule::SetDoubleButtonIgnoreCount("wage", ignoredOffers);
        ShowResults();
    }
    void ShowResults()
    {
        GameLevelManager::Instance()->TryShowLevelCompleteScreen(
            {.papersCorrectlyMarked = 3, .totalStudents = 3, .screenType = ScreenType::MARKING});
        Pass(4);
    }
    void Do(char step)
    {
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
    // The dial, with its needle on the field of this number.
    EarningsQTE& ShowNeedleOn(int field)
    {
        BucketGameCore::SetProgressManagerStageIndex(1);
        // With 3 the dial is shown, where Show's 1 brings the buttons.
        BucketGameplay::SetToggleQte(3);
        ShowResults();
        Pass(1);
        auto* const needle = World::Get().FindFirst<EarningsQTE>();
        const SceneObject* const factor = needle->Owner()->Find("Dial/Zone" + std::to_string(field));
        // The field under the needle is drawn larger than 1, so its scale tells where the needle
        // is. The loop ends when the needle comes by.
        while (factor->Scale().x <= 1)
            Pass(0.02);
        return *needle;
    }
    void EndFilm(VideoResult result) { m_ads.tell(result); }
    // Empties the note as it reads it, so that a place from one case can't be taken for that of
    // the next.
    std::string TakeAdPlace() { return std::exchange(m_ads.lastPlace, ""); }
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
    // In "dS W c" the film is first skipped and then reported as watched. The late report pays
    // nothing, and the collect brings the plain wage.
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

TEST_F(Results, BringTheNeedleEveryThirdTime)
{
    // Without the free first turn, a press on the dial asks for a film, which EndFilm can then
    // answer.
    BucketGameplay::SetFreeFirstTime(false);
    std::string seen;
    // Six rounds are two full cycles, which shows that the count starts over after a needle.
    for (int i = 0; i < 6; ++i) {
        BucketGameCore::SetProgressManagerStageIndex(1);
        ShowResults();
        Pass(1);
        if (auto* const needle = World::Get().FindFirst<EarningsQTE>()) {
            seen += "needle ";
            needle->OnRVPressed();
            EndFilm(VideoResult::Finished);
        } else {
            seen += "buttons ";
            Do('c');
        }
        Pass(4);
    }
    EXPECT_EQ(seen, "buttons buttons needle buttons buttons needle ");
}

TEST_F(Results, PayWhatStoodOnTheButtonWhenTheNeedleWasStopped)
{
    BucketGameplay::SetFreeFirstTime(false);
    for (int field = 1; field <= 5; ++field) {
        SCOPED_TRACE(field);
        EarningsQTE& needle = ShowNeedleOn(field);
        // Read while the needle is on the field, and so the sum that a press at this moment has to
        // pay.
        const std::string promise = needle.Owner()->Find("Claim/Label")->Get<Label>()->Text();
        const std::int64_t before = Money();
        // The skipped film must pay nothing, the next one the promise, and the third must add
        // nothing to it.
        for (const VideoResult result : {VideoResult::Skipped, VideoResult::Finished, VideoResult::Finished}) {
            while (needle.Owner()->Find("Claim/Label")->Get<Label>()->Text() != promise)
                Pass(0.02); // it has gone on since the film was left
            // The second press and the collect come while the film is running, and neither may pay
            // or start anything more.
            needle.OnRVPressed();
            needle.OnRVPressed();
            needle.OnCollectPressed();
            Pass(0.5);
            EndFilm(result);
        }
        // Compares the gain in the label's own format, so rounding in the text can't make them
        // differ.
        EXPECT_EQ(MoneyHelper::Format(static_cast<double>(Money() - before)), promise);
        Pass(4);
        EXPECT_EQ(GameLevelManager::Instance()->CurrentClass(), 2);
    }
}

TEST_F(Results, AskForNoFilmAtTheFirstNeedle)
{
    EarningsQTE& needle = ShowNeedleOn(1);
    const std::int64_t before = Money();
    needle.OnRVPressed();
    // Field 1 pays double, and it does so at once: no film has been ended here.
    EXPECT_EQ(Money() - before, 2 * WageManager::Instance()->GetWage(1));
    // The press has used up the free turn.
    EXPECT_FALSE(BucketGameplay::GetFreeFirstTime(true));
}

TEST_F(Results, AskTwiceWhoeverTurnsTheBestFieldDown)
{
    BucketGameplay::SetFreeFirstTime(false);
    const std::int64_t wage = WageManager::Instance()->GetWage(1);
    // Collecting on field 2 pays one wage. On field 3, the best, the player is asked once more:
    // declining still pays one wage, while claiming pays five after a film and spares him the ad
    // between classes.
    const struct {
        int field;
        const char* answer; // to the last chance; none if it isn't offered
        std::int64_t wages;
        const char* adPlace; // what follows for who has watched none
    } cases[] = {{2, nullptr, 1, "MarkClaim_Button"},
                 {3, "Card/Decline", 1, "MarkClaim_Button_Last_Chance"},
                 {3, "Card/Claim", 5, ""}};
    for (const auto& each : cases) {
        EarningsQTE& needle = ShowNeedleOn(each.field);
        const std::int64_t before = Money();
        needle.OnCollectPressed();
        Pass(1);
        const auto* const lastChance = World::Get().FindFirst<PopUpQTELastChance>();
        // Stops the test on a mismatch, because the pointer is used below whenever an answer is
        // given.
        ASSERT_EQ(lastChance != nullptr, each.answer != nullptr);
        if (each.answer) {
            EXPECT_GT(needle.Owner()->Find("Dial/Zone" + std::to_string(each.field))->Scale().x, 1) << "it rests there";
            lastChance->Owner()->Find(each.answer)->Get<Button>()->OnClicked.Raise();
            Pass(0.5);
        }
        // More than one wage is paid for a film, so the money is due only after its end.
        if (each.wages > 1)
            EndFilm(VideoResult::Finished);
        EXPECT_EQ(Money() - before, each.wages * wage);
        Pass(4);
        EXPECT_EQ(TakeAdPlace(), each.adPlace);
    }
}

// People stop a moving thing within 70 ms of when they mean to, most of the time.
TEST_F(Results, HaveANeedleThatCanBeStoppedOnTheBestFieldEverySecondTime)
{
    EarningsQTE& needle = ShowNeedleOn(3);
    const SceneObject* const best = needle.Owner()->Find("Dial/Zone3");
    std::vector<bool> isOnBest; // frame by frame
    // 600 frames of 1/60 second are 10 seconds of the needle's way.
    for (int frame = 0; frame < 600; ++frame, Pass(1 / 60.0))
        isOnBest.push_back(best->Scale().x > 1);
    // The share for someone who presses without looking: the needle is on the best field about one
    // frame in five.
    const auto blind = static_cast<double>(std::ranges::count(isOnBest, true)) / 600;
    EXPECT_NEAR(blind, 0.2, 0.03);

    double aimed = 0, weight = 0;
    // Finds the first change from false to true and steps onto the true. The needle already starts
    // on the best field, so this skips that first stay, of which a part is over.
    const auto first = std::ranges::adjacent_find(isOnBest, std::less()) - isOnBest.begin() + 1;
    // Counts the frames of this stay. If it covers frames 11 to 13, first is 11, length is 3 and
    // the middle is 11 + 3 / 2 = 12.
    const auto length = std::find(isOnBest.begin() + first, isOnBest.end(), false) - isOnBest.begin() - first;
    // 20 frames are a third of a second, almost five times the spread of 70 ms, so what lies
    // beyond hardly counts.
    for (int off = -20; off <= 20; ++off) {
        // A bell curve around the moment aimed at: 4 frames off are 0.067 seconds, with a weight
        // of about 0.64 against 1 in the middle.
        const double seconds = off / 60.0, chance = std::exp(-seconds * seconds / (2 * 0.07 * 0.07));
        // Aims 60 frames, or one second, after the middle of the stay. This also keeps the index
        // above zero when off is -20.
        aimed += isOnBest[static_cast<std::size_t>(first + length / 2 + off + 60)] ? chance : 0;
        weight += chance;
    }
    // The weights don't add up to 1, hence the division. Anything from 0.38 to 0.62 passes.
    EXPECT_NEAR(aimed / weight, 0.5, 0.12);
}

TEST_F(Results, AreForgottenWhenTheSavedGameOfAnotherDeviceArrives)
{
    Show(0);
    Do('d');
    // Taken while the film is still open, so a reward paid after the restore would show.
    const std::int64_t before = Money();
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    Pass(1);
    Do('W');
    Show(0); // for a class that had just ended
    EXPECT_EQ(Money(), before);
    EXPECT_TRUE(World::Get().FindFirst<HomeScreenBase>());
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Results, LetNoCurtainFallOnceThePlayerIsAtHome)
{
    Show(0);
    // The collect sets off the way to the next class, and the restore arrives before any time has
    // passed.
    Do('c');
    SocialPlatformEvents::OnCloudDataRestored.Raise();
    for (int wait = 0; wait < 30; ++wait) {
        Pass(0.1);
        EXPECT_FALSE(PopUpBase::IsTherePopupActive());
    }
}
