/*
 * Writes pictures that suit the chosen teacher into the manager's own outfit data, so that whoever
 * reads displayImage afterwards gets them. It does so at the start if a teacher has been chosen,
 * and after each selection.
 */
#include "game/cosmetics/CosmeticImageAssigner.h"

#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/SelectedCharacter.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>

void CosmeticImageAssigner::OnCreated()
{
    GameplayEvents::TeacherSelected += {this, &CosmeticImageAssigner::OnTeacherSelected};
    GameplayEvents::RestartedGame += {this, &CosmeticImageAssigner::OnStarted}; // the cloud may bring the other one
}

void CosmeticImageAssigner::OnStarted()
{
    if (SelectedCharacter::HasSelectedChar())
        Configure(TeacherType::None);
}

void CosmeticImageAssigner::Configure(TeacherType type)
{
    const bool isMale = type == TeacherType::None ? SelectedCharacter::IsMale() : type == TeacherType::Male;
    const auto& images = isMale ? m_maleImages : m_femaleImages;
    auto& outfits = LectovaCosmeticManager::Instance()->GetTeacherCosmeticDatas();
    // Pictures and ids go together by position, as far as both lists reach: with 3 pictures and 5
    // ids, the last 2 outfits are left alone.
    for (std::size_t i = 0; i < std::min(images.size(), m_cosmetic.size()); ++i) {
        const auto outfit = std::ranges::find(outfits, m_cosmetic[i], &CosmeticData::clientID);
        if (outfit != outfits.end())
            outfit->displayImage = images[i];
    }
}
