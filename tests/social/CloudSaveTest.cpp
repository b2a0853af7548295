/*
 * Plays the same game on several phones that share one games service, and checks whose state
 * survives. A test usually takes a phone, changes the level, the stage or the money, leaves it so
 * that the state goes to the cloud, and takes another phone that should find it there. Each phone
 * has a folder of its own, and the cloud is a folder next to them, which the tests also read and
 * change directly. Without a network, what was done waits on the phone until a later start or
 * leave. The last tests check the answers of the cloud save itself, the form of a save and the
 * rules that settle conflicts.
 */
#include "engine/fields/Records.h"
#include "game/records/GameBuckets.h"
#include "kit/AllComponents.h"
#include "social/SocialPlatformEvents.h"
#include "social/SocialPlatformsUtils.h"
#include "tests/social/Phone.h"
#include "toolkit/popups/CoreUI.h"
#include "toolkit/popups/PopupForceUpgrade.h"

#include <boost/algorithm/string/replace.hpp>
#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Reads and writes ada's save past the game's own code, and counts how often the game took over a
// state from the cloud. During each such event it also compares the settings on disk with those in
// memory.
class CloudSave : public Phone {
protected:
    CloudSave() { SocialPlatformEvents::OnCloudDataRestored += {this, &CloudSave::CountRestore}; }
    // Has to name the same object and method as the constructor did, or the event would go on
    // calling a fixture that is gone.
    ~CloudSave() override { SocialPlatformEvents::OnCloudDataRestored -= {this, &CloudSave::CountRestore}; }
    void CountRestore()
    {
        ++restores;
        // Opened anew from the file, because the store in memory would show the restored values
        // even if nobody had written them to disk yet.
        const StoredSettings onDisk(Files::DataFolder() / "settings.json"); // as if the game was killed now
        for (const char* const key : {"BUCKET_GAME_CORE", "SOCIAL_PLATFORMS"})
            EXPECT_EQ(onDisk.GetString(key), store->GetString(key));
    }

    // What the games service holds, and which level the player has reached there.
    std::optional<GameSaveData> Saved()
    {
        // This is ada's save, whoever is playing. Tests with bob use that to see that his game
        // leaves hers alone.
        return SocialPlatformsUtils::ParseFromBytes(Files::Read(folder / "cloud/ada/SocialSaveData").value_or(""));
    }
    int SavedLevel()
    {
        BucketGameCore bucket;
        bucket.FromJson(Saved().value_or(GameSaveData()).StringValues["BUCKET_GAME_CORE"]);
        // The -1 tells a save without a level from one at level 0.
        return bucket.GetInt("progress_manager_level_index", -1);
    }
    // While this phone's game goes on.
    void SaveOnAnotherPhone(int level, const std::string& version)
    {
        // Other buckets stay as they were, but the core bucket is replaced by one that holds the
        // level alone, without money or states.
        GameSaveData data = Saved().value_or(GameSaveData());
        data.SaveVersion = version;
        data.StringValues["BUCKET_GAME_CORE"] = R"({"progress_manager_level_index":)" + std::to_string(level) + "}";
        Files::Replace(folder / "cloud/ada/SocialSaveData", WriteRecord(data));
    }

    int restores = 0;
};

} // namespace

