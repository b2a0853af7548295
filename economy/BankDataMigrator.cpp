/*
 * Raises each balance in the bank to the one in the server cache where that is higher, then marks
 * the work as done.
 */
#include "economy/BankDataMigrator.h"

#include "boot/GameCoreServices.h"
#include "boot/Riredara.h"
#include "economy/BaseBank.h"
#include "economy/ServerCacheUtils.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/StoredSettings.h"

void BankDataMigrator::OnStarted()
{
    StoredSettings& store = StoredSettings::Get();
    if (store.GetInt(MIGRATION_KEY) == 1)
        return;
    const ServerCacheUtils::Balances balances = ServerCacheUtils::GetBalances(ServerCacheUtils::BANK);
    if (balances.empty())
        return;
    BaseBank* const bank = Riredara::GameCore->bank;
    if (!bank)
        return; // the money waits for one
    // A cached 500 lifts 300 to 500 but leaves 800 alone.
    for (const auto& [currency, amount] : balances)
        if (bank->FetchCurrentMoney(currency) < amount)
            bank->OverrideMoney(amount, currency);
    // Without the mark, money spent since would come back at the next start.
    store.SetInt(MIGRATION_KEY, 1);
}
