/*
 * Shows or hides a piece of clothing by looking for the worn outfit in the piece's list of ids.
 * Setup starts listening to the inventory and applies the current outfit; from then on each event
 * goes through CheckEnable, which filters, to Wear, which decides and remembers the result.
 */
#include "game/cosmetics/CosmeticItem.h"

#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/SelectedCharacter.h"

#include <algorithm>

void CosmeticItem::Setup(const std::string& clientID)
{
    ItemInventory::ItemEquipped += {this, &CosmeticItem::CheckEnable};
    ItemInventory::ItemUnlocked += {this, &CosmeticItem::CheckEnable};
    CheckEnable(clientID, "");
}

void CosmeticItem::ClearDelegates()
{
    ItemInventory::ItemEquipped -= {this, &CosmeticItem::CheckEnable};
    ItemInventory::ItemUnlocked -= {this, &CosmeticItem::CheckEnable};
}

void CosmeticItem::ToggleCosmetic(bool enabled, const std::string& clientID)
{
    // Turning on goes through the check again, so a piece of another outfit does not appear.
    // Turning off leaves m_cosmeticEnabled as it was.
    if (enabled)
        CheckEnable(clientID, "");
    else
        Owner()->SetActive(false);
}

// What others wear leaves the teacher as he is, and so does what only another version has.
void CosmeticItem::CheckEnable(const std::string& clientID, const std::string&)
{
    const LectovaCosmeticManager& cosmetics = *LectovaCosmeticManager::Instance();
    if (cosmetics.Find(CosmeticCategory::TEACHER, clientID)
        && cosmetics.IsCosmeticValidForGender(clientID, SelectedCharacter::GetSelectedCharString()))
        Wear(clientID);
}

void CosmeticItem::Wear(const std::string& clientID)
{
    m_cosmeticEnabled = std::ranges::find(m_clientIds, clientID) != m_clientIds.end();
    Owner()->SetActive(m_cosmeticEnabled);
}

void CosmeticItem::OnEnabled()
{
    // If something else activates the object, a piece that does not belong to the worn outfit goes
    // off again.
    if (!m_cosmeticEnabled)
        Owner()->SetActive(false);
}
