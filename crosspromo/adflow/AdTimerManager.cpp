/*
 * Measures three countdowns from one common start, in real time. InitialiseTimers replaces all of
 * them at once, UpdateTimers ends those that are due and reports them through m_completed, and the
 * getters work out what is left from the same start. The array is indexed by TimerType, so the
 * order in InitialiseTimers has to match its values.
 */
#include "crosspromo/adflow/AdTimerManager.h"

#include "crosspromo/XPromoLog.h"
#include "engine/scene/Time.h"

#include <algorithm>

void AdTimerManager::InitialiseTimers(float skipTimer, float closeTimer, float autoClickTimer)
{
    m_timers = {{{skipTimer, skipTimer > 0}, {closeTimer, closeTimer > 0}, {autoClickTimer, autoClickTimer > 0}}};
    m_startTime = Time::RealSinceStart();
    LogXPromo("[AdTimerManager] Timers initialised - skip:" + std::to_string(skipTimer)
              + "s close:" + std::to_string(closeTimer) + "s auto:" + std::to_string(autoClickTimer)
              + "s at unscaledTime:" + std::to_string(m_startTime));
}

void AdTimerManager::ResetTimers()
{
    m_timers = {};
    LogXPromo("[AdTimerManager] All timers reset");
}

void AdTimerManager::StopAutoClickTimer()
{
    if (std::exchange(m_timers[static_cast<std::size_t>(TimerType::AUTO_CLICK)].isActive, false))
        LogXPromo("[AdTimerManager] Auto-click timer stopped due to user interaction");
}

// Whoever hears of one may start the others anew.
void AdTimerManager::UpdateTimers()
{
    for (const TimerType type : {TimerType::SKIP, TimerType::CLOSE, TimerType::AUTO_CLICK}) {
        // Taken anew for each type, because m_completed may have called InitialiseTimers and moved
        // m_startTime.
        const double elapsed = Time::RealSinceStart() - m_startTime + Time::Hair;
        Timer& timer = m_timers[static_cast<std::size_t>(type)];
        if (!timer.isActive || elapsed < timer.duration)
            continue;
        // Cleared before the call: done after it, this would switch off a timer that the listener
        // has just restarted.
        timer.isActive = false;
        constexpr const char* Names[] = {"Skip", "Close", "Auto-click"};
        LogXPromo(std::string("[AdTimerManager] ") + Names[static_cast<std::size_t>(type)] + " timer completed");
        m_completed(type);
    }
}

float AdTimerManager::GetTimeRemaining(TimerType type) const
{
    const Timer& timer = m_timers[static_cast<std::size_t>(type)];
    const auto elapsed = static_cast<float>(Time::RealSinceStart() - m_startTime);
    return timer.isActive ? std::max(timer.duration - elapsed, 0.0f) : 0;
}

float AdTimerManager::GetTimerProgress(TimerType type) const
{
    const Timer& timer = m_timers[static_cast<std::size_t>(type)];
    // With 5 seconds set and 2 gone it is 3 / 5 = 0.6. An active timer's duration is above 0, so
    // there is no division by zero.
    return timer.isActive ? GetTimeRemaining(type) / timer.duration : 0;
}
