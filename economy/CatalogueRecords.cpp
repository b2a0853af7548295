/*
 * Lookups on catalogue records that change nothing. Product answers what a purchase costs and
 * grants from its own lists, and Inventory reads a stored balance, which it also logs.
 */
#include "economy/CatalogueRecords.h"

#include "boot/Debugger.h"

int Product::GetCost(int index) const
{
    // std::ssize is signed, so a negative index is compared as it is. With two costs, 0 and 1 give
    // a price, and 2 or -1 gives -1.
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
    // Effects with the same code add up: 100 and 50 of "coin" give 150, and a code that isn't
    // granted gives 0.
    std::int64_t quantity = 0;
    for (const SideEffect& effect : sideEffects)
        if (effect.relatedCode == currencyCode)
            quantity += effect.quantity;
    return quantity;
}

std::int64_t Inventory::GetInventoryItemBalance(const std::string& code) const
{
    const auto held = balances.find(code);
    const std::int64_t balance = held == balances.end() ? 0 : held->second;
    Debugger::Log("GetInventoryItemBalance code: " + code, SharedSystems::MARKET);
    Debugger::Log("GetInventoryItemBalance verified balance: " + std::to_string(balance), SharedSystems::MARKET);
    return balance;
}
