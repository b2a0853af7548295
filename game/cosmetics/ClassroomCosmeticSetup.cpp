/*
 * Keeps the things that can stand at one place and shows one at a time, making each when it is
 * first asked for. A new place asks the handler above it what to show, and the handler calls Show
 * again when the choice changes.
 */
#include "game/cosmetics/ClassroomCosmeticSetup.h"

#include "game/cosmetics/ClassroomCosmeticsHandler.h"
#include "game/cosmetics/LectovaCosmeticManager.h"

// A room comes and goes with its lesson, and so do desks: each finds out for itself what belongs there.
void ClassroomCosmeticSetup::OnCreated()
{
    if (const auto* const handler = Owner()->GetInParents<ClassroomCosmeticsHandler>())
        handler->ConfigCosmeticItems(*this);
}

void ClassroomCosmeticSetup::Show(const std::string& clientID, bool animate)
{
    // Fetched before the loop, since ItemOf may append to m_datas, which would invalidate the
    // iterators.
    const ClassroomCosmeticItem* const shown = ItemOf(clientID);
    for (const auto& item : m_datas)
        if (item == shown)
            item->Show(animate);
        else
            item->Hide();
}

void ClassroomCosmeticSetup::Hide()
{
    for (const auto& item : m_datas)
        item->Hide();
}

ClassroomCosmeticItem* ClassroomCosmeticSetup::ItemOf(const std::string& clientID)
{
    for (const auto& item : m_datas)
        if (item->CosmeticData() == clientID)
            return item.Get();
    const auto* const data = LectovaCosmeticManager::Instance()->Find(CosmeticCategory::CLASSROOM, clientID);
    // An unknown id, or one without an object, gives the first entry, so m_datas must hold at
    // least one.
    if (!data || !data->cosmeticObject.Get())
        return m_datas.front().Get();
    auto* const item = data->cosmeticObject->Instantiate(Owner())->Add<ClassroomCosmeticItem>();
    item->Setup(clientID, m_cloudVFX.Get());
    return m_datas.emplace_back(item).Get();
}
