#include "game/cosmetics/FittingRoom.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Shape.h"
#include "game/cosmetics/CosmeticItem.h"
#include "game/cosmetics/LectovaCosmeticManager.h"
#include "game/cosmetics/StudentCosmeticHandler.h"

#include <algorithm>

void FittingRoom::OnCreated()
{
    const auto game = Template::Load("Scenes/Game"); // which may not have begun
    glm::vec3 place(0);
    for (const auto* const cosmetic : game->Get<LectovaCosmeticManager>()->GetAllCosmeticShopCosmetics())
        if (cosmetic->category == m_category
            && (m_only.empty() ? !cosmetic->isDefault
                               : std::ranges::find(m_only, cosmetic->clientID) != m_only.end())) {
            HangUp(*cosmetic, place);
            place.x -= m_room.x; // to the right of whoever looks at them
        }
}

void FittingRoom::HangUp(const LectovaCosmeticData& cosmetic, const glm::vec3& place)
{
    constexpr float Size = 0.8f, Corner = 0.14f;
    const auto hang = [&](const ShapePiece& sheet) {
        SceneObject* const shown = SceneObject::Create(cosmetic.clientID, Owner());
        shown->SetPosition(place);
        auto* const shape = shown->Add<Shape>();
        shape->SetPieces({sheet});
        return shape;
    };
    hang({.kind = ShapeKind::Sheet, .shines = true, .size = glm::vec3(Size), .radius = Corner})
        ->SetTint(cosmetic.shopButtonBackgroundColor);
    hang({.kind = ShapeKind::Sheet,
          .shines = true,
          .position = {0, 0, 0.01f},
          .size = glm::vec3(0.9f * Size),
          .picture = cosmetic.displayImage});

    glm::vec3 below = place;
    if (const Template* const thing = cosmetic.cosmeticObject.Get()) {
        below.y -= m_room.y;
        SceneObject* const made = thing->Instantiate(Owner());
        made->SetPosition(below);
        made->SetEulerAngles({0, m_turn, 0});
    }
    for (const Row& row : m_rows) {
        below.y -= m_room.y;
        Dress(row, cosmetic.clientID, below);
    }
}

void FittingRoom::Dress(const Row& row, const std::string& clientID, const glm::vec3& place)
{
    SceneObject* const made = row.figure.Get()->Instantiate(Owner());
    made->SetPosition(place);
    made->SetEulerAngles({0, m_turn, 0});
    made->ForEachInChildren<CosmeticItem>(true, [&](CosmeticItem& item) { item.Wear(clientID); });
    made->ForEachInChildren<StudentCosmeticHandler>(true, [&](auto& handler) { handler.Wear(clientID); });
    auto* const animator = made->GetInChildren<Animator>();
    animator->Play(row.state, 0, row.at);
    animator->SetSpeed(0);
}
