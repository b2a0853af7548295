#pragma once

#include "boot/CoroutineHelper.h"

#include <vector>

// Routines of somebody who is no component: they end with their owner at the latest.
class OwnRoutines {
public:
    OwnRoutines() = default;
    ~OwnRoutines()
    {
        for (RoutineHandle& routine : m_running)
            routine.Stop();
    }
    OwnRoutines(const OwnRoutines&) = delete;
    OwnRoutines& operator=(const OwnRoutines&) = delete;

    RoutineHandle Run(Routine routine)
    {
        std::erase_if(m_running, [](const RoutineHandle& each) { return !each.IsRunning(); });
        return m_running.emplace_back(CoroutineHelper::Run(std::move(routine)));
    }

private:
    std::vector<RoutineHandle> m_running;
};
