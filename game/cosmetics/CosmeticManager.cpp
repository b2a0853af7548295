/*
 * Decides which cosmetics are in play, which one is worn and which the player can get next.
 * m_allCosmetics keeps the list as it was at Init, while m_cosmetics is the working list, rebuilt
 * from the order in the settings and extended with those for sale. What is unlocked, worn, seen or
 * skipped is kept by m_itemInventory, and the queries compare it with the working list each time.
 * Init has to run first, since AddDesigned finds only what is in m_allCosmetics.
 */
#include "game/cosmetics/CosmeticManager.h"

#include "boot/Riredara.h"
#include "game/records/GameBuckets.h"
#include "game/records/TilbaGameSettings.h"
#include "game/vocabulary/GameplayEvents.h"
#include "settings/GameSettingsEvents.h"
#include "settings/SettingsDocument.h"

#include <algorithm>

namespace {

using Cosmetics = CosmeticManager::Cosmetics;

const CosmeticData* Find(const Cosmetics& cosmetics, const std::string& clientID)
{
    const auto found = std::ranges::find(cosmetics, clientID, &CosmeticData::clientID);
    return found == cosmetics.end() ? nullptr : *found;
}

// Compares addresses, not ids. The -1 for a missing one is relied upon: GetNextCosmeticID adds 1
// and so arrives at the first entry.
int IndexOf(const Cosmetics& cosmetics, const CosmeticData* cosmetic)
{
    const auto found = std::ranges::find(cosmetics, cosmetic);
    return found == cosmetics.end() ? -1 : static_cast<int>(found - cosmetics.begin());
}

} // namespace

void CosmeticManager::Init()
{
    GameSettingsEvents::GameSettingsUpdated += {this, &CosmeticManager::GameSettingsReceived};
    GameplayEvents::RestartedGame += {this, &CosmeticManager::LoadCosmetics};
    // Copied before LoadCosmetics, which may clear m_cosmetics and refill it from this copy.
    m_allCosmetics = m_cosmetics;
    LoadCosmetics();
}

void CosmeticManager::LoadCosmetics()
{
    // The inventory comes first, because SetupCosmetics asks it what the player has.
    m_itemInventory.ConfigureSystem(std::vector{m_defaultCosmetic}, m_subKey);
    GameSettingsReceived();
    for (const std::string& bonus : m_bonusCosmetics)
        if (!HasUnlockedCosmetic(bonus)) {
            // If the settings gave no order, the bonus may not be in the list yet, and the
            // unlocking would refuse it. Unlocking also puts it on, so the last new bonus is the
            // one worn.
            AddDesigned(bonus);
            UnlockCosmeticWithClientID(bonus, true);
        }
}

void CosmeticManager::OnStarted()
{
    GameplayEvents::NewProgressRewardable.Raise(this);
}

void CosmeticManager::GameSettingsReceived()
{
    const auto tuning = SettingsDocument<TilbaGameSettings>();
    if (!tuning->cosmeticSettings.unlockOrder.empty())
        SetupCosmetics(tuning->cosmeticSettings.unlockOrder);
    // Comes after SetupCosmetics, which clears the list and would drop what is added here.
    SetupPurchasableCosmetics(tuning->cosmeticSettings);
}

void CosmeticManager::SetupCosmetics(const std::vector<std::string>& order)
{
    m_cosmetics.clear();
    // The order of the settings leads and the bonuses follow. as_const gives both pointers the
    // same type, which the braced list needs.
    for (const auto* const clientIDs : {&order, &std::as_const(m_bonusCosmetics)})
        for (const std::string& clientID : *clientIDs)
            AddDesigned(clientID);
    for (const CosmeticData* const cosmetic : m_allCosmetics) // what the player has stays, whatever the order says
        if (HasUnlockedCosmetic(cosmetic->clientID))
            AddDesigned(cosmetic->clientID);
}

void CosmeticManager::AddDesigned(const std::string& clientID)
{
    // Ids that are unknown or already listed are passed over, so an order of a, b, a gives a, b.
    const CosmeticData* const cosmetic = Find(m_allCosmetics, clientID);
    if (cosmetic && !Find(m_cosmetics, clientID))
        m_cosmetics.push_back(cosmetic);
}

