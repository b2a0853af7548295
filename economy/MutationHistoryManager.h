#pragma once

#include "savedata/SaveDataManager.h"

#include <boost/describe/class.hpp>

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

// The ledger of the player's coins and items: one signed record for every change. A balance is stored nowhere, it is
// always the sum of its records. Credits of one currency that follow each other within a run share a record, so that a
// day of small rewards stays short.
class MutationHistoryManager {
public:
    enum ObjectType { BANK, INVENTORY };

    struct Mutation {
        int mutationIndex = 0;
        int amount = 0;
        std::string type;
        std::string description; // what caused it; the causes of a shared record stand one after the other
        int objectType = BANK; // whatever else it holds counts as INVENTORY
        std::string objectKey; // code of the currency or item
        BOOST_DESCRIBE_CLASS(Mutation, (), (mutationIndex, amount, type, description, objectType, objectKey), (), ())
    };

    // Loads the records, and again whenever the cloud has replaced them.
    explicit MutationHistoryManager(SaveDataManager& saveData);
    ~MutationHistoryManager();
    MutationHistoryManager(const MutationHistoryManager&) = delete;
    MutationHistoryManager& operator=(const MutationHistoryManager&) = delete;

    // False if the amount is 0: then there is nothing to record.
    bool DoBankTransaction(const std::string& currencyCode, std::int64_t amount, std::string description);
    bool DoInventoryTransaction(const std::string& itemCode, std::int64_t amount);

    std::int64_t GetBankMutation(const std::string& currencyCode) const { return Balance(BANK, currencyCode); }
    std::int64_t GetInventoryMutation(const std::string& itemCode) const { return Balance(INVENTORY, itemCode); }
    std::int64_t GetInventoryItemBalance(const std::string& itemCode) const { return Balance(INVENTORY, itemCode); }

    // How much of it a player without a network can gather; 0 sets no limit.
    void SetMutationCap(const std::string& key, ObjectType objectType, int cap) { m_caps[objectType][key] = cap; }
    int GetMutationCap(const std::string& key, ObjectType objectType) const;

    void SetLastMutation(const Mutation& mutation) { m_lastMutation = mutation; } // that the next credit may join

    // Forgets the records up to an index, and with them what they add up to.
    void ClearQueue(int untilMutationIndex);

private:
    void MoveLegacyKeys();
    void LoadMutationTreeFromDisk();
    std::vector<int> RecordedIndexes() const;
    void BumpMutationIndex();
    std::int64_t Balance(ObjectType objectType, const std::string& key) const;
    bool AddMutation(ObjectType objectType, const std::string& key, std::int64_t amount, std::string description);
    bool CanMerge(ObjectType objectType, const std::string& key, int amount) const;

    const Keep<SaveDataManager> m_saveData;
    BucketBase& m_bucket;
    std::array<std::unordered_map<std::string, std::int64_t>, 2> m_balances; // by object type and key
    std::array<std::unordered_map<std::string, int>, 2> m_caps;
    int m_lastMutationIndexSent = 0; // records up to it don't count any more
    int m_currentMutationIndex = 1; // of the next new record
    std::optional<Mutation> m_lastMutation; // of this run: the one that a credit may join
};
