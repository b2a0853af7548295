#include "toolkit/widgets/Presence.h"

#include "engine/ui/CanvasGroup.h"

#include <utility>

namespace {

// What is on its way out takes no press any more: the next finger would answer what is answered.
void LetFingersPress(SceneObject& object, bool canPress)
{
    auto* group = object.Get<CanvasGroup>();
    if (!group && !canPress && Rect::Of(&object))
        group = object.Add<CanvasGroup>();
    if (group)
        group->SetInteractable(canPress);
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
    LetFingersPress(*Owner(), true);
    Owner()->SetScale(wasThere ? m_scale : m_scale * 0.8f);
    m_change = Tween::Scale(Owner(), m_scale, 0.28f).Ease(Easing::OutBack);
}

void Presence::HideAfter(float seconds)
{
    if (!Owner()->IsActive() || std::exchange(m_isLeaving, true))
        return;
    if (seconds == 0)
        LetFingersPress(*Owner(), false);
    m_change.Kill();
    m_change =
        Tween::Scale(Owner(), glm::vec3(0), 0.16f).Ease(Easing::InQuad).After(seconds).Then({this, &Presence::Go});
}

void Presence::Go()
{
    m_isLeaving = false;
    LetFingersPress(*Owner(), true);
    Owner()->SetActive(false);
    Owner()->SetScale(m_scale);
}