void CosmeticManager::SetupPurchasableCosmetics(const QXTilba::CosmeticSettings& settings)
{
    // Ids and prices go together by position, and what is left over is ignored: 4 ids with 3
    // prices use the first 3.
    const std::size_t count =
        std::min(settings.cosmeticPurchasableOrder.size(), settings.cosmeticPurchasablePriceOrder.size());
    for (std::size_t i = 0; i < count; ++i)
        for (CosmeticDataPurchasable& cosmetic : m_purchasableCosmetics)
            if (cosmetic.clientID == settings.cosmeticPurchasableOrder[i] && IndexOf(m_cosmetics, &cosmetic) < 0) {
                cosmetic.price = settings.cosmeticPurchasablePriceOrder[i];
                // The list holds the address of the element itself, so m_purchasableCosmetics must
                // not move its elements while they are listed.
                m_cosmetics.push_back(&cosmetic);
            }
}

const CosmeticData* CosmeticManager::GetEquippedCosmetic() const
{
    // Only the first item counts; EquipCosmetic takes everything off before it puts one on.
    const std::vector<std::string>& worn = m_itemInventory.GetEquippedItems();
    return GetCosmeticFromClientID(worn.empty() ? m_defaultCosmetic : worn.front());
}

const CosmeticData* CosmeticManager::GetCosmeticFromClientID(const std::string& clientID) const
{
    // An id that is not in the working list gives the default cosmetic. The result is null only if
    // the default is not in m_allCosmetics either.
    const CosmeticData* const found = Find(m_cosmetics, clientID);
    return found ? found : Find(m_allCosmetics, m_defaultCosmetic);
}

bool CosmeticManager::IsClientIDValid(const std::string& clientID) const
{
    return !clientID.empty() && Find(m_cosmetics, clientID);
}

bool CosmeticManager::IsPurchasableOrNull(const std::string& clientID) const
{
    const CosmeticData* const cosmetic = GetCosmeticFromClientID(clientID);
    if (!cosmetic)
        Debugger::Error(clientID + " Cosmetic does not exits");
    // Told by address: those for sale are the elements of m_purchasableCosmetics. An id outside
    // the working list is judged by the default cosmetic, which stands in for it.
    return !cosmetic
        || std::ranges::any_of(m_purchasableCosmetics, [&](const auto& known) { return &known == cosmetic; });
}

void CosmeticManager::EquipCosmetic(const std::string& clientID)
{
    m_itemInventory.UnEquipAll();
    m_itemInventory.Equip(clientID);
}

void CosmeticManager::UnlockCosmeticWithClientID(const std::string& clientID, bool)
{
    // Valid means listed in m_cosmetics, so a cosmetic that is only in m_allCosmetics is refused.
    if (!IsClientIDValid(clientID)) {
        Debugger::Error(clientID + "  is not a valid unlock id");
        return;
    }
    m_itemInventory.UnlockItem(clientID);
    EquipCosmetic(clientID);
    CheckSeenCosmetics();
}

void CosmeticManager::SkipCosmeticWithClientID(const std::string& clientID)
{
    if (!IsClientIDValid(clientID)) {
        Debugger::Error(clientID + "  is not a valid client id to skip");
        return;
    }
    m_itemInventory.SkipItemWithClientID(clientID);
    CheckSeenCosmetics();
}

// Who has seen all is offered again what he turned down.
void CosmeticManager::CheckSeenCosmetics()
{
    // Only the counts are compared. If 5 are listed and 5 seen, 2 of them skipped, these 2 leave
    // the seen items and can be offered again.
    if (m_itemInventory.GetSeenItems().size() != m_cosmetics.size())
        return;
    for (const CosmeticData* const cosmetic : m_cosmetics)
        if (HasSkippedCosmetic(cosmetic->clientID))
            m_itemInventory.RemoveFromSeenItems(cosmetic->clientID);
    // Cleared last, because the loop still asks which ones were skipped.
    m_itemInventory.ClearSkippedItems();
}

// Others may keep what they own in the same inventory.
int CosmeticManager::NumberOfUnlocks() const
{
    return static_cast<int>(std::ranges::count_if(
        m_cosmetics, [this](const CosmeticData* cosmetic) { return HasUnlockedCosmetic(cosmetic->clientID); }));
}

int CosmeticManager::NumberOfCosmetics() const
{
    // One less than the list holds, but at least 1: 8 gives 7, and both 1 and 0 give 1.
    return std::max(static_cast<int>(m_cosmetics.size()) - 1, 1);
}

