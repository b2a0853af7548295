/*
 * Listens to the game's events, saves when money changes, and keeps the balances from which the
 * earnings of a stage are worked out. InitialiseBank begins the listening and Dispose ends it.
 */
#include "economy/BaseBank.h"

#include "progress/GameCoreEvents.h"
#include "savedata/SaveDataManager.h"

#include <algorithm>
#include <limits>

BaseBank::BaseBank(const GameplayConfig& config)
    : m_config(config)
{
}

BaseBank::~BaseBank()
{
    BaseBank::Dispose();
}

void BaseBank::InitialiseBank()
{
    GameCoreEvents::GameStarted += {this, &BaseBank::RememberStartOfStage};
    GameCoreEvents::MoneyValueChanged += {this, &BaseBank::TakeNewBalance};
}

void BaseBank::Dispose()
{
    GameCoreEvents::GameStarted -= {this, &BaseBank::RememberStartOfStage};
    GameCoreEvents::MoneyValueChanged -= {this, &BaseBank::TakeNewBalance};
}

bool BaseBank::CanAfford(std::int64_t cost, const std::string& currencyID) const
{
    return FetchCurrentMoney(currencyID) >= cost;
}

// The balance now less the one at the start: 100 and then 250 give 150, and spending can make it
// negative. A currency missing from either map gives 0.
std::int64_t BaseBank::GetMoneyEarnedOnCurrentStage(const std::string& currencyID) const
{
    const auto start = m_moneyAtStartOfStage.find(currencyID);
    const auto now = m_newBankValue.find(currencyID);
    if (start == m_moneyAtStartOfStage.end() || now == m_newBankValue.end())
        return 0;
    return Clamp(Wide{now->second} - start->second);
}

// One more than the largest std::int64_t becomes that largest value; the cast alone would not keep
// it.
std::int64_t BaseBank::Clamp(Wide money)
{
    using Limits = std::numeric_limits<std::int64_t>;
    return static_cast<std::int64_t>(std::clamp<Wide>(money, Limits::min(), Limits::max()));
}

void BaseBank::RememberStartOfStage()
{
    m_moneyAtStartOfStage[""] = FetchCurrentMoney("");
    m_newBankValue = m_moneyAtStartOfStage;
}

void BaseBank::TakeNewBalance(std::int64_t, const std::string& currencyID, std::int64_t difference)
{
    SaveDataManager::Current().Save(true);
    m_newBankValue[currencyID] = FetchCurrentMoney(currencyID);
    // Raised last, so that a listener already finds the new balance in
    // GetMoneyEarnedOnCurrentStage.
    OnBalanceChanged.Raise(currencyID, difference);
}