TEST_F(CloudSave, ANewPhoneGoesOnWhereTheOldOneWas)
{
    Take("old");
    progress->OverrideLevel(4);
    Leave();
    // Sending a state to the cloud isn't a restore; taking it over on the new phone is the first.
    EXPECT_EQ(restores, 0);
    Take("new");
    EXPECT_EQ(restores, 1);
    EXPECT_EQ(progress->CurrentLevel(), 4);
    EXPECT_EQ(BucketUseStats::BootCount(), 0); // no cloud bucket
    EXPECT_EQ(store->GetString("BUCKET_GAME_CORE").empty(), false);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(CloudSave, OfTwoPhonesWithoutANetworkTheOneThatCameFurtherWins)
{
    Take("first");
    progress->OverrideLevel(3);
    Leave();
    Take("second");
    // The 6 stays on the second phone, and the cloud keeps 3. So the first phone may write its 5,
    // until the second one starts with a network and its 6 wins.
    Network::SetSimulated(false);
    progress->OverrideLevel(6);
    Leave();
    EXPECT_EQ(SavedLevel(), 3);
    Network::SetSimulated(true);

    Take("first");
    progress->OverrideLevel(5);
    Leave();
    EXPECT_EQ(SavedLevel(), 5);
    Take("second");
    EXPECT_EQ(SavedLevel(), 6);
    EXPECT_EQ(progress->CurrentLevel(), 6);

    // The other way round: the 7 that waits here is less than the 9 in the cloud, and gives way.
    Network::SetSimulated(false);
    progress->OverrideLevel(7);
    Leave();
    Network::SetSimulated(true);
    Take("first");
    progress->OverrideLevel(9);
    Leave();
    Take("second");
    EXPECT_EQ(progress->CurrentLevel(), 9);
    EXPECT_EQ(SavedLevel(), 9);
}

TEST_F(CloudSave, NeverWritesOverWhatAnotherPhoneHasReachedMeanwhile)
{
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    // The phone knows of 3 and has reached 4. It has to look at the cloud before it writes, and
    // take the 8 instead.
    SaveOnAnotherPhone(8, "1.0.7");
    progress->OverrideLevel(4);
    Leave();
    EXPECT_EQ(SavedLevel(), 8);
    EXPECT_EQ(progress->CurrentLevel(), 8);
    EXPECT_EQ(restores, 1);

    SaveOnAnotherPhone(9, "1.0.7");
    progress->OverrideLevel(10);
    Leave();
    EXPECT_EQ(SavedLevel(), 10);

    SaveOnAnotherPhone(12, "1.0.7");
    // Coming back to a running game looks at the cloud as well, without a new start.
    manager->DoOnApplicationPause(false);
    Pass(1);
    EXPECT_EQ(progress->CurrentLevel(), 12);

    // With slow answers the save is still under way when the other phone's 14 arrives and the game
    // goes on. Neither may get lost over the other.
    LetService(R"(,"seconds":0.4)");
    Leave();
    SaveOnAnotherPhone(14, "1.0.7");
    manager->DoOnApplicationPause(false); // what he had left is still on its way
    Pass(5);
    EXPECT_EQ(progress->CurrentLevel(), 14);
}

TEST_F(CloudSave, TakesWhatAnotherPhoneHasDoneIfNothingWasDoneOnThisOne)
{
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    Take("tablet");
    Leave();
    // The level is 3 on both phones from here on, so it can't decide which state is better.
    Take("phone");
    BucketGameCore::SetSimpleBankMoneyCore("", 472); // in the evening of the same day
    Leave();
    Take("tablet", R"(,"seconds":2)");
    // This change comes before the cloud's answer. A mere count of attempts must not make the
    // tablet's state look like news that outweighs the 472.
    BucketGameCore::IncrementAndSetLevelAttemptCount("0", 1); // the next class has begun meanwhile
    Pass(10);
    EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), 472);
}

TEST_F(CloudSave, GivesUpAChoiceForWhatWasBoughtOnAnotherPhone)
{
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    Take("tablet");
    Take("phone");
    BucketGameCore::SetSimpleBankMoneyCore("hats", 1);
    Leave();
    Take("tablet", R"(,"seconds":2)");
    // The tablet changes something before it has heard of the phone's hats. Unlike a count this is
    // a choice of the player, and yet it gives way to them.
    BucketGameCore::SetSimpleBankMoneyCore("", 5);
    Pass(10);
    EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("hats", 0), 1);
}

TEST_F(CloudSave, LetsThePlayerChangeHisMindTwice)
{
    // The level stays the same, and the third and fourth states repeat the money of the first and
    // second. A state must not be taken for an old one because its content has been there before.
    for (const std::int64_t coins : {5, 6, 5, 6}) {
        Take("phone");
        BucketGameCore::SetSimpleBankMoneyCore("", coins);
        Leave();
        EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), coins);
        Take("tablet");
        EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), coins);
    }
}

