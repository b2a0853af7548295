#pragma once

#include <cstdint>

// In epoch milliseconds: the time of the last commit, so that a build can be repeated.
struct BuildTime {
    static const std::int64_t BUILD_TIME;
};
