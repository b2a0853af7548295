#pragma once

#include "economy/CatalogueRecords.h"

#include <boost/json/fwd.hpp>

#include <string>
#include <string_view>
#include <vector>

// Everything that the economy knows of: what can be bought, what it costs and what it gives. It comes from one text of
// the game's content and never changes while the program runs. All lists keep the order of that text, and where codes
// or ids are given twice, the first one counts; of rarities with one code it is the last.
class Catalogue {
public:
    Catalogue() = default; // of nothing
    // What makes no sense is left out, with an error in the log. Members that no field has are told to whoever asks.
    explicit Catalogue(std::string_view json, std::vector<std::string>* unknown = nullptr);

    const std::vector<ProductSpecialOffer>& SpecialOffers() const { return m_specialOffers; }

    bool HasProducts() const { return !m_products.empty(); }
    const Product* GetProductWithCode(std::string_view code) const;
    const Product* GetProductWithClientID(std::string_view clientID) const;
    // In the order of the shelves. Inactive products are for those who ask for them, hidden ones for nobody.
    std::vector<const Product*> GetAllShopProducts(bool includeInactive) const;
    std::vector<const Product*> GetAllShopProducts(std::string_view categoryCode, bool includeInactive) const;

    const Currency* GetCurrencyWithCode(std::string_view code) const;

    bool HasInventory() const { return !m_inventoryItems.empty(); }
    const std::vector<InventoryItem>& GetInventoryItems() const { return m_inventoryItems; }
    const InventoryItem* GetInventoryItem(std::string_view code) const;
    const InventoryItem* GetInventoryItemWithClientID(std::string_view clientID) const;
    const InventoryGroup* GetInventoryItemGroupWithGroupID(std::string_view groupID) const;
    std::string GetCategoryCode(std::string_view categoryID) const;
    std::vector<const InventoryItem*> GetInventoryItemsByCategory(std::string_view categoryID) const;
    std::vector<const InventoryItem*> GetInventoryItemsByRarity(std::string_view rarityCode) const;
    const ItemRarity* GetInventoryItemRarietyWithID(std::string_view rarityID) const;
    const ItemRarity* GetInventoryItemRarietyWithClientID(std::string_view itemClientID) const;

private:
    void Add(const boost::json::value& object, std::vector<std::string>* unknown);

    std::vector<Product> m_products;
    std::vector<ProductCategory> m_productCategories;
    std::vector<ProductSpecialOffer> m_specialOffers;
    std::vector<Currency> m_currencies;
    std::vector<InventoryItem> m_inventoryItems;
    std::vector<InventoryGroup> m_inventoryGroups;
    std::vector<InventoryCategory> m_inventoryCategories;
    std::vector<ItemRarity> m_itemRarities;
};
