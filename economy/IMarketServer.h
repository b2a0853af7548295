#pragma once

#include "economy/Catalogue.h"
#include "engine/core/Callback.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

enum class PurchaseResult { NONE = 0, SUCCESS = 1, CANNOT_AFFORD = 3, ERROR = 4 };

// The economy of coins and items: what there is to buy, what the player owns, and buying more of it.
//
// This class is what a program without a market has: nothing is for sale, and the player owns nothing. The market
// manager derives from it.
class IMarketServer {
public:
    IMarketServer() = default;
    virtual ~IMarketServer() = default;
    IMarketServer(const IMarketServer&) = delete;
    IMarketServer& operator=(const IMarketServer&) = delete;

    const Catalogue& GetCatalogue() const { return m_catalogue; }

    // Never below 0.
    virtual std::int64_t GetBalanceForCurrency(const std::string& /*currencyCode*/) const { return 0; }
    virtual void DoCurrencyTransaction(const std::string& /*currencyCode*/, std::int64_t /*amount*/,
                                       std::string /*description*/)
    {
    }

    virtual bool PlayerOwnsInventoryItem(const InventoryItem&) const { return false; }
    virtual std::int64_t GetPlayerInventoryQuantityOfInventoryItem(const InventoryItem&) const { return 0; }
    virtual void DoInventoryTransaction(const InventoryItem&, std::int64_t /*count*/) { }

    // Whether the player has everything that the product gives.
    virtual bool HasPurchasedProduct(const Product&) const { return false; }
    virtual bool HasPurchasedProductWithClientID(std::string_view /*clientID*/) const { return false; }
    // A product without a price in some currency is for nobody.
    virtual bool CanAffordProduct(const Product&) const { return false; }

    using PurchaseCallback = Callback<const Product*, PurchaseResult>;
    // Pays in coins. The callback comes inside the call; it hears of no product if the player can't afford it. While a
    // purchase is in progress, another is refused without an answer.
    virtual void BuyProduct(const Product*, PurchaseCallback finished) { finished(nullptr, PurchaseResult::NONE); }

    // Whether one is shown now; also over another pop-up, if that is allowed.
    bool TryToShowSpecialOfferAtLocation(const std::string& location, bool allowOverOtherPopups) const
    {
        return ShowSpecialOffer && ShowSpecialOffer(location, allowOverOtherPopups);
    }
    std::function<bool(const std::string& location, bool allowOverOtherPopups)> ShowSpecialOffer; // by who makes offers

    virtual void DoOnApplicationPause(bool /*paused*/) { }

protected:
    explicit IMarketServer(std::string_view catalogue)
        : m_catalogue(catalogue)
    {
    }

private:
    const Catalogue m_catalogue;
};
