/*
 * Draws the manager's progress as a bar that follows its value in timed steps. XPChanged starts
 * the filling, while LevelUp only sets a flag; when the bar is full, that flag makes Init read the
 * new level and its progress.
 */
#include "kit/progress/ExperienceWidget.h"

#include <algorithm>
#include <cmath>

void ExperienceWidget::OnCreated()
{
    ExperienceManager::XPChanged += {this, &ExperienceWidget::TakeChange};
    ExperienceManager::LevelUp += {this, &ExperienceWidget::TakeLevelUp};
    Init();
}

void ExperienceWidget::OnEnabled()
{
    Restart(); // its steps ended when the screen went
}

void ExperienceWidget::Init()
{
    const auto write = [this](const Ref<Label>& label, int level) {
        if (label)
            label->SetText(m_prefix + " " + std::to_string(level) + " " + m_suffix);
    };
    const ExperienceManager& manager = *ExperienceManager::Instance();
    // Levels count from 0 but are shown from 1.
    write(m_levelText, manager.Level() + 1);
    write(m_nextLevelText, manager.Level() + 2);
    SetValue(manager.CurrentXPNormalized(), false);
}

void ExperienceWidget::SetValue(float newValue, bool animate)
{
    // An animated change starts from the previous goal, even if the bar had not got there yet.
    if (!animate)
        m_followValue = newValue;
    else if (newValue != m_value)
        m_followValue = m_value;
    m_value = newValue;
    m_progressImage->SetFill(m_followValue);
    Restart();
}

void ExperienceWidget::Restart()
{
    m_filling.Stop();
    if (IsActive())
        m_filling = StartRoutine(Fill());
}

Routine ExperienceWidget::Fill()
{
    while (m_followValue != m_value) {
        const float way = m_value - m_followValue;
        // From 0 to 1 at speed 4 the steps are 0.25, then 0.1875; the minimum keeps the last ones
        // from shrinking for ever.
        const float step = std::max(way / static_cast<float>(std::max(m_valueInterpSpeed, 1)), m_stepValue);
        m_followValue = way <= step ? m_value : m_followValue + step; // it never goes back slowly
        m_progressImage->SetFill(m_followValue);
        co_await Seconds(m_valueDelay);
    }
    ProgressAnimationEnded();
    // The flag is cleared first, since Init starts this routine anew.
    if (std::exchange(m_leveledUp, false) && m_resetOnLevelUp)
        Init();
}
