/*
 * Keeps the animations of the owner's children in tune with the live camera shot and lets them
 * answer the teacher. OnFrame finds the shot and leaves it in m_live, which points into m_shots;
 * React reads it and does nothing while it is null.
 */
#include "game/Company.h"

#include "engine/scene/SceneObject.h"
#include "game/GameplayEvents.h"

#include <algorithm>

void Company::OnCreated()
{
    GameplayEvents::TeacherReact += {this, &Company::React};
}

void Company::OnDestroyed()
{
    GameplayEvents::TeacherReact -= {this, &Company::React};
}

void Company::OnFrame()
{
    const auto found =
        std::ranges::find(m_shots, VirtualCamera::Live(), [](const Shot& shot) { return shot.shot.Get(); });
    m_live = found == m_shots.end() ? nullptr : &*found;
    for (SceneObject* const child : Owner()->Children()) {
        child->SetActive(m_live != nullptr);
        auto* const animator = child->Get<Animator>();
        // Waiting for a time of 1 lets a reaction play out before the mood returns.
        if (m_live && animator->NormalisedTime() >= 1 && !animator->IsCurrent(m_live->mood))
            animator->CrossFade(m_live->mood, 0.2f);
    }
}

void Company::React(float percentage)
{
    constexpr float Good = 0.5f; // what pleases the teacher
    const auto& states = percentage >= Good ? m_happy : m_worried;
    if (!m_live || states.empty())
        return;
    // States are dealt out in turn: with two of them, children 0, 1 and 2 get states 0, 1 and 0.
    std::size_t next = 0;
    for (const SceneObject* const child : Owner()->Children())
        child->Get<Animator>()->CrossFade(states[next++ % states.size()], 0.15f);
}
