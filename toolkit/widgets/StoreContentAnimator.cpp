/*
 * Collects the animators on a panel, hides them all and then starts them one by one, from
 * OnStarted the first time and from OnEnabled after that.
 */
#include "toolkit/widgets/StoreContentAnimator.h"

#include "engine/ui/LayoutGroup.h"

#include <ranges>

void StoreContentAnimator::OnStarted()
{
    m_hasStarted = true;
    StartRoutine(Enter());
}

void StoreContentAnimator::OnEnabled()
{
    if (m_hasStarted)
        StartRoutine(Enter());
}

Routine StoreContentAnimator::Enter()
{
    // What is on the panel may be exchanged while it is hidden.
    std::vector<Ref<Animator>> animators;
    // Children A, B and C, where B is a layout group of b1 and b2, give C, b1, b2, A: only the
    // outer order is reversed.
    for (const SceneObject* const child : Owner()->Children() | std::views::reverse)
        if (auto* const animator = child->Get<Animator>())
            animators.emplace_back(animator);
        else if (child->Get<LayoutGroup>())
            for (const SceneObject* const inner : child->Children())
                if (auto* const animated = inner->Get<Animator>())
                    animators.emplace_back(animated);

    for (const auto& animator : animators)
        animator->Play(ANIM_HIDDEN);
    co_await NextFrame();
    for (const auto& animator : animators) {
        // An animator may have gone during the waits; its turn still takes its 0.05 seconds.
        if (animator)
            animator->Play(ANIM_IN);
        co_await Seconds(IN_DELAY);
    }
}
