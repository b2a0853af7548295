#pragma once

#include "boot/Debugger.h"
#include "engine/core/Event.h"

// What happens in the economy of coins and items.
struct MarketEvents {
    inline static Event<> InventoryFetched; // the item definitions are there
    inline static Event<> InventoryItemsFetched;
    inline static Event<> BankFetched;
    inline static Event<> CurrencyUpdated; // some balance may have changed

    static void SendInventoryItemsFetchedEvent() { Send(InventoryItemsFetched, "InventoryItemsFetched"); }
    static void SendBankFetchedEvent() { Send(BankFetched, "BankFetched"); } // for a bank that has to be fetched

private:
    static void Send(const Event<>& event, const char* name)
    {
        if (event.Count() > 0)
            Debugger::Log("Event " + std::string(name) + " sent", SharedSystems::MARKET);
        event.Raise();
    }
};
