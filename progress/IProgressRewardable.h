#pragma once

#include <string>

struct InventoryItemData;

// Has items that players unlock one after the other as they progress.
class IProgressRewardable {
public:
    virtual ~IProgressRewardable() = default;

    virtual bool HasUnlockedAllProgressRewardItems() const = 0;
    virtual const InventoryItemData* GetNextProgressRewardUnlock() const = 0; // null if there is none left
    virtual void UnlockItemWithClientId(const std::string& clientID, bool equip) = 0;
    virtual void SkipItemWithClientId(const std::string& clientID) = 0;
    virtual int GetCurrentOrderedUnlockIndex() const = 0;
};
