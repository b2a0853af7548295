#pragma once

#include <cstdint>

// The one source of chance for the whole program, so that a run with the same seed is the same run.
class Random {
public:
    static void Seed(std::uint64_t seed);

    static std::uint32_t Bits();
    // From first to last, both included.
    static int Between(int first, int last);
    static float Between(float first, float last);
    // An index below count; count must be positive.
    static int Index(int count) { return Between(0, count - 1); }
    static bool Chance(float share) { return Between(0.0f, 1.0f) < share; }
};
