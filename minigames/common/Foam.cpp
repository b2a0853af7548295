/*
 * Runs the life of one blob in a single routine: it grows from nothing in 4 to 6 seconds, stays
 * for 15, shrinks in 1, and so is gone after 20 to 22.
 */
#include "minigames/common/Foam.h"

#include "engine/core/Random.h"
#include "minigames/common/FireExtinguisher.h"

void Foam::Setup(FireExtinguisher* extinguisher, glm::vec3 scaleTo)
{
    m_extinguisher = extinguisher;
    Owner()->SetScale(0);
    StartRoutine(ComeAndGo(scaleTo));
}

Routine Foam::ComeAndGo(glm::vec3 scaleTo)
{
    constexpr float Linger = 15, Shrink = 1; // seconds
    const float growth = Random::Between(MIN_SCALE_TIME, MAX_SCALE_TIME);
    co_await Finished(Tween::Scale(Owner(), scaleTo, growth).Ease(Easing::OutCirc));
    co_await Seconds(Linger);
    co_await Finished(Tween::Scale(Owner(), glm::vec3(0), Shrink).Ease(Easing::InCirc));
    // Signs off before it is destroyed; the extinguisher may have gone earlier.
    if (m_extinguisher)
        m_extinguisher->DestroyFoam(this);
    Owner()->Destroy();
}
