/*
 * Looks up a product's costs by position and its side effects by code, with a neutral answer where
 * nothing fits.
 */
#include "settings/CatalogueRecords.h"

int Product::GetCost(int index) const
{
    return index >= 0 && index < std::ssize(costs) ? costs[index].value : -1;
}

std::string Product::GetCostCurrency(int index) const
{
    return index >= 0 && index < std::ssize(costs) ? costs[index].relatedCode : "";
}

std::vector<std::string> Product::GetInventoryItemCodes() const
{
    std::vector<std::string> codes;
    for (const SideEffect& effect : sideEffects)
        codes.push_back(effect.relatedCode);
    return codes;
}

std::int64_t Product::GetCurrencyQuantity(std::string_view currencyCode) const
{
    std::int64_t quantity = 0;
    // Several effects may share a code, so all are added up: 100 and 50 give 150, and none gives
    // 0.
    for (const SideEffect& effect : sideEffects)
        if (effect.relatedCode == currencyCode)
            quantity += effect.quantity;
    return quantity;
}
