/*
 * When it starts, this asks the reward manager's source for the next reward, looks its client ID
 * up among the TEACHER cosmetics and tints the background with the shop colour found there.
 * Without a source, a next reward or a matching outfit the background keeps its tint.
 */
#pragma once

#include "engine/ui/Graphic.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "screens/results/ProgressRewardManager.h"

// Gives the background of a present the colour that its outfit has in the shop.
class ProgressRewardRecolour : public Component {
public:
    void OnStarted() override
    {
        const IProgressRewardable* const source = ProgressRewardManager::Instance()->ProgressRewardable();
        const InventoryItemData* const next = source ? source->GetNextProgressRewardUnlock() : nullptr;
        const LectovaCosmeticData* const outfit =
            next ? LectovaCosmeticManager::Instance()->Find(CosmeticCategory::TEACHER, next->clientID) : nullptr;
        if (outfit)
            m_background->SetTint(outfit->shopButtonBackgroundColor);
    }

private:
    Ref<Graphic> m_background;

    BOOST_DESCRIBE_CLASS(ProgressRewardRecolour, (Component), (), (), (m_background))
};
