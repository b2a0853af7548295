/*
 * Reads the economy's objects from one JSON text into a typed list for each sort, and answers
 * questions by searching those lists. The constructor hands each object to Add, which picks the
 * list by objectType; an object that can't be read costs only itself. Records refer to each other
 * by objectID, while callers mostly ask by code, so some questions take two searches. The pointers
 * returned lead into the catalogue's own lists and are good only as long as those are.
 */
#include "economy/Catalogue.h"

#include "boot/Debugger.h"
#include "engine/fields/Json.h"
#include "engine/fields/Values.h"

#include <boost/json.hpp>

#include <algorithm>

namespace json = boost::json;

namespace {

// Searches from the front, so the first of several matches wins. The list must outlive the
// pointer, which is null if nothing matches.
template <class T, class Member> const T* Find(const std::vector<T>& list, Member member, std::string_view value)
{
    const auto found = std::ranges::find(list, value, member);
    return found == list.end() ? nullptr : &*found;
}

template <class T, class Test> std::vector<const T*> Choose(const std::vector<T>& list, Test test)
{
    std::vector<const T*> chosen;
    for (const T& entry : list)
        if (test(entry))
            chosen.push_back(&entry);
    return chosen;
}

} // namespace

Catalogue::Catalogue(std::string_view text, std::vector<std::string>* unknown)
{
    Debugger::Log("GetProductsFromBake() ", SharedSystems::MARKET);
    // Stays empty if the text can't be parsed or has no cacheObjects; the loop below then has
    // nothing to do.
    json::object objects;
    try {
        objects = ParseJson(text).as_object().at("cacheObjects").as_object();
    } catch (const std::exception& error) {
        Debugger::Error(std::string("The catalogue can't be read, so there is nothing to buy: ") + error.what());
    }
    for (const auto& [id, object] : objects) {
        // Caught for each object, so that those after a bad one are still read.
        try {
            Add(object, unknown);
        } catch (const std::exception& error) {
            Debugger::Error("Catalogue object " + std::string(id) + " can't be read: " + error.what());
        }
    }
    Debugger::Log("Loaded currencies: " + std::to_string(m_currencies.size()), SharedSystems::MARKET);
}

void Catalogue::Add(const json::value& object, std::vector<std::string>* unknown)
{
    // Takes the record's type from the list it is given. The record is added only once it is read
    // in full and its objectID is new, so a failure leaves the list as it was.
    const auto read = [&](auto& list) {
        Reading reading{nullptr, unknown};
        typename std::decay_t<decltype(list)>::value_type record;
        ValueTypeOf<decltype(record)>().read(object, &record, reading);
        // Ids are compared within one list only: a second product "a" is refused, a currency "a"
        // beside it is not. Records without an id are not compared.
        if (!record.objectID.empty() && Find(list, &ServerObjectDocument::objectID, record.objectID))
            throw ReadError("another has its objectID");
        list.push_back(std::move(record));
    };
    // An object without a type is passed over silently; a type that isn't a string throws and is
    // logged by the constructor.
    const json::value* const type = object.as_object().if_contains("objectType");
    if (!type)
        return;
    const json::string& name = type->as_string();
    if (name == "product") {
        read(m_products);
        // back() is the product just read: had it been refused, the exception would have skipped
        // these lines.
        Debugger::Log("Tilba product code: " + m_products.back().code, SharedSystems::MARKET);
        Debugger::Log("Tilba product productType: " + m_products.back().productType, SharedSystems::MARKET);
    } else if (name == "product_category")
        read(m_productCategories);
    else if (name == "product_special_offer")
        read(m_specialOffers);
    else if (name == "currency")
        read(m_currencies);
    else if (name == "inventory_item")
        read(m_inventoryItems);
    else if (name == "inventory_group")
        read(m_inventoryGroups);
    else if (name == "inventory_category" || name == "inventory_item_category")
        read(m_inventoryCategories);
    else if (name == "item_rarity")
        read(m_itemRarities);
    else if (unknown && name != "base_inventory") // which the game keeps nothing of
        unknown->push_back("objectType/" + std::string(name));
}

