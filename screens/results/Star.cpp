/*
 * Shows a star at scale 0, lets it grow while it drifts to a random point nearby, and shrinks it
 * again after a wait that rises with its index.
 */
#include "screens/results/Star.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"

namespace {

constexpr float Duration = 0.35f;
constexpr float Reach = 40;

} // namespace

void Star::InitStar(int starIndex, float waitTime)
{
    SceneObject* const star = Owner();
    star->SetActive(true);
    star->SetScale(0);
    const glm::vec3 way(Random::Between(-Reach, Reach), Random::Between(-Reach, Reach), 0);
    Tween::Position(star, star->Position() + way, Duration).Ease(m_starMoveToRandomPointCurve);
    Tween::Scale(star, glm::vec3(1), Duration).Ease(m_starScaleUpCurve);
    // With a waitTime of 0.1, star 2 begins to shrink after 0.35 + 2 * 0.1 = 0.55 seconds.
    StartRoutine(AnimateStarsToTopBar(Duration + static_cast<float>(starIndex) * waitTime)); // all are there by then
}

Routine Star::AnimateStarsToTopBar(float wait)
{
    co_await Seconds(wait);
    Tween::Scale(Owner(), glm::vec3(0), Duration).Ease(m_starScaleOutCurve);
}
