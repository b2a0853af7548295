#include "toolkit/widgets/Presence.h"

#include <utility>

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
    Owner()->SetScale(wasThere ? m_scale : m_scale * 0.8f);
    m_change = Tween::Scale(Owner(), m_scale, 0.28f).Ease(Easing::OutBack);
}

void Presence::HideAfter(float seconds)
{
    if (!Owner()->IsActive() || std::exchange(m_isLeaving, true))
        return;
    m_change.Kill();
    m_change =
        Tween::Scale(Owner(), glm::vec3(0), 0.16f).Ease(Easing::InQuad).After(seconds).Then({this, &Presence::Go});
}

void Presence::Go()
{
    m_isLeaving = false;
    Owner()->SetActive(false);
    Owner()->SetScale(m_scale);
}
