#include "toolkit/widgets/Presence.h"

#include "engine/ui/CanvasGroup.h"

#include <utility>

namespace {

CanvasGroup& GroupOf(SceneObject& object)
{
    auto* const group = object.Get<CanvasGroup>();
    return group ? *group : *object.Add<CanvasGroup>();
}

// What is on its way out takes no press any more: the next finger would answer what is answered.
void LetFingersPress(SceneObject& object, bool canPress)
{
    if (Rect::Of(&object) && (!canPress || object.Get<CanvasGroup>()))
        GroupOf(object).SetInteractable(canPress);
}

// If it shrank, all that stands at its edges would fly across the middle of the picture. So it fades.
bool FillsItsParent(const SceneObject& object)
{
    const Rect* const rect = Rect::Of(&object);
    return rect && rect->AnchorMin() == glm::vec2(0) && rect->AnchorMax() == glm::vec2(1);
}

} // namespace

Presence& Presence::Of(SceneObject& object)
{
    auto* const presence = object.Get<Presence>();
    return presence ? *presence : *object.Add<Presence>();
}

void Presence::Show()
{
    m_change.Kill();
    const bool wasThere = Owner()->IsActive() && !std::exchange(m_isLeaving, false);
    Owner()->SetActive(true);
    MakeWhole();
    if (!wasThere)
        Owner()->SetScale(m_scale * m_firstSize);
    m_change = Tween::Scale(Owner(), m_scale, m_secondsToCome).Ease(Easing::OutBack);
}

void Presence::Hide()
{
    if (!Owner()->IsActive() || std::exchange(m_isLeaving, true))
        return;
    LetFingersPress(*Owner(), false);
    m_change.Kill();
    m_change = FillsItsParent(*Owner()) ? Tween::Alpha(&GroupOf(*Owner()), 0, m_secondsToLeave)
                                        : Tween::Scale(Owner(), glm::vec3(0), m_secondsToLeave);
    m_change.Ease(Easing::InQuad).Then({this, &Presence::Go});
}

void Presence::Go()
{
    m_isLeaving = false;
    Owner()->SetActive(false);
    MakeWhole();
}

void Presence::MakeWhole()
{
    LetFingersPress(*Owner(), true);
    Owner()->SetScale(m_scale);
    if (FillsItsParent(*Owner()))
        GroupOf(*Owner()).SetAlpha(1);
}
