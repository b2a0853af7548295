/*
 * Lays out a grid of cosmetics once, when the component is created: one column for each cosmetic
 * of the chosen category that is not a default. OnCreated picks them and moves sideways, HangUp
 * fills a column from the picture downwards, and Dress makes each figure that tries the cosmetic
 * on.
 */
#include "game/cosmetics/FittingRoom.h"

#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/VisibleBounds.h"
#include "game/cosmetics/CosmeticItem.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/cosmetics/StudentCosmeticHandler.h"

#include <algorithm>

void FittingRoom::OnCreated()
{
    const auto game = Template::Load("Scenes/Game"); // which may not have begun
    glm::vec3 place(0);
    for (const auto* const cosmetic : game->Get<LectovaCosmeticManager>()->GetAllCosmeticShopCosmetics())
        if (cosmetic->category == m_category && !cosmetic->isDefault) {
            HangUp(*cosmetic, place);
            place.x -= m_room.x; // to the right of whoever looks at them
        }
}

void FittingRoom::HangUp(const LectovaCosmeticData& cosmetic, const glm::vec3& place)
{
    SceneObject* const cell = m_cell->Instantiate(Owner());
    cell->SetPosition(place);
    cell->Find("Glow")->Get<Image>()->SetTint(cosmetic.shopButtonBackgroundColor);
    cell->Find("Picture")->Get<Image>()->SetPicture(cosmetic.displayImage.Path());

    glm::vec3 below = place - glm::vec3(0, 0.5f, 0);
    if (const Template* const thing = cosmetic.cosmeticObject.Get()) {
        below.y -= m_room.y;
        SceneObject* const made = thing->Instantiate(Owner());
        made->SetEulerAngles({0, m_turn, 0});
        const Bounds bounds = VisibleBounds(*made, Owner()->WorldMatrix());
        // The tighter side decides: a thing 1.8 wide and 1 high in a room of 0.9 by 1.5 gets 0.85
        // * min(0.5, 1.5) = 0.425. It is measured after the turn, which changes its width.
        const float scale = 0.85f * std::min(m_room.x / bounds.Size().x, m_room.y / bounds.Size().y);
        made->SetScale(made->Scale() * scale);
        // Scaling moves the centre as well, so it is the scaled centre that has to be taken off.
        made->SetPosition(below + glm::vec3(0, m_room.y / 2, 0) - bounds.Center() * scale);
    }
    for (const Row& row : m_rows) {
        below.y -= m_room.y;
        Dress(row, cosmetic.clientID, below);
    }
}

void FittingRoom::Dress(const Row& row, const std::string& clientID, const glm::vec3& place)
{
    SceneObject* const made = row.figure->Instantiate(Owner());
    made->SetPosition(place);
    made->SetEulerAngles({0, m_turn, 0});
    made->ForEachInChildren<CosmeticItem>(true, [&](CosmeticItem& item) { item.Wear(clientID); });
    made->ForEachInChildren<StudentCosmeticHandler>(true, [&](auto& handler) { handler.Wear(clientID); });
    auto* const animator = made->GetInChildren<Animator>();
    animator->Play(row.state, 0, row.at);
    // With no speed the figure stays in the pose that Play has chosen.
    animator->SetSpeed(0);
}
