#pragma once

#include "boot/MonoSingleton.h"
#include "game/cosmetics/CosmeticData.h"
#include "game/cosmetics/ItemInventory.h"
#include "progress/IProgressRewardable.h"

namespace QXTilba {
struct CosmeticSettings;
}

// All that the player can wear, in the order in which progress earns it: whoever is far enough gets the next that he
// neither has nor turned down. One cosmetic is worn at a time.
class CosmeticManager : public MonoSingleton<CosmeticManager>, public IProgressRewardable {
public:
    using Cosmetics = std::vector<const CosmeticData*>;

    // What is worn; the default cosmetic if it is nothing.
    const CosmeticData* GetEquippedCosmetic() const;
    // The default cosmetic if none in the order has this id.
    const CosmeticData* GetCosmeticFromClientID(const std::string& clientID) const;
    virtual bool IsClientIDValid(const std::string& clientID) const;
    // Not earned, but bought.
    virtual bool IsPurchasableOrNull(const std::string& clientID) const;

    void EquipCosmetic(const std::string& clientID);
    // Whatever is unlocked is worn at once; the flag is there for the interface.
    virtual void UnlockCosmeticWithClientID(const std::string& clientID, bool equip);
    void SkipCosmeticWithClientID(const std::string& clientID);
    void LockCosmeticWithClientId(const std::string& clientID) { m_itemInventory.LockItemWithClientId(clientID); }
    bool HasUnlockedCosmetic(const std::string& clientID) const { return m_itemInventory.HasUnlockedItem(clientID); }
    bool HasSkippedCosmetic(const std::string& clientID) const { return m_itemInventory.HasSkippedItem(clientID); }
    const std::vector<std::string>& GetAllUnlockedClientIds() const { return m_itemInventory.GetUnlockedItems(); }

    const Cosmetics& GetAllCosmetics() const { return m_cosmetics; }
    int NumberOfUnlocks() const;
    int NumberOfCosmetics() const; // without the default one
    Cosmetics GetAllCosmeticsInGame(bool onlyUnlocked) const;
    Cosmetics GetAllSkippableCosmeticsInGame(bool onlyUnlocked) const; // those that were turned down count as unlocked
    int GetIndexBasedOnCurrentEquipped(bool onlyUnlocked) const; // -1 if it isn't there
    int GetIndexBasedOnSkippableEquipped(bool onlyUnlocked) const;
    std::string ClientIDFromUnlockedIndex(int index, bool onlyUnlocked) const; // the first one's if there is none
    std::string ClientIDFromUnlockedSkipIndex(int index, bool onlyUnlocked) const;

    // Round through all that the player has.
    std::string GetNextCosmeticID() const;
    const CosmeticData* GetNextCosmetic() const { return GetCosmeticFromClientID(GetNextCosmeticID()); }
    const CosmeticData* GetNextSkippableCosmetic() const { return GetNextCosmetic(); }
    void CycleForwardsThroughCosmetics() { EquipCosmetic(GetNextCosmeticID()); }

    // Whoever shows one asks here, for it may depend on who wears it.
    virtual const std::string& PictureOf(const InventoryItemData& item) const { return item.displayImage.Path(); }

    bool HasUnlockedAllItemsInCosmeticOrder() const;
    const CosmeticData* GetNextUnlock() const; // null if nothing is left to earn

    bool HasUnlockedAllProgressRewardItems() const override { return HasUnlockedAllItemsInCosmeticOrder(); }
    const InventoryItemData* GetNextProgressRewardUnlock() const override { return GetNextUnlock(); }
    void UnlockItemWithClientId(const std::string& clientID, bool equip) override
    {
        UnlockCosmeticWithClientID(clientID, equip);
    }
    void SkipItemWithClientId(const std::string& clientID) override { SkipCosmeticWithClientID(clientID); }
    int GetCurrentOrderedUnlockIndex() const override { return 0; }

    void OnStarted() override;

protected:
    void Init() override;
    virtual void LoadCosmetics(); // those that the player has, here or as the cloud has brought them
    virtual void GameSettingsReceived();
    void SetupCosmetics(const std::vector<std::string>& order);
    void CheckSeenCosmetics();

    Cosmetics m_cosmetics; // until there is an order, as they were designed
    ItemInventory m_itemInventory;

private:
    void SetupPurchasableCosmetics(const QXTilba::CosmeticSettings& settings);
    void AddDesigned(const std::string& clientID);
    bool IsNoReward(const CosmeticData* cosmetic) const; // the player has it, or must buy it

    std::string m_subKey; // the inventory's name
    std::vector<CosmeticDataPurchasable> m_purchasableCosmetics;
    Cosmetics m_allCosmetics; // as they were designed
    std::string m_defaultCosmetic;
    std::vector<std::string> m_bonusCosmetics; // everybody has them

    BOOST_DESCRIBE_CLASS(CosmeticManager, (MonoSingleton<CosmeticManager>), (), (),
                         (m_subKey, m_purchasableCosmetics, m_defaultCosmetic, m_bonusCosmetics))
};
