/*
 * Lets the game earn, spend and set money while the market's ledger holds the balances. Changes go
 * through Book; the ledger then raises CurrencyUpdated, and AnnounceChanges compares each watched
 * currency with its last known balance and raises MoneyValueChanged. InitialiseBank fills that
 * list and connects the handlers, so it must run before the first booking; Dispose disconnects
 * them.
 */
#include "economy/TilbaBank.h"

#include "boot/CoreEvents.h"
#include "boot/Riredara.h"
#include "economy/IMarketServer.h"
#include "economy/MarketEvents.h"
#include "progress/GameCoreEvents.h"
#include "savedata/SaveDataManager.h"

#include <algorithm>

TilbaBank::~TilbaBank()
{
    TilbaBank::Dispose();
}

void TilbaBank::InitialiseBank()
{
    MarketEvents::CurrencyUpdated += {this, &TilbaBank::AnnounceChanges};
    CoreEvents::OnBucketDataUpdated += {this, &TilbaBank::TakeRestoredBalances};

    for (const std::string& code : Config().m_tilbaBankCurrencies)
        m_currencies.push_back({code});
    if (!std::ranges::count(m_currencies, GetGameRewardCurrencyID(), &Watched::code))
        m_currencies.push_back({GetGameRewardCurrencyID()});
    // Taken before the first event, so that a booking made by a listener is measured against the
    // real balance and not against 0. The events below give the whole balance as the change: 500
    // coins are announced as up by 500.
    TakeRestoredBalances();
    for (const auto& [code, money] : m_currencies)
        GameCoreEvents::MoneyValueChanged.Raise(money, code, money);
    BaseBank::InitialiseBank(); // hears only of what changes from here on: what the player has is earned already
}

void TilbaBank::Dispose()
{
    MarketEvents::CurrencyUpdated -= {this, &TilbaBank::AnnounceChanges};
    CoreEvents::OnBucketDataUpdated -= {this, &TilbaBank::TakeRestoredBalances};
    BaseBank::Dispose();
}

const std::string& TilbaBank::OrDefault(const std::string& currencyID) const
{
    return currencyID.empty() ? GetGameRewardCurrencyID() : currencyID;
}

std::int64_t TilbaBank::FetchCurrentMoney(const std::string& currencyID) const
{
    const IMarketServer* const market = Riredara::TilbaMarket.Get(); // null while it is made anew
    return market ? market->GetBalanceForCurrency(OrDefault(currencyID)) : 0;
}

void TilbaBank::AddMoney(std::int64_t money, const std::string& context, const std::string& rewardType,
                         const std::string& currencyID)
{
    Book(OrDefault(currencyID), money, context);
    OnTransaction.Raise({EARNED_CONTEXT, money, FetchCurrentMoney(currencyID), context, rewardType});
}

void TilbaBank::OverrideMoney(std::int64_t money, const std::string& currencyID)
{
    static constexpr const char* OVERRIDE_MONEY_DESCRIPTION = "OverrideMoney";
    const SaveDataManager::Step change;
    const std::string& code = OrDefault(currencyID);
    // The balance is set by booking it down to 0 and then up: from 300 to 1000 takes -300 and
    // +1000, and watchers hear of both.
    Book(code, -FetchCurrentMoney(code), OVERRIDE_MONEY_DESCRIPTION);
    Book(code, money, OVERRIDE_MONEY_DESCRIPTION);
    OnTransaction.Raise({OVERRIDE_CONTEXT, money, money, "", ""});
}

bool TilbaBank::Purchase(std::int64_t cost, const std::string& description, const std::string& currencyID)
{
    if (!CanAfford(cost, currencyID))
        return false;
    const std::int64_t change = Clamp(-Wide{cost});
    // Raised before the booking, unlike in AddMoney, so the remaining balance is worked out: 500
    // less 120 is 380. After Book the cost would be taken off twice.
    OnTransaction.Raise({PURCHASE_CONTEXT, change, Clamp(Wide{FetchCurrentMoney(currencyID)} + change), "", ""});
    Book(OrDefault(currencyID), change, description);
    return true;
}

void TilbaBank::Book(const std::string& code, std::int64_t amount, const std::string& description)
{
    const SaveDataManager::Step booking;
    IMarketServer& market = *Riredara::TilbaMarket;
    const std::int64_t before = FetchCurrentMoney(code);
    // The ledger cuts what one record can't hold. What goes out is there, and goes in parts.
    constexpr std::int64_t MostPerRecord = INT32_MAX;
    // 5,000,000,000 going out becomes two records of 2,147,483,647 and a last one of 705,032,706.
    // The loop also ends once the balance is used up.
    for (; amount < -MostPerRecord && FetchCurrentMoney(code) > 0; amount += MostPerRecord)
        market.DoCurrencyTransaction(code, -MostPerRecord, description);
    market.DoCurrencyTransaction(code, amount, description);
    if (std::ranges::count(m_currencies, code, &Watched::code))
        return; // announced by now
    Debugger::Warning("CurrencyID not found in the m_currencies array. Make sure to include all currencies used.",
                      SharedSystems::GAME_CORE);
    // An unwatched currency gets one event for all parts together.
    if (const std::int64_t now = FetchCurrentMoney(code); now != before)
        GameCoreEvents::MoneyValueChanged.Raise(now, code, now - before);
}

// The ledger calls this after every booking, whoever made it.
void TilbaBank::AnnounceChanges()
{
    for (Watched& currency : m_currencies) {
        // Stored before the event, so that if a listener books again, the nested call doesn't
        // announce this change twice.
        const std::int64_t before = std::exchange(currency.money, FetchCurrentMoney(currency.code));
        if (currency.money != before)
            GameCoreEvents::MoneyValueChanged.Raise(currency.money, currency.code, currency.money - before);
    }
}

// What comes back from the cloud was not earned now, so nobody is told; displays read again by themselves.
void TilbaBank::TakeRestoredBalances()
{
    // Otherwise the next booking would carry the restored sum: with 100 known, 900 restored and 50
    // added, listeners would hear of 850, not 50.
    for (Watched& currency : m_currencies)
        currency.money = FetchCurrentMoney(currency.code);
}
