#pragma once

#include <cstdint>
#include <string>

// One step through the levels, as analytics reports it. Durations are milliseconds.
struct LevelProgress {
    enum class State { START, COMPLETE, FAIL, QUIT };
    int level = 0;
    int stage = 0;
    State state = State::START;
    int attemptCount = 0; // at this level, from 0; -1 if it was never started
    std::string stageId; // the number of the level, if the game has no name for it
    std::int64_t playDuration = 0;
    std::int64_t adDuration = 0;
};
