/*
 * Earns money at home and follows the unlock button and the spin wheel through the purchase of new
 * kinds of class. FirstEvening puts the saved game on its second day as it loads, Earn pays and
 * refreshes the button, and the tests then let time pass and look at the wheel, the shade and the
 * button.
 */
#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "game/vocabulary/EnumNames.h"
#include "screens/home/HomeScreen.h"
#include "tests/minigames/DueClass.h"

namespace {

// This has to come before DueClass among the bases: its hook is then in place when that
// constructor runs, and is taken off only after DueClass is gone.
struct FirstEvening {
    FirstEvening() { SaveDataManager::OnLoaded += {this, &FirstEvening::Give}; }
    ~FirstEvening() { SaveDataManager::OnLoaded -= {this, &FirstEvening::Give}; }
    void Give(SaveDataManager&)
    {
        BucketGameCore::SetProgressManagerLevelIndex(1);
        BucketGameplay::SetAssignedFirstCatagory("GENERALKNOWLEDGE");
    }
};

// At home, where two kinds of class can be won: the first costs 100, the second, which is third in the order, 300.
class AtTheWheel : public FirstEvening, public DueClass {
protected:
    // Each place in the order adds 100 to the base of 100, so the third costs 100 + 2 * 100 = 300.
    AtTheWheel()
        : DueClass(0, R"({ "TilbaGameSettings": {
            "MiniGameOrder": { "unlockOrder": ["ASK_THE_CLASS", "MARKING_ARTSANDCRAFT", "MARKING_DRAWING"] },
            "EconomySettings": { "upgradeBaseCost": 100, "upgrageLevelMultiplier": 100 } } })")
    {
        Pass(1);
    }

    static HomeScreen& Home() { return *World::Get().FindFirst<HomeScreen>(); }
    static NewMiniGameUnlockButton& UnlockButton() { return *World::Get().FindFirst<NewMiniGameUnlockButton>(); }
    static std::int64_t Money() { return Bank().FetchCurrentMoney(Bank().GetGameRewardCurrencyID()); }
    void Earn(std::int64_t money)
    {
        Bank().AddMoney(money, "", "", Bank().GetGameRewardCurrencyID());
        Home().ReConfigNewMiniGameUnlockButton();
    }
    static bool IsOffered() { return UnlockButton().Get<Button>()->IsInteractable(); }
    static std::string FieldBelowPointer()
    {
        const SpinWheelSegment* top = nullptr;
        World::Get().FindFirst<SpinWheel>()->Owner()->ForEachInChildren<SpinWheelSegment>(
            false, [&](const SpinWheelSegment& field) {
                // A field counts as being on top when it is turned by less than 0.1 radians, about
                // 6 degrees; if none is, the name stays empty.
                if (glm::abs(glm::angle(field.Owner()->WorldRotation())) < 0.1f)
                    top = &field;
            });
        return top ? NameOf(top->Type()) : "";
    }

private:
    static BaseBank& Bank() { return *Riredara::GameCore->bank; }
};

} // namespace

TEST_F(AtTheWheel, TakesTheMoneyOnceAndStopsOnWhatWasWon)
{
    Earn(100);
    EXPECT_FALSE(IsOffered()); // all that one has is not enough
    Earn(1);
    ASSERT_TRUE(IsOffered());
    EXPECT_TRUE(Home().IsBeingForcedToUnlockMiniGame());
    // The first tap pays and unlocks at once, before the wheel has stopped, leaving 101 - 100 = 1.
    // The other taps come while it turns and must cost nothing.
    for (int tap = 0; tap < 3; ++tap) {
        UnlockButton().OnButtonPressed();
        EXPECT_EQ(Money(), 1);
        EXPECT_TRUE(BucketGameplay::GetMiniGameUnlocked("ASK_THE_CLASS", false));
        EXPECT_TRUE(Home().IsSpinWheelActive());
        Pass(0.3);
    }
    Pass(5.2);
    EXPECT_EQ(FieldBelowPointer(), "ASK_THE_CLASS");
    Pass(5);
    EXPECT_FALSE(Home().IsSpinWheelActive());
    EXPECT_FALSE(IsOffered());

    // With the 1 left over this makes 300, which is the price but not more than it.
    Earn(299);
    EXPECT_FALSE(IsOffered());
    Earn(1);
    EXPECT_FALSE(Home().IsBeingForcedToUnlockMiniGame()); // once a day
    UnlockButton().OnButtonPressed();
    Pass(12);
    EXPECT_TRUE(BucketGameplay::GetMiniGameUnlocked("MARKING_DRAWING", false));
    Earn(9999);
    EXPECT_FALSE(IsOffered()); // arts and crafts come without it
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(AtTheWheel, TakesNoTapFromTheOthersBeforeItsShadeIsSeen)
{
    Earn(101);
    const SceneObject* const shade = Home().Owner()->Find("Spotlight/Shade");
    Pass(1.5);
    EXPECT_FALSE(shade->IsActive());
    Pass(0.3);
    EXPECT_TRUE(shade->IsActive());
}

TEST_F(AtTheWheel, LetsTheLightComeBackSlowly)
{
    Earn(101);
    Pass(2);
    const SceneObject* const shade = Home().Owner()->Find("Spotlight/Shade");
    UnlockButton().OnForceUpgradePressed();
    Pass(0.1);
    EXPECT_TRUE(shade->IsActive());
    Pass(0.1);
    EXPECT_FALSE(shade->IsActive());
}

TEST_F(AtTheWheel, LeavesWithTheRestOfTheScreen)
{
    Earn(101);
    const SceneObject& button = *UnlockButton().Owner();
    // Being led to the button moves it directly under the home object, so it has to shrink along
    // with the screen from there too.
    EXPECT_EQ(button.Parent(), Home().Owner()); // in front of the others
    Pass(2);
    Home().StartGame();
    Pass(0.14);
    EXPECT_LT(button.Scale().x, 0.5f);
}
