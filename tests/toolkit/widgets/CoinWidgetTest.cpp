/*
 * Loads the Wallet prefab for a player with 50 coins and checks which numbers its label runs
 * through when the balance changes, and which sounds go with them. Watch runs 120 frames and notes
 * each new text, so its list begins with what was shown before the first of them. Bank, sounds and
 * haptics are handed over through Riredara.
 */
#include "boot/AudioAccess.h"
#include "boot/CoreEvents.h"
#include "boot/GameCoreServices.h"
#include "boot/HapticsAccess.h"
#include "boot/Riredara.h"
#include "economy/LocalBank.h"
#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "kit/AllComponents.h"
#include "savedata/SdkBuckets.h"
#include "tests/toolkit/PlayedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The wallet of the screens, and a player who has 50 coins.
class Wallet : public PlayedGame {
protected:
    struct Ear : AudioAccess {
        void PlaySFX(const AudioClipReference& sound, const PlayOptions&) override
        {
            // Sounds are told apart by address, so a copy of the same sound would be heard as
            // "down".
            heard += &sound == &Sounds().CoinWidgetTallyUp ? "up " : "down ";
        }
        void StopSFX(const AudioClipReference& sound, int) override
        {
            heard += &sound == &Sounds().CoinWidgetTallyUp ? "still " : "";
        }
        std::string heard;
    };

    void SetUp() override
    {
        ListAllComponents();
        PlayedGame::SetUp();
        Riredara::GameCore.Initialise(m_gameCore);
        Riredara::Audio.Initialise(ear);
        Riredara::Haptics.Initialise(m_haptics);
        // Paid in before the prefab is loaded, so the wallet opens at 50 and does not count up to
        // it.
        bank.AddMoney(50, "", "", "coin");
        m_amount = Template::Load("Prefabs/Widgets/Wallet")->Instantiate()->GetInChildren<Label>();
    }
    // Lets go of the services while bank, ear and the others still exist, as members are destroyed
    // after this body.
    ~Wallet() override { Riredara::Clear(); }

    // What the player sees at the end of each step of the count, as long as it goes on.
    std::vector<std::string> Watch()
    {
        std::vector<std::string> seen;
        for (int frame = 0; frame < 120; ++frame) {
            if (seen.empty() || seen.back() != Shown())
                seen.push_back(Shown());
            Pass(1 / 60.0);
        }
        return seen;
    }
    const std::string& Shown() const { return m_amount->Text(); }

    LocalBank bank{{{""}, "coin", {}}};
    Ear ear;

private:
    GameCoreServices m_gameCore{.bank = &bank};
    HapticsAccess m_haptics;
    Label* m_amount = nullptr;
};

} // namespace

TEST_F(Wallet, CountsToTheNewBalance)
{
    EXPECT_EQ(Shown(), "50");
    bank.AddMoney(20, "", "", "coin");
    bank.AddMoney(7, "", "", "gem");
    // Each step is a quarter of what is left, rounded down but at least 1: 20 left gives 5, 15
    // gives 3, 9 gives 2 and 7 gives 1. The gems change nothing here.
    EXPECT_THAT(Watch(), ElementsAre("50", "55", "58", "61", "63", "64", "65", "66", "67", "68", "69", "70"));
    EXPECT_EQ(ear.heard, "up still ");

    bank.Purchase(60, "", "coin");
    bank.AddMoney(1, "", "", "coin"); // the count of the first ends where it was going
    EXPECT_THAT(Watch(), ElementsAre("10", "11"));
}

TEST_F(Wallet, ShowsWhatCameFromTheCloudAtOnce)
{
    BucketGameCore::SetSimpleBankMoneyCore("coin", 900);
    CoreEvents::OnBucketDataUpdated.Raise();
    // 900 is there before a frame has run, with no steps between.
    EXPECT_THAT(Watch(), ElementsAre("900"));
    EXPECT_EQ(ear.heard, "");
}
