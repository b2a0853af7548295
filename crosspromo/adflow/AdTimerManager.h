#pragma once

#include "crosspromo/campaigns/CrossPromoAd.h"
#include "engine/core/Callback.h"

#include <array>

// The countdowns beside what an ad shows now, in the player's seconds. Each that ends is told once; one of 0 seconds
// never runs.
class AdTimerManager {
public:
    explicit AdTimerManager(Callback<TimerType> completed)
        : m_completed(std::move(completed))
    {
    }

    void InitialiseTimers(float skipTimer, float closeTimer, float autoClickTimer);
    void UpdateTimers(); // every frame
    void StopAutoClickTimer();
    void ResetTimers();

    float GetTimeRemaining(TimerType type) const;
    float GetTimerProgress(TimerType type) const; // the share that is left: 1 at the start

private:
    struct Timer {
        float duration = 0;
        bool isActive = false;
    };

    const Callback<TimerType> m_completed;
    std::array<Timer, 3> m_timers; // by type
    double m_startTime = 0;
};
