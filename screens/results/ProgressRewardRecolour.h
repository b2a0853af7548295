#pragma once

#include "engine/ui/Graphic.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "screens/results/ProgressRewardManager.h"

#include <algorithm>

// Gives the background of a present the colour that its outfit has in the shop.
class ProgressRewardRecolour : public Component {
public:
    void OnStarted() override
    {
        const IProgressRewardable* const source = ProgressRewardManager::Instance()->ProgressRewardable();
        const InventoryItemData* const next = source ? source->GetNextProgressRewardUnlock() : nullptr;
        const auto& outfits = LectovaCosmeticManager::Instance()->GetTeacherCosmeticDatas();
        const auto outfit =
            std::ranges::find_if(outfits, [&](const auto& each) { return next && each.clientID == next->clientID; });
        if (outfit != outfits.end())
            m_background->SetTint(outfit->shopButtonBackgroundColor);
    }

private:
    Ref<Graphic> m_background;

    BOOST_DESCRIBE_CLASS(ProgressRewardRecolour, (Component), (), (), (m_background))
};
