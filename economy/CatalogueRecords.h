#pragma once

#include <boost/describe/class.hpp>

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

// What the economy deals in. The catalogue file names the members exactly like these fields.

struct ServerObjectDocument {
    virtual ~ServerObjectDocument() = default;

    // A kind of document for which it is true stays in a cache as it is, however new the next one.
    virtual bool DisableOverwriteCache() const { return false; }

    std::string objectID; // by which other documents refer to this one
    std::string objectType;
    std::int64_t deletedOn = 0;
    std::int64_t createdOn = 0;
    std::int64_t updatedOn = 0;
    bool isTempObject = false; // made here, and not known to any server yet
    bool writeToDisk = false; // by a cache that has files
    BOOST_DESCRIBE_CLASS(ServerObjectDocument, (), (objectID, objectType, deletedOn, createdOn, updatedOn), (), ())
};

struct Currencies {
    static constexpr const char* CURRENCY_COINS = "coin";
};

struct PurchaseRule : ServerObjectDocument {
    std::string productCode;
    int multiplier = 0;
    int quantity = 0;
    BOOST_DESCRIBE_CLASS(PurchaseRule, (ServerObjectDocument), (productCode, multiplier, quantity), (), ())
};

struct Currency : ServerObjectDocument {
    std::vector<PurchaseRule> purchaseRules;
    std::string name;
    std::string plural;
    std::string code; // what banks and the ledger call it
    int giftedAtRegistration = 0;
    std::string imageUrl;
    BOOST_DESCRIBE_CLASS(Currency, (ServerObjectDocument),
                         (purchaseRules, name, plural, code, giftedAtRegistration, imageUrl), (), ())
};

struct ProductCategory : ServerObjectDocument {
    std::string name;
    std::string code; // by which shops ask for its products
    BOOST_DESCRIBE_CLASS(ProductCategory, (ServerObjectDocument), (name, code), (), ())
};

struct Product : ServerObjectDocument {
    struct Cost {
        int value = 0;
        std::string relatedObjectType;
        std::string relatedCode; // the currency
        std::string id;
        BOOST_DESCRIBE_CLASS(Cost, (), (value, relatedObjectType, relatedCode, id), (), ())
    };
    struct SideEffect {
        int quantity = 0;
        std::string relatedObjectType; // "currency"; anything else is an inventory item
        std::string relatedCode;
        std::string relatedObjectID;
        BOOST_DESCRIBE_CLASS(SideEffect, (), (quantity, relatedObjectType, relatedCode, relatedObjectID), (), ())
    };
    struct ExtraData {
        std::string costUrl;
        bool costFacebookShare = false;
        bool costFacebookInvite = false;
        bool costFacebookLike = false;
        bool costTwitterFollow = false;
        int costChallengeCount = 0;
        int costPointCount = 0;
        int costStarCount = 0;
        int rewardVideoRequirement = 0;
        int levelUnlockRequirement = 0;
        BOOST_DESCRIBE_CLASS(ExtraData, (),
                             (costUrl, costFacebookShare, costFacebookInvite, costFacebookLike, costTwitterFollow,
                              costChallengeCount, costPointCount, costStarCount, rewardVideoRequirement,
                              levelUnlockRequirement),
                             (), ())
    };
    struct Descriptions {
        std::string description1;
        std::string description2;
        std::string description3;
        std::string description4;
        std::string bannerText1;
        std::string bannerText2;
        std::string rosetteText1;
        std::string rosetteText2;
        BOOST_DESCRIBE_CLASS(Descriptions, (),
                             (description1, description2, description3, description4, bannerText1, bannerText2,
                              rosetteText1, rosetteText2),
                             (), ())
    };

    std::string clientID; // the game's own name for it
    bool consumable = false;
    bool active = false;
    std::string code;
    std::string name;
    std::string imageUrl;
    std::string description;
    std::string description2;
    std::string description3;
    std::string localizedPrice;
    std::string category; // objectID of its ProductCategory
    std::string subcategory;
    std::string productType;
    int order = 0; // in shop lists
    std::vector<Cost> costs; // what one purchase takes
    std::vector<SideEffect> sideEffects; // and what it grants
    ExtraData extraData;
    Descriptions descriptions;
    bool showInShop = false;
    BOOST_DESCRIBE_CLASS(Product, (ServerObjectDocument),
                         (clientID, consumable, active, code, name, imageUrl, description, description2, description3,
                          localizedPrice, category, subcategory, productType, order, costs, sideEffects, extraData,
                          descriptions, showInShop),
                         (), ())

