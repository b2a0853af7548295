#pragma once

#include "economy/IMarketServer.h"
#include "economy/MutationHistoryManager.h"
#include "economy/ServerCacheUtils.h"

// The market that lives on this device. What there is to buy stands in the catalogue, what the player has in the
// ledger; both are loaded once at the start.
class TilbaMarketManager : public IMarketServer {
public:
    TilbaMarketManager(SaveDataManager& saveData, std::string_view catalogue);

    // Before the save data loads.
    static void RegisterBuckets(SaveDataManager& saveData);

    std::int64_t GetBalanceForCurrency(const std::string& currencyCode) const override;
    void DoCurrencyTransaction(const std::string& currencyCode, std::int64_t amount, std::string description) override;

    bool PlayerOwnsInventoryItem(const InventoryItem& item) const override;
    std::int64_t GetPlayerInventoryQuantityOfInventoryItem(const InventoryItem& item) const override;
    void DoInventoryTransaction(const InventoryItem& item, std::int64_t count) override;

    bool HasPurchasedProduct(const Product& product) const override;
    bool HasPurchasedProductWithClientID(std::string_view clientID) const override;
    bool CanAffordProduct(const Product& product) const override;
    void BuyProduct(const Product* product, PurchaseCallback finished) override;

private:
    bool Owns(const std::string& itemCode) const;

    MutationHistoryManager m_ledger;
    Inventory m_legacyInventory; // of a time before the ledger
    bool m_purchaseInProgress = false;
};
