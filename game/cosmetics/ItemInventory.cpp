/*
 * Keeps four lists of ids for one inventory (unlocked, equipped, skipped, seen) and writes them to
 * the game's records. ConfigureSystem has to come first, for it sets the id under which Save
 * writes and fills the lists from there. After that the methods change the lists in memory, save
 * them, and tell listeners through events that all inventories share.
 */
#include "game/cosmetics/ItemInventory.h"

#include "game/records/GameBuckets.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

namespace {

using Items = std::vector<std::string>;

// An empty id counts as absent, whatever the list holds.
bool Has(const Items& items, const std::string& clientID)
{
    return !clientID.empty() && std::ranges::find(items, clientID) != items.end();
}

void AddOnce(Items& items, const std::string& clientID)
{
    if (!Has(items, clientID))
        items.push_back(clientID);
}

} // namespace

void ItemInventory::ConfigureSystem(const InventoryItemData& defaultItem, const std::string& inventoryID)
{
    ConfigureSystem(Items{defaultItem.clientID}, inventoryID);
}

void ItemInventory::ConfigureSystem(const std::vector<InventoryItemData>& defaultItems, const std::string& inventoryID)
{
    Items clientIDs;
    for (const InventoryItemData& item : defaultItems)
        clientIDs.push_back(item.clientID);
    ConfigureSystem(clientIDs, inventoryID);
}

void ItemInventory::ConfigureSystem(const Items& defaultClientIDs, const std::string& inventoryID)
{
    m_inventoryId = inventoryID;
    m_seenItems = BucketGameplaySubmodule::GetSeenItems(inventoryID);
    m_equippedItems = BucketGameplaySubmodule::GetEquippedItems(inventoryID);
    m_skippedItems = BucketGameplaySubmodule::GetSkippedItems(inventoryID);
    m_unlockedItems = BucketGameplaySubmodule::GetUnlockedItems(inventoryID);

    // Older versions knew only one that is worn.
    constexpr const char* OldKey = BucketGameplaySubmodule::CURRENT_COSMETIC_ITEM;
    BucketGameplaySubmodule& bucket = BucketGameplaySubmodule::GetBucket();
    // This must wait until all four lists are read: Equip saves them all, and would otherwise
    // write empty ones over the player's. Equip ignores an item that is not unlocked, but the old
    // key goes either way, so this happens once.
    if (const std::string worn = bucket.GetString(OldKey, {}, inventoryID); !worn.empty()) {
        Equip(worn);
        bucket.DeleteKey(OldKey, inventoryID);
    }

    const bool isNewPlayer = m_unlockedItems.empty();
    // Somebody who owns items but wears none gets the defaults back on, so what UnEquipAll has
    // cleared lasts only until the next configuration.
    if (isNewPlayer || m_equippedItems.empty())
        m_equippedItems.insert(m_equippedItems.end(), defaultClientIDs.begin(), defaultClientIDs.end());
    if (isNewPlayer) {
        // Written straight into the list, so that no ItemUnlocked is raised for what everybody
        // begins with.
        m_unlockedItems = defaultClientIDs;
        for (const std::string& clientID : defaultClientIDs)
            AddOnce(m_seenItems, clientID);
    }
    Save();
}

void ItemInventory::UnlockItem(const std::string& clientID)
{
    if (clientID.empty() || HasUnlockedItem(clientID))
        return;
    m_unlockedItems.push_back(clientID);
    AddOnce(m_seenItems, clientID);
    // Listeners already find the item unlocked, and what they change in this inventory is still
    // covered by the Save that follows.
    ItemUnlocked.Raise(clientID, m_inventoryId);
    Save();
}

void ItemInventory::LockItemWithClientId(const std::string& clientID)
{
    if (std::erase(m_unlockedItems, clientID))
        Save();
}

void ItemInventory::Equip(const std::string& clientID)
{
    if (!HasUnlockedItem(clientID) || HasEquippedItem(clientID))
        return;
    m_equippedItems.push_back(clientID);
    Save();
    // Raised after saving, unlike ItemUnlocked, so listeners find the change in the records too.
    ItemEquipped.Raise(clientID, m_inventoryId);
}

void ItemInventory::UnEquip(const std::string& clientID)
{
    if (!HasUnlockedItem(clientID) || !HasEquippedItem(clientID))
        return;
    std::erase(m_equippedItems, clientID);
    Save();
    ItemUnEquipped.Raise(clientID, m_inventoryId);
}

void ItemInventory::UnEquipAll()
{
    m_equippedItems.clear();
    Save();
}

void ItemInventory::SkipItemWithClientID(const std::string& clientID)
{
    // What is owned can't be turned down. Turning down the same item twice lists it once, but
    // raises the event each time.
    if (!clientID.empty() && !HasUnlockedItem(clientID)) {
        AddOnce(m_skippedItems, clientID);
        AddOnce(m_seenItems, clientID);
        ItemSkipped.Raise(clientID, m_inventoryId);
    }
    Save();
}

void ItemInventory::ClearSkippedItems()
{
    m_skippedItems.clear();
    Save();
}

void ItemInventory::RemoveFromSeenItems(const std::string& clientID)
{
    if (std::erase(m_seenItems, clientID))
        Save();
}

void ItemInventory::RemoveFromSkippedItems(const std::string& clientID)
{
    if (std::erase(m_skippedItems, clientID))
        Save();
}

void ItemInventory::Save() const
{
    // All four lists go out together, whichever of them has changed.
    BucketGameplaySubmodule::SetUnlockedItems(m_inventoryId, m_unlockedItems);
    BucketGameplaySubmodule::SetEquippedItems(m_inventoryId, m_equippedItems);
    BucketGameplaySubmodule::SetSkippedItems(m_inventoryId, m_skippedItems);
    BucketGameplaySubmodule::SetSeenItems(m_inventoryId, m_seenItems);
    Tovalo::Save();
}

bool ItemInventory::HasUnlockedItem(const std::string& clientID) const
{
    return Has(m_unlockedItems, clientID);
}

bool ItemInventory::HasSkippedItem(const std::string& clientID) const
{
    return Has(m_skippedItems, clientID);
}

bool ItemInventory::HasEquippedItem(const std::string& clientID) const
{
    return Has(m_equippedItems, clientID);
}
