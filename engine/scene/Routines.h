#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

// A routine between its start and its end.
struct RoutineRun : Counted {
    Keep<Component> owner;
    Routine routine;
    Routine::Handle current; // the innermost one, which waits
    Wait wait;
    double wakeAt = 0;
    std::int64_t waitingSince = 0;
    bool stepping = false;
    bool ended = false;
};

// All routines that run, stepped once a frame in the order of their start.
class Routines {
public:
    RoutineHandle Start(Component& owner, Routine routine);
    void StopAllOf(const Component& owner);
    void StopInactive(); // whose object is no longer active
    static void Stop(RoutineRun& run);

    void StepFrame();
    void StepEndOfFrame();
    void Clear();

private:
    void Step(RoutineRun& run);

    std::vector<Keep<RoutineRun>> m_running;
};
