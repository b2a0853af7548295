#pragma once

#include "economy/BaseBank.h"

// A bank without numbers of its own: the market's ledger books every change, and a balance is what the ledger adds up
// to. Changes that others book there, such as purchases in a shop, are announced too.
class TilbaBank : public BaseBank {
public:
    using BaseBank::BaseBank;
    ~TilbaBank() override;

    void InitialiseBank() override;
    void Dispose() override;

    // No currency means the one in which the game pays.
    void AddMoney(std::int64_t money, const std::string& context, const std::string& rewardType,
                  const std::string& currencyID) override;
    void OverrideMoney(std::int64_t money, const std::string& currencyID) override;
    bool Purchase(std::int64_t cost, const std::string& description, const std::string& currencyID) override;
    std::int64_t FetchCurrentMoney(const std::string& currencyID) const override;

private:
    struct Watched {
        std::string code;
        std::int64_t money = 0; // as last announced
    };

    const std::string& OrDefault(const std::string& currencyID) const;
    void Book(const std::string& code, std::int64_t amount, const std::string& description);
    void AnnounceChanges();
    void TakeRestoredBalances();

    std::vector<Watched> m_currencies;
};
