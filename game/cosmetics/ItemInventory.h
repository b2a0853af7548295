#pragma once

#include "engine/core/Event.h"
#include "toolkit/InventoryItemData.h"

#include <string>
#include <vector>

// Which items of one kind the player owns, and which of them are worn. Whatever changes is saved at once.
class ItemInventory {
public:
    // Of all inventories: the item, and the inventory that speaks.
    static inline Event<const std::string&, const std::string&> ItemEquipped;
    static inline Event<const std::string&, const std::string&> ItemUnEquipped;
    static inline Event<const std::string&, const std::string&> ItemUnlocked;
    static inline Event<const std::string&, const std::string&> ItemSkipped;

    // Reads what is saved under the inventory's id. A new player owns and wears the default items.
    void ConfigureSystem(const InventoryItemData& defaultItem, const std::string& inventoryID);
    void ConfigureSystem(const std::vector<InventoryItemData>& defaultItems, const std::string& inventoryID);
    void ConfigureSystem(const std::vector<std::string>& defaultClientIDs, const std::string& inventoryID);

    void UnlockItem(const std::string& clientID);
    void LockItemWithClientId(const std::string& clientID);
    void Equip(const std::string& clientID); // only what is unlocked
    void UnEquip(const std::string& clientID);
    void UnEquipAll(); // in silence
    void SkipItemWithClientID(const std::string& clientID); // offered, and turned down
    void ClearSkippedItems();
    void RemoveFromSeenItems(const std::string& clientID);
    void RemoveFromSkippedItems(const std::string& clientID);
    void Save() const;

    int NumberOfItemsUnlocked() const { return static_cast<int>(m_unlockedItems.size()); }
    int NumberOfCosmeticsSkipped() const { return static_cast<int>(m_skippedItems.size()); }
    const std::vector<std::string>& GetUnlockedItems() const { return m_unlockedItems; }
    const std::vector<std::string>& GetEquippedItems() const { return m_equippedItems; }
    const std::vector<std::string>& GetSeenItems() const { return m_seenItems; } // unlocked once, or skipped
    bool HasUnlockedItem(const std::string& clientID) const;
    bool HasSkippedItem(const std::string& clientID) const;
    bool HasEquippedItem(const std::string& clientID) const;

private:
    std::string m_inventoryId;
    std::vector<std::string> m_unlockedItems;
    std::vector<std::string> m_skippedItems;
    std::vector<std::string> m_seenItems;
    std::vector<std::string> m_equippedItems;
};