TEST_F(CloudSave, KeepsWhatWasDoneSinceTheDaysAreShorter)
{
    Take("phone");
    progress->OverrideLevel(3);
    progress->OverrideStage(4);
    Leave();
    Take("tablet");
    // The stage falls from 4 to 1 at the same level. By progress alone the phone's older state
    // would win, but the tablet's was made out of it and has to replace it.
    progress->OverrideStage(1); // the last class that there is now
    BucketGameCore::SetSimpleBankMoneyCore("", 472);
    Leave();
    for (const char* const phone : {"tablet", "phone"}) {
        Take(phone);
        EXPECT_EQ(progress->CurrentStage(), 1) << phone;
        EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), 472) << phone;
    }
}

TEST_F(CloudSave, KeepsWhatWasDoneWithoutANetworkThoughAnotherPhoneLookedIn)
{
    // Starts the game and changes no more than a count, as someone does who just looks in.
    const auto look = [this](const char* phone) {
        Take(phone);
        BucketGameCore::IncrementAndSetLevelAttemptCount("0", 1);
    };
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    look("tablet");
    Leave();
    look("phone");
    Network::SetSimulated(false);
    BucketGameCore::SetSimpleBankMoneyCore("", 472);
    Leave();
    // Left a second time without a network or any news: what waits must survive that too.
    Leave();
    Network::SetSimulated(true);
    look("tablet");
    Leave();
    // The phone comes first, since it alone has the 472; the tablet can get them through the cloud
    // afterwards.
    for (const char* const phone : {"phone", "tablet"}) {
        look(phone);
        EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), 472) << phone;
    }
}

TEST_F(CloudSave, KeepsWhatWasDoneWithoutANetworkThoughAnotherPhoneHasNewsAsWell)
{
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    Take("tablet");
    Take("phone");
    Network::SetSimulated(false);
    BucketGameCore::SetSimpleBankMoneyCore("", 472);
    Leave();
    Network::SetSimulated(true);
    Take("tablet");
    // Both amounts follow the same state at level 3, and neither phone knew of the other's. The
    // 500 is later and already in the cloud, but the 472 has to win on both.
    BucketGameCore::SetSimpleBankMoneyCore("", 500);
    Leave();
    for (const char* const phone : {"phone", "tablet"}) {
        Take(phone);
        EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), 472) << phone;
    }
}

TEST_F(CloudSave, KeepsWhatAFilmHasPaidThoughAnotherPhoneHasTheWageInMoreParts)
{
    // The record is the transaction's number. Both phones use "1", with different amounts, so the
    // two histories can't simply be put together.
    const auto pay = [this](const std::string& record, int coins) {
        manager->GetBucket<BucketMutationHistory>().SetString(
            "transhist_transaction_", R"({"amount":)" + std::to_string(coins) + R"(,"objectKey":"coin"})", record);
    };
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    Take("tablet");
    Take("phone");
    Network::SetSimulated(false);
    pay("1", 900);
    Leave();
    Network::SetSimulated(true);
    Take("tablet");
    // Two records with 300 coins together stand against the phone's single one with 900. Whoever
    // counted records would choose the wrong side.
    pay("1", 200);
    pay("2", 100);
    Leave();
    Take("phone");
    EXPECT_THAT(manager->GetBucket<BucketMutationHistory>().GetString("transhist_transaction_1"), HasSubstr("900"));
}

TEST_F(CloudSave, GivesNothingBackThatWasSpentRightAfterTheGameWasKilled)
{
    Take("phone");
    BucketGameCore::SetSimpleBankMoneyCore("", 472);
    Leave();
    // Start, unlike Take, leaves no time for the sign-in, so the money is spent before the cloud's
    // 472 arrives. That is the state this phone itself has left there, and so no news to it.
    Start("phone", R"(,"seconds":1)");
    BucketGameCore::SetSimpleBankMoneyCore("", 5); // nobody has signed in yet
    Pass(10);
    EXPECT_EQ(BucketGameCore::GetSimpleBankMoneyCore("", 0), 5);
}

