/*
 * Keeps running balances in memory and, behind them, a bucket with a text record for each new or
 * shared entry. A change passes the cap and the 32-bit limit, then joins m_lastMutation or opens a
 * record under a fresh index. The record is written to the bucket and the same amount added to
 * m_balances, so that the two stay in step. Loading rebuilds balances, indexes and the merge state
 * from the bucket; it runs at construction, when bucket data is updated, and after ClearQueue.
 */
#include "economy/MutationHistoryManager.h"

#include "boot/CoreEvents.h"
#include "boot/Debugger.h"
#include "economy/MarketEvents.h"
#include "engine/core/ParseNumber.h"
#include "engine/fields/Records.h"
#include "engine/scene/Guard.h"
#include "engine/storage/StoredSettings.h"
#include "platform/Network.h"
#include "savedata/SdkBuckets.h"

#include <algorithm>
#include <utility>

namespace {

constexpr const char* MUTATION_INDEX = "transhist_transaction_id"; // of the next new record
constexpr const char* LAST_MUTATION_INDEX = "last_transhist_transaction_id"; // records up to it don't count any more
constexpr const char* TRANSACTION = "transhist_transaction_"; // followed by the record's index
constexpr const char* TYPE_TRANSACTION = "transaction";

} // namespace

MutationHistoryManager::MutationHistoryManager(SaveDataManager& saveData)
    : m_saveData(&saveData)
    , m_bucket(saveData.GetBucket<BucketMutationHistory>())
{
    // Must come before the load, which reads only the bucket and would miss records still among
    // the single settings.
    MoveLegacyKeys();
    LoadMutationTreeFromDisk();
    CoreEvents::OnBucketDataUpdated += {this, &MutationHistoryManager::LoadMutationTreeFromDisk};
}

MutationHistoryManager::~MutationHistoryManager()
{
    // Takes off the same pair that the constructor added, or the event would call into a destroyed
    // object.
    CoreEvents::OnBucketDataUpdated -= {this, &MutationHistoryManager::LoadMutationTreeFromDisk};
}

// An older version kept the ledger among the single settings.
void MutationHistoryManager::MoveLegacyKeys()
{
    StoredSettings& store = m_saveData->Store();
    bool moved = false;
    const auto move = [&](const std::string& key, BucketBase& bucket, bool isText) {
        // What the bucket already holds wins; the old copy then stays in the store and is not
        // counted as moved.
        if (!store.HasKey(key) || bucket.Contains(key))
            return;
        if (isText)
            bucket.SetString(key, store.GetString(key));
        else
            bucket.SetInt(key, store.GetInt(key));
        store.DeleteKey(key);
        moved = true;
    };
    move(MUTATION_INDEX, m_bucket, false);
    move(LAST_MUTATION_INDEX, m_saveData->GetBucket<BucketLastMutationIndex>(), false);
    for (const std::string& key : store.KeysFrom(TRANSACTION))
        move(key, m_bucket, true);
    if (moved)
        m_saveData->Save(false); // the buckets with the store, or a crash would lose what was moved
}

// Of the records that are there. The numbers that count them may be damaged, and are not relied on.
std::vector<int> MutationHistoryManager::RecordedIndexes() const
{
    std::vector<int> indexes;
    // A subkey that is no number is passed over, so the other records still load.
    for (const std::string& subkey : m_bucket.GetSubkeys(TRANSACTION))
        if (const auto index = ParseNumber<int>(subkey))
            indexes.push_back(*index);
    return indexes;
}

// The next that no record has. Where the numbers end they begin again.
void MutationHistoryManager::BumpMutationIndex()
{
    // At INT32_MAX adding 1 would overflow, so counting restarts just above the last index sent;
    // lower records would be ignored on load. With 40 sent, the search begins at 41.
    do
        m_currentMutationIndex =
            1 + (m_currentMutationIndex < INT32_MAX ? m_currentMutationIndex : m_lastMutationIndexSent);
    while (m_bucket.Contains(TRANSACTION, std::to_string(m_currentMutationIndex)));
}

void MutationHistoryManager::LoadMutationTreeFromDisk()
{
    // Loading can happen many times in a run, and adding to the old sums would count records
    // twice.
    m_balances = {};
    m_lastMutation.reset(); // its index may belong to another record now
    const int next = std::max(m_bucket.GetInt(MUTATION_INDEX), 1);
    m_lastMutationIndexSent = m_bucket.GetInt(LAST_MUTATION_INDEX);
    if (m_lastMutationIndexSent >= next)
        m_lastMutationIndexSent = 0; // no record can be done with that was never made
    // BumpMutationIndex adds 1 before it looks, so it starts one below. A stored 8 gives 8 if that
    // is free; if records 8 and 9 exist, it gives 10.
    m_currentMutationIndex = next - 1;
    BumpMutationIndex();
    for (const int index : RecordedIndexes()) {
        if (index <= m_lastMutationIndexSent)
            continue;
        const std::string text = m_bucket.GetString(TRANSACTION, {}, std::to_string(index));
        Mutation mutation;
        // A record that is empty, unreadable or without a type adds nothing, but its key still
        // keeps the index taken. The comparison yields 0 or 1, so a damaged objectType can't reach
        // outside the two maps.
        if (!text.empty() && ReadRecord(text, mutation) && !mutation.type.empty())
            m_balances[mutation.objectType != BANK][mutation.objectKey] += mutation.amount;
    }
}

