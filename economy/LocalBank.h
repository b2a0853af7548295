#pragma once

#include "economy/BaseBank.h"

// A bank that simply stores each balance as a number. It needs no market, and shares no money with one.
class LocalBank : public BaseBank {
public:
    using BaseBank::BaseBank;

    void InitialiseBank() override;
    void AddMoney(std::int64_t money, const std::string& context, const std::string& rewardType,
                  const std::string& currencyID) override;
    void OverrideMoney(std::int64_t money, const std::string& currencyID) override;
    bool Purchase(std::int64_t cost, const std::string& description, const std::string& currencyID) override;
    std::int64_t FetchCurrentMoney(const std::string& currencyID) const override;
};