const Product* Catalogue::GetProductWithCode(std::string_view code) const
{
    return Find(m_products, &Product::code, code);
}

const Product* Catalogue::GetProductWithClientID(std::string_view clientID) const
{
    return Find(m_products, &Product::clientID, clientID);
}

std::vector<const Product*> Catalogue::GetAllShopProducts(bool includeInactive) const
{
    auto products = Choose(m_products, [&](const Product& p) { return p.showInShop && (p.active || includeInactive); });
    // Stable, so that products of equal order stay as the text has them: A, B and C with orders 2,
    // 1, 1 come out as B, C, A.
    std::ranges::stable_sort(products, {}, &Product::order);
    return products;
}

std::vector<const Product*> Catalogue::GetAllShopProducts(std::string_view categoryCode, bool includeInactive) const
{
    // An empty catalogue has no shelves either, and isn't worth an error at each call. An unknown
    // shelf is only logged; the result is then empty.
    if (HasProducts() && !Find(m_productCategories, &ProductCategory::code, categoryCode))
        Debugger::Error("the catalogue has no shelf \"" + std::string(categoryCode) + "\"");
    auto products = GetAllShopProducts(includeInactive);
    // A product names its category by objectID, but the caller gives a code. Comparing codes also
    // brings together categories that share one, and drops products whose category isn't known.
    std::erase_if(products, [&](const Product* product) {
        const ProductCategory* const category =
            Find(m_productCategories, &ProductCategory::objectID, product->category);
        return !category || category->code != categoryCode;
    });
    return products;
}

const Currency* Catalogue::GetCurrencyWithCode(std::string_view code) const
{
    return Find(m_currencies, &Currency::code, code);
}

const InventoryItem* Catalogue::GetInventoryItem(std::string_view code) const
{
    return Find(m_inventoryItems, &InventoryItem::code, code);
}

const InventoryItem* Catalogue::GetInventoryItemWithClientID(std::string_view clientID) const
{
    return Find(m_inventoryItems, &InventoryItem::clientID, clientID);
}

const InventoryGroup* Catalogue::GetInventoryItemGroupWithGroupID(std::string_view groupID) const
{
    return Find(m_inventoryGroups, &InventoryGroup::objectID, groupID);
}

std::string Catalogue::GetCategoryCode(std::string_view categoryID) const
{
    const InventoryCategory* const category = Find(m_inventoryCategories, &InventoryCategory::objectID, categoryID);
    return category ? category->code : "";
}

std::vector<const InventoryItem*> Catalogue::GetInventoryItemsByCategory(std::string_view categoryID) const
{
    // An id that no category has gives an empty list, even if items carry it.
    const bool known = Find(m_inventoryCategories, &InventoryCategory::objectID, categoryID);
    return Choose(m_inventoryItems, [&](const InventoryItem& item) { return known && item.categoryID == categoryID; });
}

std::vector<const InventoryItem*> Catalogue::GetInventoryItemsByRarity(std::string_view rarityCode) const
{
    // Searched from the back, so the last rarity with the code counts: if r1 and r2 are both
    // "rare", only the items of r2 are chosen.
    const auto rarity =
        std::ranges::find(m_itemRarities.rbegin(), m_itemRarities.rend(), rarityCode, &ItemRarity::code);
    return Choose(m_inventoryItems, [&](const InventoryItem& item) {
        // The test for rend comes first, because there is no rarity to read when the code is
        // unknown.
        return rarity != m_itemRarities.rend() && item.itemRarityID == rarity->objectID;
    });
}

const ItemRarity* Catalogue::GetInventoryItemRarietyWithID(std::string_view rarityID) const
{
    return Find(m_itemRarities, &ItemRarity::objectID, rarityID);
}

const ItemRarity* Catalogue::GetInventoryItemRarietyWithClientID(std::string_view itemClientID) const
{
    // An item whose rarity is unknown doesn't end the search: a later item with the same clientID
    // can still give the answer.
    for (const InventoryItem& item : m_inventoryItems)
        if (const ItemRarity* const rarity = GetInventoryItemRarietyWithID(item.itemRarityID);
            rarity && item.clientID == itemClientID)
            return rarity;
    return nullptr;
}