TEST_F(CloudSave, KeepsAHatThoughAnotherPhoneHasTriedOnMany)
{
    using Wardrobe = BucketGameplaySubmodule;
    const auto take = [this](const char* phone) {
        Start(phone, "");
        // The bucket has to be registered before time passes and the cloud's data comes in, or
        // there would be nowhere to put its items.
        manager->RegisterBucket<Wardrobe>();
        Pass(1);
    };
    take("phone");
    progress->OverrideLevel(3);
    Leave();
    take("tablet");
    take("phone");
    Network::SetSimulated(false);
    Wardrobe::SetUnlockedItems("hats", {"bee"});
    Leave();
    Network::SetSimulated(true);
    take("tablet");
    // Six entries on the tablet, none of them unlocked, against a single unlocked hat on the
    // phone. The hat must count for more than their number.
    Wardrobe::SetSeenItems("hats", {"shark", "wizard", "knight"});
    Wardrobe::SetSkippedItems("hats", {"shark", "wizard"});
    Wardrobe::SetEquippedItems("hats", {"knight"});
    Leave();
    take("phone");
    EXPECT_EQ(Wardrobe::GetUnlockedItems("hats"), std::vector<std::string>{"bee"});
}

TEST_F(CloudSave, KeepsAHatThoughTheOtherPhoneBeganAsACopyOfThisOne)
{
    Take("phone");
    progress->OverrideLevel(3);
    BucketGameCore::SetSimpleBankMoneyCore("", 10);
    Leave();
    PutAway();
    // Whatever the phone keeps in its files to tell its states from others is now the same on
    // both.
    std::filesystem::copy(folder / "phone", folder / "copy", std::filesystem::copy_options::recursive);
    // The phone leaves once in each round. The copy leaves as often in the first round and three
    // times in the second, so a count of states would be equal or even higher there.
    for (const int choices : {1, 3}) {
        const std::string hat = "hat " + std::to_string(choices);
        Take("phone");
        Network::SetSimulated(false);
        manager->GetBucket<BucketMutationHistory>().SetInt(hat, 1);
        Leave();
        Network::SetSimulated(true);
        Take("copy");
        for (int choice = 0; choice < choices; ++choice) {
            // Gives 20 in the first round and 40, 41 and 42 in the second, so that each leave has
            // something new to save.
            BucketGameCore::SetSimpleBankMoneyCore("", 10 + 10 * choices + choice);
            Leave();
        }
        for (const char* const phone : {"phone", "copy"}) {
            Take(phone);
            EXPECT_TRUE(manager->GetBucket<BucketMutationHistory>().Contains(hat)) << phone;
        }
    }
}

TEST_F(CloudSave, BringsBackWhatWasDoneWithoutANetworkBeforeTheGameWasInstalledAnew)
{
    // The second round begins at 16, above the 7 that the first one ends with, so that its own
    // states are the furthest again.
    for (const int level : {6, 16}) {
        Take("phone");
        progress->OverrideLevel(level);
        Leave();
        Network::SetSimulated(false);
        progress->OverrideLevel(level + 1); // only the phone's games service hears of it
        Leave();
        Network::SetSimulated(true);
        Take("tablet");
        BucketGameCore::SetSimpleBankMoneyCore("", level);
        Leave();
        PutAway();
        // The game's settings are gone, as after a new installation, but the save that waits in
        // saved_games is still there.
        for (const char* const file : {"phone/settings.json", "phone/settings.json.copy"})
            std::filesystem::remove(folder / file);
        if (level == 16) { // an earlier version has done it, and named no states
            const auto waiting = folder / "phone/saved_games/ada/SocialSaveData.json";
            Files::Replace(waiting, boost::replace_all_copy(Files::Read(waiting).value_or(""), "states", "last_news"));
        }
        Network::SetSimulated(false);
        Take("phone");
        // Without a network the new game can't know the cloud, and its level 1 must not replace
        // the waiting one. In the first round that is 7, which wins at the next start over the
        // tablet's 6 as well.
        progress->OverrideLevel(1);
        Leave();
        Network::SetSimulated(true);
        Take("phone");
        EXPECT_EQ(progress->CurrentLevel(), level + 1);
        EXPECT_EQ(SavedLevel(), level + 1);
    }
}

