/*
 * Keeps one number for each currency in BucketGameCore and tells the rest of the game when it
 * changes. Every change works out the new balance and the signed difference, stores the balance,
 * and raises OnTransaction and MoneyValueChanged. Sums are made in Wide and brought back by Clamp,
 * so that large amounts don't overflow on the way.
 */
#include "economy/LocalBank.h"

#include "progress/GameCoreEvents.h"
#include "savedata/SdkBuckets.h"

void LocalBank::InitialiseBank()
{
    BaseBank::InitialiseBank();
    // An older version kept the money elsewhere.
    if (BucketBase* const old = SaveDataManager::Current().GetBucketForKey("BUCKET_GAMEPLAYSUBMODULE"))
        old->TransferKeyAndSubkeys("simple_bank_money", "simple_bank_money_core", BucketGameCore::GetBucket());
}

void LocalBank::AddMoney(std::int64_t money, const std::string& context, const std::string& rewardType,
                         const std::string& currencyID)
{
    const std::int64_t balance = Clamp(Wide{FetchCurrentMoney(currencyID)} + money);
    BucketGameCore::SetSimpleBankMoneyCore(currencyID, balance);
    OnTransaction.Raise({EARNED_CONTEXT, money, balance, context, rewardType});
    GameCoreEvents::MoneyValueChanged.Raise(balance, currencyID, money);
}

void LocalBank::OverrideMoney(std::int64_t money, const std::string& currencyID)
{
    // Has to be taken before the new value is stored, or it would be 0. Going from 100 to 30 gives
    // -70.
    const std::int64_t difference = Clamp(Wide{money} - FetchCurrentMoney(currencyID));
    OnTransaction.Raise({OVERRIDE_CONTEXT, money, money, OVERRIDE_CONTEXT, ""});
    BucketGameCore::SetSimpleBankMoneyCore(currencyID, money);
    GameCoreEvents::MoneyValueChanged.Raise(money, currencyID, difference);
}

bool LocalBank::Purchase(std::int64_t cost, const std::string&, const std::string& currencyID)
{
    // A refused purchase stores nothing and raises no event.
    if (!CanAfford(cost, currencyID))
        return false;
    const std::int64_t balance = Clamp(Wide{FetchCurrentMoney(currencyID)} - cost);
    // Listeners get a purchase as a negative change: a cost of 30 from 100 gives -30 and a balance
    // of 70.
    const std::int64_t difference = Clamp(-Wide{cost});
    OnTransaction.Raise({PURCHASE_CONTEXT, difference, balance, "", ""});
    BucketGameCore::SetSimpleBankMoneyCore(currencyID, balance);
    GameCoreEvents::MoneyValueChanged.Raise(balance, currencyID, difference);
    return true;
}

std::int64_t LocalBank::FetchCurrentMoney(const std::string& currencyID) const
{
    return BucketGameCore::GetSimpleBankMoneyCore(currencyID, 0);
}
