/*
 * A new tap stops the old routine first, lest it calm the layer mid-laugh.
 */
#include "engine/animation/Ticklish.h"

void Ticklish::OnPointerDown(PointerEvent&)
{
    StopRoutines();
    StartRoutine(Laugh());
}

Routine Ticklish::Laugh()
{
    auto& animator = *Get<Animator>();
    co_await Finished(animator.CrossFade(m_state, 0.05f, m_layer));
    animator.CrossFade(m_calm, 0.25f, m_layer);
}