TEST_F(CloudSave, TellsAnEarlierVersionOnAnotherPhoneThatThereIsNews)
{
    Take("phone");
    BucketGameCore::SetStates(std::string(8000, '-')); // after months
    int before = 0;
    // The last 5 repeats the first, and the long list of states leaves little room. Even so
    // news_of_ has to grow with each save, beginning above 0.
    for (const std::int64_t coins : {5, 6, 5}) {
        BucketGameCore::SetSimpleBankMoneyCore("", coins);
        Leave();
        BucketGameCore saved;
        saved.FromJson(Saved().value_or(GameSaveData()).StringValues["BUCKET_GAME_CORE"]);
        EXPECT_GT(saved.GetInt("news_of_"), before) << coins;
        before = saved.GetInt("news_of_");
    }
}

TEST_F(CloudSave, KeepsWhatStillWaitsOnThisPhoneThoughAnotherOneWasFaster)
{
    Take("phone", R"(,"seconds":1)");
    Pass(5);
    progress->OverrideLevel(10);
    manager->Save(true);
    // The 10 is checked against an older cloud, and then the 9 comes in between. The phone must
    // neither take the 9 over nor leave it in the cloud after its next save.
    Pass(1.5); // it has looked at the cloud, and not written there yet
    SaveOnAnotherPhone(9, "1.0.7");
    Pass(5);
    manager->Save(true);
    Pass(5);
    EXPECT_EQ(progress->CurrentLevel(), 10);
    EXPECT_EQ(SavedLevel(), 10);
}

TEST_F(CloudSave, BringsTheLastStateThoughAnotherIsStillOnItsWay)
{
    Take("phone", R"(,"seconds":0.5)");
    Pass(5);
    progress->OverrideLevel(5);
    manager->Save(true); // as each change of the purse does
    // The save of level 5 needs more than these 0.7 seconds. The 6 that comes with the end of the
    // game has to follow it rather than be dropped because one is already under way.
    Pass(0.7);
    progress->OverrideLevel(6);
    manager->DoOnApplicationQuit();
    Pass(10);
    EXPECT_EQ(SavedLevel(), 6);
}

TEST_F(CloudSave, GivesEachPlayerOfAPhoneHisOwnGame)
{
    const auto sign = [this](const char* who) { player = who, Take("phone"); };
    sign("ada");
    progress->OverrideLevel(6);
    Leave();
    progress->OverrideLevel(7); // nobody else knows yet
    // With false the state is kept on this phone and doesn't go to the cloud: the 6 there is still
    // found after bob's turn.
    manager->Save(false);

    sign("bob");
    EXPECT_EQ(progress->CurrentLevel(), 0);
    progress->OverrideLevel(2);
    Leave();
    EXPECT_EQ(SavedLevel(), 6);

    sign("ada");
    EXPECT_EQ(progress->CurrentLevel(), 7);
    // Ada's 7 has waited through bob's game, and goes to the cloud when she signs in again.
    EXPECT_EQ(SavedLevel(), 7);
    sign("bob");
    EXPECT_EQ(progress->CurrentLevel(), 2);
    EXPECT_EQ(SavedLevel(), 7);
}

TEST_F(CloudSave, GivesNobodyWhatAnotherPlayerHadOnItsWay)
{
    Take("phone");
    // Far above the levels 1 to 10 that bob reaches in the ten rounds below, so anything of ada's
    // that gets into his game shows at once.
    progress->OverrideLevel(100);
    Leave();
    int days = 0;
    for (const double late : {0.0, 1.2}) // when the game hears of the other player
        for (const double seconds : {1.5, 2.5, 3.5, 4.5, 5.5}) { // ada's game is loaded, and saved again
            player = "bob";
            Take("tablet");
            progress->OverrideLevel(++days);
            Leave();
            player = "ada";
            Start("phone", R"(,"seconds":1)");
            // The different times stop ada's start at different steps: before her game is loaded,
            // during it, or while it is saved again.
            Pass(seconds);
            player = "bob";
            LetService(R"(,"seconds":1)");
            Pass(late);
            // Until this event the game still takes ada for its player, though the service may
            // have answered for bob for 1.2 seconds.
            SocialPlatformEvents::OnPlayerChanged.Raise();
            Pass(10);
            EXPECT_EQ(progress->CurrentLevel(), days) << seconds;
            // The phone may show the right level and still have sent ada's state to bob's cloud.
            // The tablet would find it there.
            Take("tablet");
            EXPECT_EQ(progress->CurrentLevel(), days) << seconds;
        }
}

