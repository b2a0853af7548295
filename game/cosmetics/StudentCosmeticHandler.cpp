/*
 * Gives the child's mesh the pieces of the outfit that the class wears, and hides the parts of the
 * child which that outfit covers. The saved outfit is put on at creation and when the game
 * restarts, another one whenever StudentCosmeticUpdated is raised.
 */
#include "game/cosmetics/StudentCosmeticHandler.h"

#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/records/GameAssets.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>
#include <utility>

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
    if (!IsEnabled())
        return;
    const auto& known = StudentCosmeticHandlerData::Instance().cosmetics;
    const auto worn = std::ranges::find(known, clientID, &StudentCosmeticHandlerData::CosmeticData::cosmeticID);
    const bool isThere = worn != known.end();
    m_meshRenderer->SetEnabled(isThere);
    // What the last outfit hid comes back first, even if the new id is unknown, or it would stay
    // hidden under nothing.
    for (const Ref<SceneObject>& part : std::exchange(m_covered, {}))
        part->SetActive(true);
    if (!isThere)
        return;
    m_meshRenderer->SetPieces(worn->mesh);
    for (const std::string& path : worn->covers)
        if (SceneObject* const part = m_meshRenderer->Owner()->Parent()->Find(path); part && part->IsActiveSelf()) {
            // Only parts that were visible are noted, so one that was hidden for another reason
            // isn't shown at the next change.
            part->SetActive(false);
            m_covered.emplace_back(part);
        }
}
