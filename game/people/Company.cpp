/*
 * Shows and hides a group of children as the live camera changes, and chooses the animator state
 * each goes on with. OnFrame looks the live camera up among the configured shots and leaves a
 * difference to Change, which resets wait, exits and answer. The events and LeanIn set a list of
 * answering states that the children step through until the shot changes. The live shot, exits and
 * answer are pointers into this component's own vectors, which therefore mustn't be resized
 * meanwhile.
 */
#include "game/people/Company.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "game/vocabulary/GameplayEvents.h"

#include <algorithm>

void Company::OnCreated()
{
    GameplayEvents::TeacherReact += {this, &Company::React};
    GameplayEvents::Celebrated += {this, &Company::Celebrate};
}

void Company::OnFrame()
{
    const auto found =
        std::ranges::find(m_shots, VirtualCamera::Live(), [](const Shot& shot) { return shot.shot.Get(); });
    if (const Shot* const live = found == m_shots.end() ? nullptr : &*found; live != m_live)
        Change(live);
    // Fires once per wait, since a wait of 0 or less fails the first test.
    if (m_wait > 0 && (m_wait -= Time::Delta()) <= 0)
        for (SceneObject* const child : Owner()->Children())
            child->SetActive(true);
    for (SceneObject* const child : Owner()->Children()) {
        auto* const animator = child->IsActive() ? child->Get<Animator>() : nullptr;
        if (!animator || animator->NormalisedTime() < 1)
            continue;
        if (!m_live)
            child->SetActive(!IsOut(*animator));
        else if (m_answer)
            AnswerOn(*animator);
        else if (!animator->IsCurrent(m_live->mood))
            animator->CrossFade(m_live->mood, 0.2f);
    }
}

void Company::Change(const Shot* live)
{
    // Read before both members are overwritten: children still waited for have no exit to play.
    const bool areThere = m_live && m_wait <= 0;
    m_exits = !live && areThere && !m_live->exits.empty() ? &m_live->exits : nullptr;
    m_wait = live && !m_live ? live->wait : 0; // who is there stays
    m_live = live;
    m_answer = nullptr;
    if (m_confetti)
        m_confetti->SetActive(false);
    std::size_t next = 0;
    for (SceneObject* const child : Owner()->Children()) {
        child->SetActive((m_live && m_wait <= 0) || m_exits);
        // With two exits, children 0, 1 and 2 get exits 0, 1 and 0.
        if (m_exits)
            child->Get<Animator>()->CrossFade((*m_exits)[next++ % m_exits->size()], 0.1f);
    }
}

bool Company::IsOut(const Animator& child) const
{
    // A child whose exit isn't current yet has only ended its former state, and must stay.
    return !m_exits || std::ranges::any_of(*m_exits, [&](const std::string& exit) { return child.IsCurrent(exit); });
}

void Company::AnswerOn(Animator& child)
{
    child.CrossFade((*m_answer)[m_next++ % m_answer->size()], 0.15f);
}

void Company::React(float percentage)
{
    constexpr float Good = 0.5f; // what pleases the teacher
    Answer(percentage >= Good ? m_happy : m_worried);
}

void Company::Celebrate()
{
    if (!m_live || !m_confetti)
        return;
    m_confetti->SetActive(false); // some may still fall
    m_confetti->SetActive(true);
}

void Company::LeanIn()
{
    Answer(m_curious);
}

void Company::Answer(const std::vector<std::string>& states)
{
    if (!m_live || states.empty())
        return;
    m_answer = &states;
    m_next = 0;
    for (SceneObject* const child : Owner()->Children())
        AnswerOn(*child->Get<Animator>());
}
