/*
 * Answers what the player has and can afford, and carries out purchases on the device. Money is
 * read from the ledger alone; items come from the ledger together with the old inventory, which
 * the constructor reads once and nothing here changes later. BuyProduct ties these together: it
 * checks the price, books goods and costs within one step, and then reports through the callback.
 */
#include "economy/TilbaMarketManager.h"

#include "boot/Debugger.h"
#include "economy/MarketEvents.h"
#include "savedata/SdkBuckets.h"

#include <algorithm>
#include <map>

namespace {

void LogMarket(const std::string& text)
{
    Debugger::Log(text, SharedSystems::MARKET);
}

} // namespace

TilbaMarketManager::TilbaMarketManager(SaveDataManager& saveData, std::string_view catalogue)
    : IMarketServer(catalogue)
    , m_ledger(saveData)
{
    // Loaded before the events, so that a listener asking what the player owns gets the old items
    // too.
    m_legacyInventory.balances = ServerCacheUtils::GetBalances(ServerCacheUtils::INVENTORY);
    MarketEvents::CurrencyUpdated.Raise();
    MarketEvents::InventoryFetched.Raise();
    MarketEvents::SendInventoryItemsFetchedEvent();
}

void TilbaMarketManager::RegisterBuckets(SaveDataManager& saveData)
{
    saveData.RegisterBucket<BucketSpecialOffer>();
    saveData.RegisterBucket<BucketMutationHistory>();
    saveData.RegisterBucket<BucketLastMutationIndex>();
}

std::int64_t TilbaMarketManager::GetBalanceForCurrency(const std::string& currencyCode) const
{
    // A sum below zero is reported and then counted as none: -30 reads as 0.
    const std::int64_t balance = m_ledger.GetBankMutation(currencyCode);
    Debugger::Assert(balance >= 0, "balance for currency: " + currencyCode + ", has dropped below 0");
    return std::max<std::int64_t>(balance, 0);
}

void TilbaMarketManager::DoCurrencyTransaction(const std::string& currencyCode, std::int64_t amount,
                                               std::string description)
{
    m_ledger.DoBankTransaction(currencyCode, amount, std::move(description));
}

bool TilbaMarketManager::PlayerOwnsInventoryItem(const InventoryItem& item) const
{
    LogMarket("GetPlayerOwnsInventoryItem code: " + item.code);
    return Owns(item.code);
}

std::int64_t TilbaMarketManager::GetPlayerInventoryQuantityOfInventoryItem(const InventoryItem& item) const
{
    // The old balance stays as it was, so items used since then show as a negative sum in the
    // ledger: 3 old ones and -1 booked leave 2.
    return m_legacyInventory.GetInventoryItemBalance(item.code) + m_ledger.GetInventoryMutation(item.code);
}

bool TilbaMarketManager::Owns(const std::string& itemCode) const
{
    return m_legacyInventory.GetInventoryItemBalance(itemCode) != 0 || m_ledger.GetInventoryItemBalance(itemCode) != 0;
}

void TilbaMarketManager::DoInventoryTransaction(const InventoryItem& item, std::int64_t count)
{
    m_ledger.DoInventoryTransaction(item.code, count);
}

bool TilbaMarketManager::HasPurchasedProduct(const Product& product) const
{
    LogMarket("HasPurchasedProduct code: " + product.code);
    // all_of is true for an empty list, so a product without side effects needs its own test. For
    // the others, owning the item of every effect is enough; quantities are not compared.
    return !product.sideEffects.empty()
        && std::ranges::all_of(product.sideEffects, [this](const Product::SideEffect& effect) {
               const std::string& code = effect.relatedCode;
               LogMarket("HasPurchasedProduct() code: " + code);
               LogMarket("HasPurchasedProduct() m_mutationHistoryManager.GetInventoryItemBalance(code): "
                         + std::to_string(m_ledger.GetInventoryItemBalance(code)));
               const bool hasLegacy = !m_legacyInventory.balances.empty();
               LogMarket(std::string("HasPurchasedProduct() inventory == null: ") + (hasLegacy ? "False" : "True"));
               if (hasLegacy)
                   LogMarket(std::string("HasPurchasedProduct() inventory.GetInventoryItemBalance(code) == 0: ")
                             + (m_legacyInventory.GetInventoryItemBalance(code) == 0 ? "True" : "False"));
               return Owns(code);
           });
}

bool TilbaMarketManager::HasPurchasedProductWithClientID(std::string_view clientID) const
{
    const Product* const product = GetCatalogue().GetProductWithClientID(clientID);
    Debugger::Assert(product, "Unable to get product from clientID: " + std::string(clientID));
    // An unknown ID counts as not purchased.
    return product && HasPurchasedProduct(*product);
}

bool TilbaMarketManager::CanAffordProduct(const Product& product) const
{
    std::map<std::string, std::int64_t> price; // by currency: two costs in coins are one
    // Two costs of 60 coins need 120; tested one by one, both would pass with a balance of 100.
    // Costs without a code are skipped, and if no others remain the product can't be afforded. A
    // cost of 0 with a code still counts as a price.
    for (const Product::Cost& cost : product.costs)
        if (!cost.relatedCode.empty())
            price[cost.relatedCode] += cost.value;
    return !price.empty() && std::ranges::all_of(price, [this](const auto& part) {
        return GetBalanceForCurrency(part.first) >= part.second;
    });
}

// The callback is not called for a null product or while another purchase runs, so a caller must
// not wait for it then.
void TilbaMarketManager::BuyProduct(const Product* product, PurchaseCallback finished)
{
    if (!product)
        return;
    LogMarket("BuyProduct " + product->code);
    Debugger::LeaveTrail("Purchase initiated for product " + product->code);
    if (m_purchaseInProgress) {
        Debugger::Error("Another purchase still in progress, aborting purchase of " + product->code);
        return;
    }
    if (!CanAffordProduct(*product)) {
        finished(nullptr, PurchaseResult::CANNOT_AFFORD);
        return;
    }
    const SaveDataManager::Step purchase;
    // Bookings raise events, and a listener may ask for another purchase while this one is half
    // booked; the flag turns it away.
    m_purchaseInProgress = true;
    for (const Product::SideEffect& effect : product->sideEffects) {
        if (effect.relatedObjectType == "currency")
            m_ledger.DoBankTransaction(effect.relatedCode, effect.quantity, "none");
        else
            m_ledger.DoInventoryTransaction(effect.relatedCode, effect.quantity);
    }
    for (const Product::Cost& cost : product->costs)
        m_ledger.DoBankTransaction(cost.relatedCode, -std::int64_t{cost.value}, product->name);
    // Cleared before the callback, which may thus start the next purchase. The step is still open
    // then and ends on return.
    m_purchaseInProgress = false;
    finished(product, PurchaseResult::SUCCESS);
}
