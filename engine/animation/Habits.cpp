/*
 * Each habit keeps its own due time, drawn anew whenever it plays.
 */
#include "engine/animation/Habits.h"

#include "engine/core/Random.h"
#include "engine/scene/Time.h"

void Habits::OnStarted()
{
    m_animator = Get<Animator>();
    m_next.resize(m_habits.size());
    for (std::size_t i = 0; i < m_habits.size(); ++i)
        Plan(i);
}

void Habits::Plan(std::size_t habit)
{
    // Counted from the start of the state, not its end: with a pause of {2, 5}, one begun at 10 s
    // is due again between 12 and 15.
    m_next[habit] = Time::SinceStart() + Random::Between(m_habits[habit].pause.x, m_habits[habit].pause.y);
}

void Habits::OnFrame()
{
    for (std::size_t i = 0; i < m_habits.size(); ++i)
        if (Time::SinceStart() >= m_next[i]) {
            const Habit& habit = m_habits[i];
            m_animator->CrossFade(Random::Of(habit.states), 0.1f, habit.layer);
            Plan(i);
        }
}
