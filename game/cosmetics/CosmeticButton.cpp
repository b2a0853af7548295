/*
 * Runs a button that goes through the player's cosmetics. A press asks the CosmeticManager for the
 * next one, puts it on and redraws the icon, name and count.
 */
#include "game/cosmetics/CosmeticButton.h"

#include "game/cosmetics/CosmeticManager.h"
#include "toolkit/Tovalo.h"

void CosmeticButton::OnEnabled()
{
    m_activeCosmeticData = CosmeticManager::Instance()->GetEquippedCosmetic();
    UpdateVisuals();
}

void CosmeticButton::OnStarted()
{
    // One unlocked cosmetic is no choice, so the button appears from the second on. This is
    // decided once, at the start.
    Owner()->SetActive(CosmeticManager::Instance()->NumberOfUnlocks() > MIN_NUM_UNLOCKS);
}

void CosmeticButton::OnCosmticButtonPressed()
{
    CosmeticManager& cosmetics = *CosmeticManager::Instance();
    const CosmeticData* const next = cosmetics.GetNextCosmetic();
    if (!next)
        return;
    // Set before UpdateVisuals, which takes the name from it.
    m_activeCosmeticData = next;
    cosmetics.EquipCosmetic(next->clientID);
    UpdateVisuals();
}

void CosmeticButton::UpdateVisuals()
{
    const CosmeticManager& cosmetics = *CosmeticManager::Instance();
    // With m_displayNextItem the icon shows what the next press will bring, while the label names
    // what is worn.
    const CosmeticData* const shown = m_displayNextItem ? cosmetics.GetNextCosmetic() : cosmetics.GetEquippedCosmetic();
    if (!shown)
        return; // there is nothing to wear
    m_cosmeticIcon->SetPicture(shown->buttonImage.Path().empty() ? cosmetics.PictureOf(*shown)
                                                                 : shown->buttonImage.Path());
    if (m_cosmeticLabel)
        m_cosmeticLabel->SetText(Tovalo::GetLocalisedText(m_activeCosmeticData->localKey));
    // NumberOfCosmetics leaves one out, which is added back here: of 8 cosmetics it counts 7, and
    // with 3 unlocked the text is "3/8".
    m_unlockNumDisplay->SetText(std::to_string(cosmetics.NumberOfUnlocks()) + "/"
                                + std::to_string(cosmetics.NumberOfCosmetics() + 1));
}
