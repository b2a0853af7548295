/*
 * These tests follow an item inventory through unlocking, wearing, skipping and being made again.
 * The inventory keeps its state in a bucket under the key it is configured with, so a second one
 * with the same key stands for a restart of the game. Its events are shared by all inventories and
 * name the key, and the fixture turns them into short sentences that the tests compare in order.
 * SetUp connects the saved game before the tests configure an inventory.
 */
#include "game/cosmetics/ItemInventory.h"

#include "boot/CoreServices.h"
#include "boot/Riredara.h"
#include "game/records/GameBuckets.h"
#include "tests/savedata/SavedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Inventory : public SavedGame {
protected:
    Inventory()
    {
        // The events are static and outlive the fixture, so each handler added here is removed in
        // the destructor. Otherwise a later test would call into a destroyed object.
        ItemInventory::ItemEquipped += {this, &Inventory::HearEquipped};
        ItemInventory::ItemUnEquipped += {this, &Inventory::HearUnEquipped};
        ItemInventory::ItemUnlocked += {this, &Inventory::HearUnlocked};
        ItemInventory::ItemSkipped += {this, &Inventory::HearSkipped};
    }
    ~Inventory() override
    {
        ItemInventory::ItemEquipped -= {this, &Inventory::HearEquipped};
        ItemInventory::ItemUnEquipped -= {this, &Inventory::HearUnEquipped};
        ItemInventory::ItemUnlocked -= {this, &Inventory::HearUnlocked};
        ItemInventory::ItemSkipped -= {this, &Inventory::HearSkipped};
        Riredara::Clear();
    }
    SaveDataManager::Setup Brings() override
    {
        SaveDataManager::Setup setup;
        setup.projectBuckets.push_back(std::make_unique<BucketGameplaySubmodule>());
        return setup;
    }
    void SetUp() override
    {
        SavedGame::SetUp();
        m_core.saveData = manager.get();
        Riredara::Core.Initialise(m_core);
    }

    // Calling this again reads back whatever was saved under "hats", so it serves as the restart.
    static ItemInventory Hats(const std::vector<std::string>& defaults = {"cap"})
    {
        ItemInventory hats;
        hats.ConfigureSystem(defaults, "hats");
        return hats;
    }

    // Sentences such as "hats wear crown": the inventory's key, what happened, and the item.
    std::vector<std::string> heard;

private:
    void HearEquipped(const std::string& item, const std::string& of) { heard.push_back(of + " wear " + item); }
    void HearUnEquipped(const std::string& item, const std::string& of) { heard.push_back(of + " drop " + item); }
    void HearUnlocked(const std::string& item, const std::string& of) { heard.push_back(of + " get " + item); }
    void HearSkipped(const std::string& item, const std::string& of) { heard.push_back(of + " skip " + item); }

    CoreServices m_core;
};

} // namespace

TEST_F(Inventory, IsThereAgainAfterARestart)
{
    {
        ItemInventory hats = Hats();
        EXPECT_THAT(hats.GetEquippedItems(), ElementsAre("cap"));
        // Putting on the default when the inventory is new is no event for the player, so nobody
        // is told.
        EXPECT_THAT(heard, IsEmpty());
        // The second crown and the empty id change nothing, which is why "get" is heard once.
        for (const char* const hat : {"crown", "crown", ""})
            hats.UnlockItem(hat);
        hats.Equip("crown");
        hats.UnEquip("cap");
        hats.SkipItemWithClientID("beret");
    }
    EXPECT_THAT(heard, ElementsAre("hats get crown", "hats wear crown", "hats drop cap", "hats skip beret"));

    const ItemInventory again = Hats();
    EXPECT_THAT(again.GetUnlockedItems(), ElementsAre("cap", "crown"));
    EXPECT_THAT(again.GetEquippedItems(), ElementsAre("crown"));
    // Seen are the unlocked items followed by the skipped ones.
    EXPECT_THAT(again.GetSeenItems(), ElementsAre("cap", "crown", "beret"));
    EXPECT_TRUE(again.HasSkippedItem("beret"));
    ItemInventory shoes;
    // The other way to configure, with one default item. The separate key keeps the hats out of
    // it.
    shoes.ConfigureSystem(InventoryItemData{"boots", {}}, "shoes");
    EXPECT_THAT(shoes.GetUnlockedItems(), ElementsAre("boots"));
}

TEST_F(Inventory, WearsOnlyWhatItHolds)
{
    ItemInventory hats = Hats();
    // None of these has an effect: the crown isn't owned, the cap is already worn and the last id
    // is empty.
    for (const char* const hat : {"crown", "cap", ""})
        hats.Equip(hat);
    hats.UnEquip("crown");
    // What is owned can't be skipped, so the count stays at 0.
    hats.SkipItemWithClientID("cap");
    EXPECT_THAT(hats.GetEquippedItems(), ElementsAre("cap"));
    EXPECT_EQ(hats.NumberOfCosmeticsSkipped(), 0);
    hats.UnEquipAll();
    // Taking everything off raises no event either.
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_THAT(Hats({"cap", "bonnet"}).GetEquippedItems(), ElementsAre("cap", "bonnet")); // nobody goes bare
}

TEST_F(Inventory, TakesOverWhatOlderVersionsWore)
{
    BucketGameplaySubmodule& bucket = BucketGameplaySubmodule::GetBucket();
    // Ownership is needed for the first round below; the sentence this produces is cleared so that
    // the final check sees the takeover alone.
    Hats().UnlockItem("crown");
    heard.clear();
    // The old key held a single worn item. The crown is owned and joins the cap; the beret isn't,
    // so nothing is put on and nothing is heard. The key is removed both times, so the takeover
    // happens once.
    for (const char* const worn : {"crown", "beret"}) {
        bucket.SetString(BucketGameplaySubmodule::CURRENT_COSMETIC_ITEM, worn, "hats");
        EXPECT_THAT(Hats().GetEquippedItems(), ElementsAre("cap", "crown"));
        EXPECT_FALSE(bucket.Contains(BucketGameplaySubmodule::CURRENT_COSMETIC_ITEM, "hats"));
    }
    EXPECT_THAT(heard, ElementsAre("hats wear crown"));
}
