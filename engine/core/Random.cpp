/*
 * All draws advance one state, so their order decides the results.
 */
#include "engine/core/Random.h"

namespace {

std::uint64_t s_state = 0x9E3779B97F4A7C15;

} // namespace

void Random::Seed(std::uint64_t seed)
{
    s_state = seed;
}

std::uint32_t Random::Bits()
{
    std::uint64_t z = s_state += 0x9E3779B97F4A7C15; // SplitMix64
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
    z = (z ^ z >> 27) * 0x94D049BB133111EB;
    return static_cast<std::uint32_t>((z ^ z >> 31) >> 32);
}

int Random::Between(int first, int last)
{
    const std::uint64_t count = static_cast<std::uint64_t>(static_cast<std::int64_t>(last) - first) + 1;
    // Scales 32 random bits to the count: from 1 to 6, a draw of 0x80000000 gives 1 + 3 = 4.
    return static_cast<int>(first + static_cast<std::int64_t>(Bits() * count >> 32));
}

float Random::Between(float first, float last)
{
    // 24 bits fit a float exactly, and dividing by their maximum lets last be reached.
    return first + (last - first) * (static_cast<float>(Bits() >> 8) / static_cast<float>(0xFFFFFF));
}
