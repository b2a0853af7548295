/*
 * Runs the flow that fills a bar towards the next outfit at the end of a day and hands the outfit
 * over when the bar is full. The fixtures differ in the settings text they give to the base class:
 * how much a day brings, whether a film is asked for, and what else the shop sells. See plays one
 * such evening to its end and returns the single result. The tests then look at the progress kept
 * for an outfit, at what the player owns and at which outfit comes next.
 */
#include "engine/ui/Button.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "screens/results/PopUpProgressReward.h"
#include "tests/minigames/DueClass.h"

#include <limits>

namespace {

using Result = ProgressRewardManager::Result;

// Evenings on which two outfits can be earned: 40% of one on the first, 60% on each that follows.
class Evenings : public DueClass {
protected:
    // Both arguments are pasted into the JSON below: points must be members that can follow a
    // comma, and alsoInShop must begin with its own comma. The -1 for day 1 stands for no
    // override, so that day brings the default 60.
    explicit Evenings(const std::string& points = R"("progressTowardsRewardOverride": [40, -1],
                                                     "progressTowardsRewardDefault": 60)",
                      const std::string& alsoInShop = {})
        : DueClass(1,
                   R"({
            "TilbaGameSettings": {
              "cosmeticSettings": { "femaleCosmeticUnlockOrder": ["default", "cook-teacher", "wizard-teacher"],
                                    "maleCosmeticUnlockOrder": [] },
              "progressRewardSettings": { "useRewardAd": false, )"
                       + points + R"( } },
            "ShopSettings": { "shopTeacherItemOrder": { "maleTeacherItemOrder": [], "femaleTeacherItemOrder": [
              { "clientId": "default", "isDefault": true }, { "clientId": "cook-teacher", "isRewardVideo": true },
              { "clientId": "wizard-teacher", "isRewardVideo": true })"
                       + alsoInShop + "] } } }")
    {
    }

    // What comes of an evening. The player says no at the end if he is asked to.
    Result See(int day, bool isWanted = true, std::string_view look = {})
    {
        std::vector<Result> results;
        // The flow reports through the callback while time passes, so the loop below gives it up
        // to 100 steps of 0.1 seconds, or 10 seconds.
        Rewards().TryDoUnlockFlow(
            day, [&](Result result) { results.push_back(result); }, look);
        for (int i = 0; i < 100 && results.empty(); ++i) {
            Pass(0.1);
            if (auto* const popUp = World::Get().FindFirst<PopUpProgressReward>()) {
                // Tries the chests at each step, because the test doesn't know when they have
                // appeared.
                popUp->Owner()->ForEachInChildren<ChestRewardItem>(false,
                                                                   [](auto& chest) { chest.OnChestButtonPressed(); });
                const SceneObject* const no = popUp->Owner()->Find("Card/NoThanks");
                // The refusal comes up later than the rest of the card and is pressed once it is
                // active.
                if (!isWanted && no->IsActive())
                    no->Get<Button>()->OnClicked.Raise();
            }
        }
        // Waits on after the result, so that a second one would be caught and the pop-up has time
        // to close.
        Pass(2);
        EXPECT_EQ(results.size(), 1u);
        EXPECT_FALSE(PopUpProgressReward::IsShowing());
        // The check above doesn't stop the test, so an evening without a result must not reach
        // front().
        return results.empty() ? Result::PopupNotShown : results.front();
    }
    static bool Has(const char* outfit) { return LectovaCosmeticManager::Instance()->HasUnlockedCosmetic(outfit); }
    static ProgressRewardManager& Rewards() { return *ProgressRewardManager::Instance(); }
};

// The base already writes "useRewardAd": false into the same object, and this fixture counts on
// the later true to win. With 100 per evening, a single one fills the bar.
struct EveningsWithFilms : Evenings {
    EveningsWithFilms()
        : Evenings(R"("useRewardAd": true, "timeBeforeNoThanksShown": 100, "progressTowardsRewardDefault": 100,
                      "progressTowardsRewardOverride": [])")
    {
    }
};

// What the shop has for a film is no present as long as the publisher doesn't say so.
struct EveningsWithRicherShop : Evenings {
    // The shop sells king-teacher for a film, but the unlock order doesn't list it.
    EveningsWithRicherShop()
        : Evenings(R"("progressTowardsRewardDefault": 60)",
                   R"(, { "clientId": "king-teacher", "isRewardVideo": true })")
    {
    }
};

struct EveningsForNothing : Evenings {
    // The first evening brings 50 and the later ones 0, so the bar stops halfway.
    EveningsForNothing()
        : Evenings(R"("progressTowardsRewardDefault": 0, "progressTowardsRewardOverride": [50])")
    {
    }
};

} // namespace

TEST_F(Evenings, FillTheBarUntilThePresentIsThePlayers)
{
    // Counts evenings, not days from 0: 40 + 60 = 100 takes two for the first outfit, and 60 + 60
    // two more for the second, which makes 4.
    EXPECT_EQ(Rewards().GetUnlockByIndex(0), 2);
    EXPECT_EQ(Rewards().GetUnlockByIndex(1), 4);
    EXPECT_EQ(See(0), Result::RewardInProgress);
    EXPECT_EQ(Rewards().GetRewardProgressFromClientID("cook-teacher"), 40);
    EXPECT_EQ(See(1), Result::AdRewardShown);
    EXPECT_TRUE(Has("cook-teacher"));
    EXPECT_EQ(LectovaCosmeticManager::Instance()->GetEquippedCosmetic()->clientID, "cook-teacher");
    EXPECT_EQ(See(2, true, PopUpChestReward::TemplatePath), Result::RewardInProgress);
    // The second outfit goes from 60 to 120, which is enough although it isn't exactly 100.
    EXPECT_EQ(See(3, true, PopUpChestReward::TemplatePath), Result::AdRewardShown);
    EXPECT_TRUE(Has("wizard-teacher"));
    EXPECT_EQ(See(4), Result::PopupNotShown); // there is nothing left to earn
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Evenings, GoOnForWhoeverTookAllPresentsInTheShop)
{
    for (const char* const outfit : {"cook-teacher", "wizard-teacher"})
        LectovaCosmeticManager::Instance()->UnlockCosmeticWithClientID(CosmeticCategory::TEACHER, outfit, true);
    // With both outfits of the unlock order owned, the evening has nothing to fill a bar for.
    EXPECT_EQ(See(0), Result::PopupNotShown);
}

TEST_F(Evenings, PassOverWhatWasFullWhenThePlayerLeft)
{
    // This is the state left behind by a player who quit with a full bar before taking the outfit.
    Rewards().SetNewProgressForClientID("cook-teacher", 100);
    EXPECT_EQ(See(0), Result::RewardInProgress);
    // The full bar is emptied, and the 40 of this evening go to the next outfit.
    EXPECT_EQ(Rewards().GetRewardProgressFromClientID("cook-teacher"), 0);
    EXPECT_EQ(Rewards().GetRewardProgressFromClientID("wizard-teacher"), 40);
}

TEST_F(Evenings, CountADayWhosePlayerWasGoneBeforeTheBar)
{
    // Day 1 by itself brings 60. The present comes because the 40 of the day before are counted as
    // well.
    EXPECT_EQ(See(1), Result::AdRewardShown);
    EXPECT_TRUE(Has("cook-teacher"));
}

TEST_F(EveningsWithRicherShop, GoOnWhenTheLastPresentIsPassedOver)
{
    LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    cosmetics.UnlockCosmeticWithClientID(CosmeticCategory::TEACHER, "wizard-teacher", true);
    cosmetics.UnlockCosmeticWithClientID(CosmeticCategory::STUDENT, "bee-student", true);
    Rewards().SetNewProgressForClientID("cook-teacher", 100);
    // One outfit is owned and the other passed over, and king-teacher must not step in for them.
    EXPECT_EQ(See(0), Result::PopupNotShown);
}

TEST_F(Evenings, TakeOverWhatAnOlderVersionKept)
{
    // Written under its raw key, since this value belongs to no particular outfit.
    BucketProgressReward::GetBucket().SetFloat("current_progress", 50);
    EXPECT_EQ(See(1), Result::AdRewardShown);
    // Neither the old value nor what goes beyond 100 is carried over to the next outfit.
    EXPECT_EQ(Rewards().GetRewardProgressFromClientID("wizard-teacher"), 0);
}

TEST_F(EveningsWithFilms, OfferWhatWasTurnedDownAgainOnceTheRoundIsOver)
{
    const auto next = [] { return Rewards().ProgressRewardable()->GetNextProgressRewardUnlock()->clientID; };
    EXPECT_EQ(next(), "cook-teacher");
    EXPECT_EQ(See(0, false), Result::RewardRejected);
    // A refusal empties the bar of that outfit and moves on to the next one, without unlocking
    // anything.
    EXPECT_EQ(next(), "wizard-teacher");
    EXPECT_EQ(Rewards().GetRewardProgressFromClientID("cook-teacher"), 0);
    EXPECT_EQ(See(1, false, PopUpChestReward::TemplatePath), Result::RewardRejected);
    // Both outfits have been refused by now. After the end of the day the choice begins again with
    // the first.
    GameplayEvents::OnDayOver.Raise();
    EXPECT_EQ(next(), "cook-teacher");
    EXPECT_FALSE(Has("cook-teacher") || Has("wizard-teacher"));
}

TEST_F(EveningsWithFilms, OfferAgainWhatThePlayerCouldNotAnswer)
{
    // Starts an evening that the restart cuts off before any answer, so it must not count as a
    // refusal.
    Rewards().TryDoUnlockFlow(0, {});
    Pass(5);
    GameplayEvents::RestartedGame.Raise();
    Pass(1);
    EXPECT_EQ(See(1, false), Result::RewardRejected);
    // One refusal leads from cook-teacher to wizard-teacher, which shows that the evening cut off
    // had not moved the choice.
    EXPECT_EQ(Rewards().ProgressRewardable()->GetNextProgressRewardUnlock()->clientID, "wizard-teacher");
}

TEST_F(EveningsForNothing, EndAtOnce)
{
    EXPECT_EQ(See(0), Result::RewardInProgress);
    EXPECT_EQ(See(1), Result::PopupNotShown);
    // The bar can never fill, and the largest int says so instead of a number of evenings.
    EXPECT_EQ(Rewards().GetUnlockByIndex(0), std::numeric_limits<int>::max());
}
