#include "crosspromo/adflow/AdTimerManager.h"

#include "engine/scene/Time.h"

#include <algorithm>

void AdTimerManager::InitialiseTimers(float skipTimer, float closeTimer, float autoClickTimer)
{
    m_timers = {{{skipTimer, skipTimer > 0}, {closeTimer, closeTimer > 0}, {autoClickTimer, autoClickTimer > 0}}};
    m_startTime = Time::RealSinceStart();
}

// Whoever hears of one may reset the others.
void AdTimerManager::UpdateTimers()
{
    const double elapsed = Time::RealSinceStart() - m_startTime + Time::Hair;
    for (const TimerType type : {TimerType::SKIP, TimerType::CLOSE, TimerType::AUTO_CLICK}) {
        Timer& timer = m_timers[static_cast<std::size_t>(type)];
        if (!timer.isActive || elapsed < timer.duration)
            continue;
        timer.isActive = false;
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
    return timer.isActive ? GetTimeRemaining(type) / timer.duration : 0;
}
