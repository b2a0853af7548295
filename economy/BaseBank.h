#pragma once

#include "boot/QXConfig.h"
#include "engine/core/Event.h"

#include <cstdint>
#include <map>
#include <string>

// The player's money, one balance for each currency. The one place where the game earns, spends and reads it. Every
// change is announced as GameCoreEvents::MoneyValueChanged, inside the call that made it, and saved at once: what a
// purse has shown is never lost. Who also changes what the money was for does both in one SaveDataManager::Step.
class BaseBank {
public:
    // One booking as analytics reports it.
    struct Transaction {
        std::string eventType;
        std::int64_t money = 0;
        std::int64_t total = 0;
        std::string context;
        std::string rewardType;
    };
    static constexpr const char* EARNED_CONTEXT = "currency_earned";
    static constexpr const char* PURCHASE_CONTEXT = "purchase";
    static constexpr const char* OVERRIDE_CONTEXT = "override";

    explicit BaseBank(const GameplayConfig& config);
    virtual ~BaseBank();
    BaseBank(const BaseBank&) = delete;
    BaseBank& operator=(const BaseBank&) = delete;

    // From here on the bank announces and reports, until it is disposed of.
    virtual void InitialiseBank();
    virtual void Dispose();

    virtual void AddMoney(std::int64_t money, const std::string& context, const std::string& rewardType,
                          const std::string& currencyID) = 0;
    virtual void OverrideMoney(std::int64_t money, const std::string& currencyID) = 0;
    // Takes the cost if the balance covers it, and tells whether it did.
    virtual bool Purchase(std::int64_t cost, const std::string& description, const std::string& currencyID) = 0;
    virtual std::int64_t FetchCurrentMoney(const std::string& currencyID) const = 0;

    bool CanAfford(std::int64_t cost, const std::string& currencyID) const;
    const std::string& GetGameRewardCurrencyID() const { return m_config.m_gameRewardCurrencyID; }
    std::int64_t GetMoneyEarnedOnCurrentStage(const std::string& currencyID) const;

    // For analytics: each booking, and each announced change of a balance with its currency and difference.
    Event<const Transaction&> OnTransaction;
    Event<const std::string&, std::int64_t> OnBalanceChanged;

protected:
    // Sums are made wider than money is, and cut back to the most that it can hold: it never wraps around.
    using Wide = __int128;
    static std::int64_t Clamp(Wide money);

    const GameplayConfig& Config() const { return m_config; }

private:
    void RememberStartOfStage();
    void TakeNewBalance(std::int64_t newBalance, const std::string& currencyID, std::int64_t difference);

    const GameplayConfig m_config;
    std::map<std::string, std::int64_t> m_moneyAtStartOfStage;
    std::map<std::string, std::int64_t> m_newBankValue;
};
