/*
 * Keeps the worn item of each category and shows the scene objects that belong to it. ItemEquipped
 * drives both: the ShopItemManager writes the choice to the save data, and each
 * EquippableItemManager switches its own objects on or off. On creation the latter also announces
 * which ids its objects can show, and the shelves ask for these later, so it must be created
 * before a shelf starts.
 */
#include "kit/shop/ShopItemManager.h"

#include "economy/CatalogueRecords.h"
#include "game/records/BucketServerShop.h"
#include "kit/shop/ServerShopEvents.h"
#include "toolkit/Tovalo.h"

#include <algorithm>

void ShopItemManager::Init()
{
    ServerShopEvents::ItemEquipped += {this, &ShopItemManager::Equip};
    m_equippedItems = BucketServerShop::GetEquippedItem();
}

void ShopItemManager::Equip(const InventoryItem& item, const std::string& category)
{
    m_equippedItems[category] = item.clientID;
    BucketServerShop::SetEquippedItem(m_equippedItems);
    Tovalo::Save();
}

std::string ShopItemManager::GetEquippedItem(const std::string& category) const
{
    const auto found = m_equippedItems.find(category);
    // A category in which nothing was ever equipped gives "default", so objects that list this id
    // are shown.
    return found == m_equippedItems.end() ? NOTHING : found->second;
}

void ShopItemManager::SetAvailableItem(const std::string& category, const std::string& clientID)
{
    m_availableItems[category].insert(clientID);
}

bool ShopItemManager::IsItemAvailable(const std::string& category, const std::string& clientID) const
{
    const auto found = m_availableItems.find(category);
    if (found != m_availableItems.end() && found->second.contains(clientID))
        return true;
    // Tells two cases apart: nobody has announced the category, or it is known but lacks this id.
    Debugger::Error(found == m_availableItems.end() ? "category: " + category + " does not exist."
                                                    : "product: " + clientID + " with category: " + category
                            + " is on the server but does not appear in the client, are you using the latest client?");
    return false;
}

bool EquippableItem::HasClientID(const std::string& clientID) const
{
    return std::ranges::find(m_clientIDs, clientID) != m_clientIDs.end();
}

void EquippableItemManager::OnCreated()
{
    Debugger::Assert(!m_category.empty(), "Could not find category code for category: " + m_category);
    ServerShopEvents::ItemEquipped += {this, &EquippableItemManager::TakeChange};
    Owner()->ForEachInChildren<EquippableItem>(true, [this](EquippableItem& item) { m_allItems.emplace_back(&item); });
    ShopItemManager& manager = *ShopItemManager::Instance();
    for (const Ref<EquippableItem>& item : m_allItems) {
        // The ids are announced whether or not the object is shown now, since being hidden doesn't
        // make an item unavailable.
        for (const std::string& id : item->ClientIDs())
            manager.SetAvailableItem(m_category, id);
        item->ItemEquipped(manager.GetEquippedItem(m_category));
    }
}

void EquippableItemManager::TakeChange(const InventoryItem& item, const std::string& category)
{
    // All objects of the category are told, not just the new one, so that the one worn before
    // disappears. Those that no longer exist are skipped.
    if (category == m_category)
        for (const Ref<EquippableItem>& each : m_allItems)
            if (each)
                each->ItemEquipped(item.clientID);
}
