#pragma once

#include "settings/Catalogue.h"
#include "settings/MutationHistoryManager.h"
#include "settings/ServerCacheUtils.h"

#include <cstdint>
#include <functional>
#include <string>

enum class PurchaseResult { NONE = 0, SUCCESS = 1, CANNOT_AFFORD = 3, ERROR = 4 };

// The economy of coins and items: what the player owns, and buying more of it. What there is to buy stands in the
// catalogue, what the player has in the ledger; both are loaded once at the start.
class TilbaMarketManager {
public:
    TilbaMarketManager(SaveDataManager& saveData, std::string_view catalogue);

    // Before the save data loads.
    static void RegisterBuckets(SaveDataManager& saveData);

    const Catalogue& GetCatalogue() const { return m_catalogue; }

    // Never below 0.
    std::int64_t GetBalanceForCurrency(const std::string& currencyCode) const;
    void DoCurrencyTransaction(const std::string& currencyCode, std::int64_t amount, std::string description);

    bool PlayerOwnsInventoryItem(const InventoryItem& item) const;
    std::int64_t GetPlayerInventoryQuantityOfInventoryItem(const InventoryItem& item) const;
    void DoInventoryTransaction(const InventoryItem& item, std::int64_t count);

    // Whether the player has everything that the product gives.
    bool HasPurchasedProduct(const Product& product) const;
    bool HasPurchasedProductWithClientID(std::string_view clientID) const;
    // A product without a price in some currency is for nobody.
    bool CanAffordProduct(const Product& product) const;

    using PurchaseCallback = Callback<const Product*, PurchaseResult>;
    // Pays in coins. The callback comes inside the call; it hears of no product if the player can't afford it. While a
    // purchase is in progress, another is refused without an answer.
    void BuyProduct(const Product* product, PurchaseCallback finished);

    // Whether one is shown now; also over another pop-up, if that is allowed. Empty if nobody makes offers.
    std::function<bool(const std::string& location, bool allowOverOtherPopups)> TryToShowSpecialOfferAtLocation;

private:
    std::int64_t CountLegacyItems(const std::string& itemCode) const;
    bool Owns(const std::string& itemCode) const;

    Catalogue m_catalogue;
    MutationHistoryManager m_ledger;
    const ServerCacheUtils::Balances m_legacyInventory; // of a time before the ledger
    bool m_purchaseInProgress = false;
};