Cosmetics CosmeticManager::GetAllCosmeticsInGame(bool onlyUnlocked) const
{
    Cosmetics cosmetics = m_cosmetics;
    if (!onlyUnlocked)
        return cosmetics;
    std::erase_if(cosmetics, [&](const CosmeticData* cosmetic) { return !HasUnlockedCosmetic(cosmetic->clientID); });
    // Bonuses belong to the result even if they are not unlocked or not in the working list; they
    // go to the end.
    for (const std::string& bonus : m_bonusCosmetics)
        if (const CosmeticData* const cosmetic = Find(m_allCosmetics, bonus); cosmetic && !Find(cosmetics, bonus))
            cosmetics.push_back(cosmetic);
    return cosmetics;
}

Cosmetics CosmeticManager::GetAllSkippableCosmeticsInGame(bool onlyUnlocked) const
{
    Cosmetics cosmetics = m_cosmetics;
    if (onlyUnlocked)
        std::erase_if(cosmetics, [&](const CosmeticData* cosmetic) {
            return !HasUnlockedCosmetic(cosmetic->clientID) && !HasSkippedCosmetic(cosmetic->clientID);
        });
    return cosmetics;
}

int CosmeticManager::GetIndexBasedOnCurrentEquipped(bool onlyUnlocked) const
{
    return IndexOf(GetAllCosmeticsInGame(onlyUnlocked), GetEquippedCosmetic());
}

int CosmeticManager::GetIndexBasedOnSkippableEquipped(bool onlyUnlocked) const
{
    return IndexOf(GetAllSkippableCosmeticsInGame(onlyUnlocked), GetEquippedCosmetic());
}

std::string CosmeticManager::ClientIDFromUnlockedIndex(int index, bool onlyUnlocked) const
{
    const Cosmetics cosmetics = GetAllCosmeticsInGame(onlyUnlocked);
    if (cosmetics.empty())
        return m_defaultCosmetic; // a save may know none but another version's
    // Any index outside the list, including the -1 of IndexOf, leads to the first entry.
    const bool isThere = index >= 0 && index < static_cast<int>(cosmetics.size());
    return cosmetics.at(isThere ? static_cast<std::size_t>(index) : 0)->clientID;
}

std::string CosmeticManager::ClientIDFromUnlockedSkipIndex(int index, bool onlyUnlocked) const
{
    // There is no fallback here: at throws for an index outside the list, and -1 becomes a huge
    // one.
    return GetAllSkippableCosmeticsInGame(onlyUnlocked).at(static_cast<std::size_t>(index))->clientID;
}

std::string CosmeticManager::GetNextCosmeticID() const
{
    // Goes round the unlocked ones. With 3 unlocked out of 8 and the last one worn, next is 3;
    // that passes the test against 8, but lies outside the unlocked list, so
    // ClientIDFromUnlockedIndex returns the first.
    const int next = GetIndexBasedOnCurrentEquipped(true) + 1;
    return ClientIDFromUnlockedIndex(next < static_cast<int>(m_cosmetics.size()) ? next : 0, true);
}

bool CosmeticManager::IsNoReward(const CosmeticData* cosmetic) const
{
    // What the player has, or could buy, is not given as a reward.
    return HasUnlockedCosmetic(cosmetic->clientID) || IsPurchasableOrNull(cosmetic->clientID);
}

bool CosmeticManager::HasUnlockedAllItemsInCosmeticOrder() const
{
    return std::ranges::all_of(m_cosmetics, [&](const CosmeticData* cosmetic) { return IsNoReward(cosmetic); });
}

// Null if there are no cosmetics, or if the search finds none and the last one is no reward.
const CosmeticData* CosmeticManager::GetNextUnlock() const
{
    if (m_cosmetics.empty())
        return nullptr;
    // All the way round, for the place may be of another version, which had another order.
    Cosmetics cosmetics = m_cosmetics;
    // The saved place may lie outside the present list, so it is clamped. With 5 cosmetics and
    // place 3 the copy is searched in the order 3, 4, 0, 1, 2; place 5 is the end, and rotating
    // there changes nothing.
    const int first = std::clamp(BucketCosmeticManager::UnlockIndex(), 0, static_cast<int>(cosmetics.size()));
    std::ranges::rotate(cosmetics, cosmetics.begin() + first);
    const auto next = std::ranges::find_if(cosmetics, [&](const CosmeticData* cosmetic) {
        return !IsNoReward(cosmetic) && !HasSkippedCosmetic(cosmetic->clientID);
    });
    if (next != cosmetics.end())
        return *next;
    // The last one is offered again, even if it was turned down.
    return IsNoReward(m_cosmetics.back()) ? nullptr : m_cosmetics.back();
}
