#include "minigames/common/Foam.h"

#include "engine/core/Random.h"
#include "minigames/common/FireExtinguisher.h"

void Foam::Setup(FireExtinguisher* extinguisher, const glm::vec3& scaleTo)
{
    constexpr float Linger = 15, Shrink = 1; // seconds
    m_extinguisher = extinguisher;
    Owner()->SetScale(0);
    Tween::Scale(Owner(), scaleTo, Random::Between(MIN_SCALE_TIME, MAX_SCALE_TIME))
        .Ease(Easing::OutCirc)
        .Then(Tween::Scale(Owner(), glm::vec3(0), Shrink)
                  .Ease(Easing::InCirc)
                  .After(Linger)
                  .Then({this, &Foam::ScaleDownComplete}));
}

void Foam::ScaleDownComplete()
{
    if (m_extinguisher)
        m_extinguisher->DestroyFoam(this);
    Owner()->Destroy();
}