TEST_F(CloudSave, HoldsWhatAVersionWithoutBucketsHasKept)
{
    Files::UseFolder(folder / "old");
    StoredSettings settings(Files::DataFolder() / "settings.json");
    settings.SetInt("progress_manager_level_index", 7);
    // The level has to be on disk, outside any bucket, before the game starts in this folder.
    settings.Flush();
    Take("old");
    EXPECT_EQ(progress->CurrentLevel(), 7);
    Leave();
    EXPECT_EQ(SavedLevel(), 7);
    // The old key still says 7, but that was ada's. Bob has to begin at 0 all the same.
    store->SetInt("progress_manager_level_index", 7); // some versions with buckets have left it there
    store->Flush();
    player = "bob";
    Take("old");
    EXPECT_EQ(progress->CurrentLevel(), 0);
}

TEST_F(CloudSave, KeepsWhatOnlyANewerVersionKnowsUntilTheUpdate)
{
    ListAllComponents();
    CoreUI ui;
    ui.Initialise();
    core.ui = &ui;
    const auto takeNewer = [this](const char* phone) {
        config.m_core.m_applicationVersion = "1.1";
        for (int starts = 0; starts < 2; ++starts) { // the first time it is killed at once
            Start(phone, "");
            // The other starts in this test go without this bucket, so the older version finds
            // data in the save that it has no bucket for.
            manager->RegisterBucket<BucketQuests>();
        }
        Pass(1);
    };
    takeNewer("tablet");
    progress->OverrideLevel(3);
    BucketQuests::SetSubquestStep(2);
    Leave();

    config.m_core.m_applicationVersion = "1.0";
    // The unknown bucket has to outlast bob's visit, and must not become his: at the end he has
    // step 0.
    for (const char* const who : {"ada", "bob", "ada"}) {
        player = who;
        Take("phone");
    }
    progress->OverrideLevel(4);
    manager->Save(false);

    // The phone shows that its own level 4 and the newer version's step 2 were kept together. The
    // tablet shows that both went through the cloud.
    for (const char* const phone : {"phone", "tablet"}) {
        takeNewer(phone);
        EXPECT_EQ(progress->CurrentLevel(), 4) << phone;
        EXPECT_EQ(BucketQuests::SubquestStep(), 2) << phone;
    }
    player = "bob";
    takeNewer("phone");
    EXPECT_EQ(BucketQuests::SubquestStep(), 0);
    ui.GetCoreCanvas()->Owner()->Parent()->DestroyNow();
}

TEST_F(CloudSave, DoesNotTouchWhatANewerVersionHasSaved)
{
    ListAllComponents();
    CoreUI ui;
    ui.Initialise();
    Take("phone");
    core.ui = &ui;
    progress->OverrideLevel(5);
    SaveOnAnotherPhone(2, "1.10.0");
    // The whole record is compared, since the level alone wouldn't show a changed version or
    // bucket.
    const std::string saved = WriteRecord(*Saved());
    const auto isUntouched = [&] { return WriteRecord(*Saved()) == saved; };
    // By progress the phone's 5 would win over the cloud's 2. The newer version of the save
    // forbids writing, and the player is asked to update instead.
    Leave();
    EXPECT_TRUE(isUntouched());
    EXPECT_NE(world.FindFirst<PopupForceUpgrade>(), nullptr);
    Leave();
    EXPECT_TRUE(isUntouched());

    // The next start still leaves it alone, and loses nothing of what waits for the update.
    Take("phone");
    EXPECT_EQ(progress->CurrentLevel(), 5);
    progress->OverrideLevel(6);
    Leave();
    EXPECT_TRUE(isUntouched());
    // An older game may still read a newer save; it just doesn't write over it.
    Take("tablet");
    EXPECT_EQ(progress->CurrentLevel(), 2);

    // A newer game takes up what an older one has saved.
    config.m_core.m_applicationVersion = "1.11";
    // 1.11 is above the save's 1.10.0, so the phone may write again, and the 6 that waited wins
    // over the 2.
    Take("phone");
    EXPECT_EQ(SavedLevel(), 6);
    ui.GetCoreCanvas()->Owner()->Parent()->DestroyNow();
}

