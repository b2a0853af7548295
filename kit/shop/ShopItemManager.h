#pragma once

#include "boot/MonoSingleton.h"
#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"

#include <map>
#include <set>
#include <string>
#include <vector>

struct InventoryItem;

// Pictures of products that come with a game.
struct ProductContainer {
    struct ProductData {
        Resource<Artwork> productIcon;
        std::string productId;
        BOOST_DESCRIBE_CLASS(ProductData, (), (productIcon, productId), (), ())
    };
    std::vector<ProductData> productDatas;
    BOOST_DESCRIBE_CLASS(ProductContainer, (), (productDatas), (), ())
};

// Which item of each category the player wears, from run to run, and which this version of the game can show.
class ShopItemManager : public MonoSingleton<ShopItemManager> {
public:
    static constexpr const char* NOTHING = "default"; // worn until something is bought

    std::string GetEquippedItem(const std::string& category) const;
    void SetAvailableItem(const std::string& category, const std::string& clientID);
    bool IsItemAvailable(const std::string& category, const std::string& clientID) const; // complains if not

    const ProductContainer& GetProductContainer() const { return m_productContainer; }
    const std::vector<std::string>& Categories() const { return m_categories; }

protected:
    void Init() override;

private:
    void Equip(const InventoryItem& item, const std::string& category);

    ProductContainer m_productContainer;
    std::vector<std::string> m_categories;

    std::map<std::string, std::string> m_equippedItems;
    std::map<std::string, std::set<std::string>> m_availableItems;

    BOOST_DESCRIBE_CLASS(ShopItemManager, (MonoSingleton), (), (), (m_productContainer, m_categories))
};

// Something to see for an item of a shop: it is there while one of its items is worn. "default" stands for none.
class EquippableItem : public Component {
public:
    const std::vector<std::string>& ClientIDs() const { return m_clientIDs; }
    bool HasClientID(const std::string& clientID) const;
    void ItemEquipped(const std::string& clientID) { Owner()->SetActive(HasClientID(clientID)); }

private:
    std::vector<std::string> m_clientIDs;

    BOOST_DESCRIBE_CLASS(EquippableItem, (Component), (), (), (m_clientIDs))
};

// Lets the items below it come and go as the player wears them.
class EquippableItemManager : public Component {
public:
    void OnCreated() override;

private:
    void TakeChange(const InventoryItem& item, const std::string& category);

    std::string m_category;

    std::vector<Ref<EquippableItem>> m_allItems;

    BOOST_DESCRIBE_CLASS(EquippableItemManager, (Component), (), (), (m_category))
};
