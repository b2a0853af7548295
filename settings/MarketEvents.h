#pragma once

#include "engine/core/Event.h"

// What happens in the economy of coins and items.
struct MarketEvents {
    inline static Event<> InventoryFetched; // the item definitions are there
    inline static Event<> InventoryItemsFetched;
    inline static Event<> BankFetched;
    inline static Event<> CurrencyUpdated; // some balance may have changed
};
