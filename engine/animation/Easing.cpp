/*
 * Turns a share of time into a share of the way. Ease clamps the time, answers Linear and Step
 * itself, and splits the number of any other easing into a family, which In computes, and one of
 * three forms. So the order of the enum is part of the arithmetic.
 */
#include "engine/animation/Easing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Power(float t, int exponent)
{
    float result = t;
    for (; exponent > 1; --exponent)
        result *= t;
    return result;
}

float Bounce(float t) // out
{
    constexpr float Strength = 7.5625f, Width = 2.75f;
    if (t < 1 / Width)
        return Strength * t * t;
    // Each later arc has its own middle and floor, chosen so that it meets its neighbours at 1.
    const float middle = t < 2 / Width ? 1.5f : t < 2.5f / Width ? 2.25f : 2.625f;
    const float floor = t < 2 / Width ? 0.75f : t < 2.5f / Width ? 0.9375f : 0.984375f;
    t -= middle / Width;
    return Strength * t * t + floor;
}

// The In form of each family; Out is the same from the end, InOut both halves. What swings does so more in a half, so
// that it looks the same.
float In(int family, float t, bool isHalf = false)
{
    const float back = isHalf ? 2.5949095f : 1.70158f;
    const float period = isHalf ? 4.5f : 3;
    switch (family) {
    case 0: return 1 - std::cos(t * Pi / 2);
    case 1: return t * t * ((back + 1) * t - back);
    case 2:
    case 3:
    case 4:
    case 5: return Power(t, family);
    case 6: return t <= 0 ? 0 : std::exp2(10 * t - 10);
    // The power alone would begin at about 0.001 instead of 0.
    case 7: return 1 - std::sqrt(1 - t * t);
    case 8:
        return t <= 0 || t >= 1 ? t : -std::exp2(10 * t - 10) * std::sin((t * 10 - 10 - period / 4) * 2 * Pi / period);
    default: return 1 - Bounce(1 - t);
    }
}

} // namespace

float Ease(Easing easing, float time)
{
    const float t = std::clamp(time, 0.0f, 1.0f);
    if (easing == Easing::Linear)
        return t;
    if (easing == Easing::Step)
        return t < 1 ? 0 : 1;
    // OutQuad is 8, so index 7: family 2, form 1. At 0.5 that gives 1 - 0.25 = 0.75.
    const int index = static_cast<int>(easing) - 1;
    const int family = index / 3;
    switch (index % 3) {
    case 0: return In(family, t);
    case 1: return 1 - In(family, 1 - t);
    default: return t < 0.5f ? In(family, 2 * t, true) / 2 : 1 - In(family, 2 - 2 * t, true) / 2;
    }
}
