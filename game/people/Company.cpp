#include "game/people/Company.h"

#include "engine/scene/SceneObject.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>
#include <utility>

void Company::OnCreated()
{
    GameplayEvents::TeacherReact += {this, &Company::React};
}

void Company::OnFrame()
{
    const auto found =
        std::ranges::find(m_shots, VirtualCamera::Live(), [](const Shot& shot) { return shot.shot.Get(); });
    const Shot* const live = found == m_shots.end() ? nullptr : &*found;
    if (live != std::exchange(m_live, live))
        m_answer = nullptr;
    for (SceneObject* const child : Owner()->Children()) {
        child->SetActive(m_live != nullptr);
        auto* const animator = child->Get<Animator>();
        if (!m_live || animator->NormalisedTime() < 1)
            continue;
        if (m_answer)
            AnswerOn(*animator);
        else if (!animator->IsCurrent(m_live->mood))
            animator->CrossFade(m_live->mood, 0.2f);
    }
}

void Company::AnswerOn(Animator& child)
{
    child.CrossFade((*m_answer)[m_next++ % m_answer->size()], 0.15f);
}

void Company::React(float percentage)
{
    constexpr float Good = 0.5f; // what pleases the teacher
    const auto& states = percentage >= Good ? m_happy : m_worried;
    if (!m_live || states.empty())
        return;
    m_answer = &states;
    m_next = 0;
    for (SceneObject* const child : Owner()->Children())
        AnswerOn(*child->Get<Animator>());
}
