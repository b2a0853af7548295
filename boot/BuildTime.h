#pragma once

#include <cstdint>

struct BuildTime {
    static const std::int64_t
        BUILD_TIME; // epoch milliseconds; that of the last commit, so that a build can be repeated
};
