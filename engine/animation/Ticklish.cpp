#include "engine/animation/Ticklish.h"

void Ticklish::OnPointerDown(PointerEvent&)
{
    StopRoutines();
    StartRoutine(Laugh());
}

Routine Ticklish::Laugh()
{
    auto& animator = *Get<Animator>();
    animator.CrossFade(m_state, 0.05f, m_layer);
    co_await Seconds(animator.LengthOf(m_state));
    animator.CrossFade(m_calm, 0.25f, m_layer);
}