    // -1 and no currency if there is no such cost.
    int GetCost(int index = 0) const;
    std::string GetCostCurrency(int index = 0) const;
    // The codes of everything it grants, currencies among them.
    std::vector<std::string> GetInventoryItemCodes() const;
    std::int64_t GetCurrencyQuantity(std::string_view currencyCode) const;
};

struct ProductSpecialOffer : ServerObjectDocument {
    struct Trigger {
        std::string conditionType;
        std::int64_t value = 0;
        BOOST_DESCRIBE_CLASS(Trigger, (), (conditionType, value), (), ())
    };

    std::string productCode;
    std::string oldProductCode;
    std::string categoryID;
    std::string imageURL;
    std::string title;
    std::string subtitle;
    std::string body;
    std::string currentPricingDescriptor;
    std::string previousPricingDescriptor;
    std::vector<std::string> locations;
    std::vector<Trigger> triggers;
    int repeatCount = 0;
    std::int64_t cooldownTimer = 0;
    int cooldownSessions = 0;
    int cooldownBoots = 0;
    BOOST_DESCRIBE_CLASS(ProductSpecialOffer, (ServerObjectDocument),
                         (productCode, oldProductCode, categoryID, imageURL, title, subtitle, body,
                          currentPricingDescriptor, previousPricingDescriptor, locations, triggers, repeatCount,
                          cooldownTimer, cooldownSessions, cooldownBoots),
                         (), ())
};

struct InventoryItem : ServerObjectDocument {
    std::string name;
    std::string description;
    bool consumable = false;
    std::string categoryID; // objectID of its InventoryCategory
    std::string groupId; // objectID of its InventoryGroup
    std::string imageURL;
    std::string code; // what the ledger and side effects call it
    std::string clientID; // the game's own name for it
    int maxQuantity = 0;
    std::vector<PurchaseRule> purchaseRules;
    std::string itemRarityID; // objectID of its ItemRarity
    BOOST_DESCRIBE_CLASS(InventoryItem, (ServerObjectDocument),
                         (name, description, consumable, categoryID, groupId, imageURL, code, clientID, maxQuantity,
                          purchaseRules, itemRarityID),
                         (), ())
};

struct InventoryGroup : ServerObjectDocument {
    std::string name;
    std::string description;
    bool consumable = false;
    std::string code;
    std::string imageURL;
    BOOST_DESCRIBE_CLASS(InventoryGroup, (ServerObjectDocument), (name, description, consumable, code, imageURL), (),
                         ())
};

struct InventoryCategory : ServerObjectDocument {
    std::string name;
    std::string code;
    BOOST_DESCRIBE_CLASS(InventoryCategory, (ServerObjectDocument), (name, code), (), ())
};

// What a player had when the publisher's server kept it.
struct Inventory : ServerObjectDocument {
    std::string playerID;
    std::map<std::string, std::int64_t> balances; // by the code of the item
    BOOST_DESCRIBE_CLASS(Inventory, (ServerObjectDocument), (playerID, balances), (), ())

    std::int64_t GetInventoryItemBalance(const std::string& code) const;
};

struct Bank : ServerObjectDocument {
    std::map<std::string, std::int64_t> balances; // by the code of the currency
    BOOST_DESCRIBE_CLASS(Bank, (ServerObjectDocument), (balances), (), ())
};

struct InventoryTransaction : ServerObjectDocument {
    std::string itemCode;
    int newQuantity = 0;
    int originalQuantity = 0;
    BOOST_DESCRIBE_CLASS(InventoryTransaction, (ServerObjectDocument), (itemCode, newQuantity, originalQuantity), (),
                         ())
};

struct InventoryConsumptionOperation : ServerObjectDocument {
    std::string itemCode;
    int consumeCount = 0;
    bool consumptionSuccessful = false;
    std::vector<InventoryTransaction> transactions;
    BOOST_DESCRIBE_CLASS(InventoryConsumptionOperation, (ServerObjectDocument),
                         (itemCode, consumeCount, consumptionSuccessful, transactions), (), ())
};

struct ItemRarity : ServerObjectDocument {
    std::string name;
    std::string description;
    std::string code;
    float weight = 0;
    int payback = 0;
    BOOST_DESCRIBE_CLASS(ItemRarity, (ServerObjectDocument), (name, description, code, weight, payback), (), ())
};
