#include "screens/HudHint.h"

#include "engine/animation/Tween.h"
#include "game/GameplayEvents.h"

void HudHint::OnCreated()
{
    GameplayEvents::MiniGameFinished += {this, &HudHint::HideAfterClass};
}

void HudHint::Show()
{
    Tween::KillAllOf(Owner());
    Owner()->SetActive(true);
    Owner()->SetScale(0.8f);
    Tween::Scale(Owner(), glm::vec3(1), 0.28f).Ease(Easing::OutBack);
}

void HudHint::Hide()
{
    if (!Owner()->IsActive())
        return;
    Tween::KillAllOf(Owner());
    Tween::Scale(Owner(), glm::vec3(0), 0.16f).Ease(Easing::InQuad).Then([hint = Ref(Owner())] {
        if (hint)
            hint->SetActive(false);
    });
}