std::int64_t MutationHistoryManager::Balance(ObjectType objectType, const std::string& key) const
{
    // Uses find because operator[] would add an entry for each unknown key, and can't be called on
    // a const map.
    const auto found = m_balances[objectType].find(key);
    return found == m_balances[objectType].end() ? 0 : found->second;
}

int MutationHistoryManager::GetMutationCap(const std::string& key, ObjectType objectType) const
{
    const auto found = m_caps[objectType].find(key);
    return found == m_caps[objectType].end() ? 0 : found->second;
}

// CurrencyUpdated is raised only after record and balance have changed, so a listener that asks
// for the balance gets the new one.
bool MutationHistoryManager::DoBankTransaction(const std::string& currencyCode, std::int64_t amount,
                                               std::string description)
{
    if (!AddMutation(BANK, currencyCode, amount, std::move(description)))
        return false;
    // Whoever shows money must not be able to tear a purchase apart.
    Guard("CurrencyUpdated", [] { MarketEvents::CurrencyUpdated.Raise(); });
    return true;
}

bool MutationHistoryManager::DoInventoryTransaction(const std::string& itemCode, std::int64_t amount)
{
    return AddMutation(INVENTORY, itemCode, amount, {});
}

bool MutationHistoryManager::AddMutation(ObjectType objectType, const std::string& key, std::int64_t wanted,
                                         std::string description)
{
    // Offline, a credit only fills the room left under the cap; debits are not limited. With a cap
    // of 100 and a balance of 80, a wish for 50 becomes 20. At a balance of 130 the room is
    // negative and the result is 0, which records nothing.
    if (const int cap = GetMutationCap(key, objectType); cap > 0 && wanted > 0 && !Network::IsReachable())
        wanted = std::clamp<std::int64_t>(cap - Balance(objectType, key), 0, wanted);
    // A record holds no more than this.
    const int amount = static_cast<int>(std::clamp<std::int64_t>(wanted, INT32_MIN, INT32_MAX));
    // The part cut off is dropped, not put in a second record: 3000000000 becomes 2147483647.
    if (amount != wanted)
        Debugger::Warning("A change of " + std::to_string(wanted) + " " + key + " is cut to " + std::to_string(amount),
                          SharedSystems::MUTATION_HISTORY);
    if (amount == 0)
        return false;

    if (CanMerge(objectType, key, amount)) {
        m_lastMutation->amount += amount;
        m_lastMutation->description += ";" + description;
    } else {
        if (objectType == BANK && description.empty())
            description = "none";
        m_lastMutation = {m_currentMutationIndex, amount, TYPE_TRANSACTION, std::move(description), objectType, key};
        Debugger::Log("Added mutation:" + std::to_string(m_currentMutationIndex) + " objectKey:" + key
                          + " amount:" + std::to_string(amount),
                      SharedSystems::MUTATION_HISTORY);
        // Only after the new record has taken the current index; the counter is then stored for
        // the next run.
        BumpMutationIndex();
        m_bucket.SetInt(MUTATION_INDEX, m_currentMutationIndex);
    }
    // A merged record keeps its index, so this overwrites it with the new total. If 20 joins a
    // record of 50, 70 is written, while the balance below grows by only the 20.
    m_bucket.SetString(TRANSACTION, WriteRecord(*m_lastMutation), std::to_string(m_lastMutation->mutationIndex));
    m_balances[objectType][key] += amount;
    return true;
}

bool MutationHistoryManager::CanMerge(ObjectType objectType, const std::string& key, int amount) const
{
    // Debits and items never join a record, but a credit may join a debit of the same currency:
    // -50 and 20 become -30. The sum is made in 64 bits, so a total too large for a record is seen
    // before it overflows.
    return objectType == BANK && amount > 0 && m_lastMutation && m_lastMutation->objectType == BANK
        && m_lastMutation->objectKey == key && std::int64_t{m_lastMutation->amount} + amount <= INT32_MAX;
}

// With records of 100, -30 and 50 at indexes 1 to 3, clearing up to 2 leaves a balance of 50. The
// reload also drops m_lastMutation, so the next credit can't revive a deleted record.
void MutationHistoryManager::ClearQueue(int untilMutationIndex)
{
    for (const int index : RecordedIndexes())
        if (index <= untilMutationIndex)
            m_bucket.DeleteKey(TRANSACTION, std::to_string(index));
    m_bucket.SetInt(LAST_MUTATION_INDEX, untilMutationIndex);
    LoadMutationTreeFromDisk();
}