TEST_F(CloudSave, KeepsWhatWasDoneWithoutANetworkThoughBothPhonesWereUpdatedSince)
{
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    Network::SetSimulated(false);
    progress->OverrideLevel(6);
    Leave();
    Network::SetSimulated(true);
    // The waiting 6 was saved by the older version, the tablet's 4 by the newer. Once both phones
    // have the update, progress decides and not which version has saved.
    config.m_core.m_applicationVersion = "1.1";
    Take("tablet");
    progress->OverrideLevel(4);
    Leave();
    Take("phone");
    EXPECT_EQ(SavedLevel(), 6);
}

TEST_F(CloudSave, WhatCantBeReadIsNotTakenForNothing)
{
    Take("phone");
    progress->OverrideLevel(3);
    Leave();
    Network::SetSimulated(false);
    progress->OverrideLevel(4); // known to this phone alone
    Leave();
    Network::SetSimulated(true);
    // If the cloud's file were taken for empty, the leave would write over it. If the phone's
    // were, the 4 that it alone knows would be lost.
    for (const char* const file : {"cloud/ada/SocialSaveData", "phone/saved_games/ada/SocialSaveData.json"}) {
        const auto place = folder / file, elsewhere = folder / "elsewhere";
        std::filesystem::rename(place, elsewhere);
        std::filesystem::create_symlink(place, place); // nobody can read that, whatever his rights
        Leave();
        EXPECT_TRUE(std::filesystem::is_symlink(place)) << file;
        std::filesystem::rename(elsewhere, place);
    }
    // Both leaves had a network, but neither wrote to the cloud. The next start with both files
    // readable brings the 4.
    EXPECT_EQ(SavedLevel(), 3);
    Take("phone");
    EXPECT_EQ(SavedLevel(), 4);
}

TEST_F(CloudSave, FailuresAreAnsweredAndEndNothing)
{
    Take("phone");
    GooglePlayCloudSave& save = Riredara::SocialPlatforms->CloudSave();
    std::string answers;
    const Callback<bool> saved = [&](bool success) { answers += success ? "saved " : "not saved "; };
    // A save goes through these three steps in turn. Whichever fails, the caller hears of it once,
    // and the next save can begin.
    for (const char* const call : {"Open", "ReadBinaryData", "CommitUpdate"}) {
        LetService(R"(,"failing":[")" + std::string(call) + R"("])");
        save.SaveProgressToCloud({}, saved);
        Pass(1);
    }
    LetService();
    save.SaveProgressToCloud({}, saved);
    // The first save is still under way, so this one is refused at once; its "not saved" comes
    // before the other's "saved".
    save.SaveProgressToCloud({}, saved);
    Pass(1);
    EXPECT_EQ(answers, "not saved not saved not saved not saved saved ");

    answers.clear();
    save.DeleteDataFromCloud([&](bool success) { answers += success ? "deleted " : "kept "; });
    Pass(1);
    save.LoadProgressFromCloud([&](const auto& data) { answers += data ? "data " : "nothing "; });
    Pass(1);
    LetService(R"(,"seconds":5)");
    save.SaveProgressToCloud({}, saved);
    // Three steps of 5 seconds each take 15: no answer yet after 14 seconds, but one after 16.
    Pass(14);
    EXPECT_EQ(answers, "deleted nothing ");
    Pass(2);
    EXPECT_EQ(answers, "deleted nothing saved ");
    // Damaged data is answered like a save that isn't there.
    Files::Replace(folder / "cloud/ada/SocialSaveData", "{ damaged");
    LetService();
    save.LoadProgressFromCloud([&](const auto& data) { answers += data ? "data " : "nothing "; });
    Pass(1);
    EXPECT_EQ(answers, "deleted nothing saved nothing ");
}

