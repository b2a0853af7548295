#include "game/cosmetics/StudentCosmeticHandler.h"

#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/GameAssets.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>

void StudentCosmeticHandler::OnCreated()
{
    GameplayEvents::StudentCosmeticUpdated += {this, &StudentCosmeticHandler::Wear};
    GameplayEvents::RestartedGame += {this, &StudentCosmeticHandler::WearWhatIsSaved};
    WearWhatIsSaved();
}

void StudentCosmeticHandler::WearWhatIsSaved()
{
    if (SaveDataManager::IsThere()) // not where a child is only shown
        Wear(BucketGameplay::GetEquippedShopCosmetic(LectovaCosmeticManager::STUDENT_KEY, ""));
}

void StudentCosmeticHandler::Wear(const std::string& clientID)
{
    const auto& known = StudentCosmeticHandlerData::Instance().cosmetics;
    const auto worn = std::ranges::find(known, clientID, &StudentCosmeticHandlerData::CosmeticData::cosmeticID);
    const bool isThere = worn != known.end();
    m_meshRenderer->SetEnabled(isThere);
    if (isThere)
        m_meshRenderer->SetPieces(worn->mesh);
}
