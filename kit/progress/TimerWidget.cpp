/*
 * Runs a clock up or down frame by frame, writes it to a label and fires timed actions. Both ways
 * of starting go through Begin; OnFrame then moves the clock, calls the finish callback at 0,
 * refreshes the label and runs an action that is due.
 */
#include "kit/progress/TimerWidget.h"

#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <utility>

void TimerWidget::OnCreated()
{
    // Highest time first, as a countdown meets them; m_nextAction walks this order.
    std::ranges::stable_sort(m_timeActions, std::ranges::greater(), &TimeAction::time);
}

void TimerWidget::Begin(float seconds)
{
    m_running = true;
    m_timer = seconds;
    m_lastSecond = -1;
    m_nextAction = 0;
}

void TimerWidget::StartTimer()
{
    m_countDown = false;
    Begin(0);
}

void TimerWidget::StartCountDown(float seconds, Callback<> callback)
{
    m_countDown = true;
    m_time = seconds;
    m_countDownFinishedCallback = std::move(callback);
    Begin(seconds);
}

void TimerWidget::OnFrame()
{
    if (!m_running)
        return;
    m_timer += m_countDown ? -Time::Delta() : Time::Delta();
    if (m_countDown && m_timer <= 0) {
        m_timer = 0;
        m_running = false;
        // The member is emptied before the call, so a callback that starts another countdown keeps
        // the new one's callback.
        std::exchange(m_countDownFinishedCallback, {})();
    }
    Show();

    const int second = static_cast<int>(std::floor(m_timer));
    // A countdown from 10 may stand at 9.98 after its first frame, which is second 9: an action at
    // 10 still runs, as 10 is not below 9.
    if (std::exchange(m_lastSecond, second) == second || m_nextAction == m_timeActions.size()
        || m_timeActions[m_nextAction].time < second)
        return;
    s_actionTime = second;
    m_timeActions[m_nextAction++].action(); // which may begin another round
}

void TimerWidget::Show() const
{
    if (!m_display)
        return;
    const int seconds = static_cast<int>(std::floor(m_timer));
    char text[32];
    if (m_displayFormat == Format::MINUTES_SECONDS)
        std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
    else
        std::snprintf(text, sizeof text, "%d", seconds + (m_displayFormat == Format::SECONDS_PLUS_1));
    m_display->SetText(text);
}
