/*
 * Shows a thing at full size at once, or lets it grow from almost nothing.
 */
#include "game/cosmetics/ClassroomCosmeticItem.h"

#include "engine/animation/Tween.h"

void ClassroomCosmeticItem::Setup(const std::string& clientID, SceneObject* cloud)
{
    m_cosmeticData = clientID;
    m_cloudVFX = cloud;
}

void ClassroomCosmeticItem::Show(bool animate)
{
    // Taken once, before a tween first shrinks the object; later it might be a half-grown size.
    if (!m_scale)
        m_scale = Owner()->Scale();
    // A tween still running would go on changing the scale that is set next.
    Tween::KillAllOf(Owner());
    Owner()->SetScale(*m_scale);
    Owner()->SetActive(true);
    if (!animate)
        return;
    if (m_cloudVFX) {
        m_cloudVFX->SetActive(false); // begins anew
        m_cloudVFX->SetActive(true);
    }
    Owner()->SetScale(0.01f);
    Tween::Scale(Owner(), *m_scale, 0.5f).Ease(Easing::OutBack);
}