// A save is the player's way to all other devices: its form stays as it is.
TEST_F(CloudSave, ConflictsAreResolvedAsConfigured)
{
    Take("phone");
    GameSaveData theirs, ours;
    EXPECT_EQ(WriteRecord(theirs),
              R"({"IntValues":{},"FloatValues":{},"StringValues":{},"BoolValues":{},)"
              R"("StringLists":{},"SaveVersion":"1.0.7"})");
    // Changes the two saves in place, so a version or bucket that is set between the calls holds
    // for the later ones too.
    const auto resolve = [&](const char* cloudCore, const char* localCore) {
        theirs.StringValues["BUCKET_GAME_CORE"] = cloudCore;
        ours.StringValues["BUCKET_GAME_CORE"] = localCore;
        return SaveDataConflictManager().ResolveConflict(theirs, ours, {}).ResolutionReason;
    };
    const char* const atFiveOne = R"({"progress_manager_level_index":5,"progress_manager_stage_index":1})";
    const char* const atFiveTwo = R"({"progress_manager_level_index":5,"progress_manager_stage_index":2})";
    // Level and stage are compared as a pair. An equal pair goes to the local save; at the same
    // level the higher stage wins, and a bucket that can't be read counts as less.
    EXPECT_EQ(resolve(atFiveOne, atFiveOne), "Local progress ((5, 1)) is higher than or equal to cloud.");
    EXPECT_EQ(resolve(atFiveTwo, atFiveOne), "Cloud progress ((5, 2)) is higher than Local.");
    EXPECT_EQ(resolve(atFiveTwo, "nonsense"), "Cloud progress ((5, 2)) is higher than Local.");
    theirs.SaveVersion = "abc";
    EXPECT_EQ(resolve(atFiveOne, atFiveOne), "Local progress ((5, 1)) is higher than or equal to cloud.");

    config.m_socialPlatforms.m_conflictResolverType = "QXSocialPlatforms.ConflictResolution.HighestPlaytimeResolver";
    // Without an install time on either side the local save wins, though the cloud has the higher
    // stage. With one in the cloud alone the cloud wins, though its stage is lower.
    EXPECT_EQ(resolve(atFiveTwo, atFiveOne), "Local save has higher playtime");
    theirs.StringValues["BUCKET_USE_STATS"] = R"({"stats_install_time":"1700000000123"})";
    EXPECT_EQ(resolve(atFiveOne, atFiveTwo), "Cloud save has higher playtime");
    // A name that nobody has registered leads back to the comparison by progress.
    config.m_socialPlatforms.m_conflictResolverType = "Unknown";
    EXPECT_EQ(resolve(atFiveTwo, atFiveOne), "Cloud progress ((5, 2)) is higher than Local.");

    struct Undecided : QXSocialPlatforms::ConflictResolution::ISaveDataConflictResolver {
        ConflictResolutionResult Resolve(const GameSaveData&, const GameSaveData&, const ConflictContext&) override
        {
            throw std::runtime_error("I can't say");
        }
    };
    // The registry finds a resolver by its full type name, the same text that the configuration
    // then gives.
    ConflictResolverRegistry::Register<Undecided>();
    config.m_socialPlatforms.m_conflictResolverType = FullTypeName<Undecided>();
    // The exception doesn't reach the caller; the configured fallback decides, whatever the
    // progress. Here that is the local save, though the cloud's (5, 2) is higher than (5, 1).
    EXPECT_EQ(resolve(atFiveTwo, atFiveOne), "Fallback: Using local data");
    config.m_socialPlatforms.m_fallbackMode = SocialPlatformsConfig::UseCloudData;
    EXPECT_EQ(resolve(atFiveTwo, atFiveOne), "Fallback: Using cloud data");
}
