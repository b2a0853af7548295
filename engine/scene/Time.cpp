/*
 * Holds one set of frame clocks, which Advance moves on and the getters read. Reset decides
 * whether the epoch clocks are measured or counted from frame times.
 */
#include "engine/scene/Time.h"

#include <algorithm>
#include <chrono>

namespace {

constexpr float LongestStep = 1.0f / 30.0f, LongestMotion = 1.0f / 15.0f;
constexpr std::int64_t SimulatedStart = 1'790'000'000'000; // a school morning

template <class Clock> std::int64_t MillisecondsOf()
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch()).count();
}

} // namespace

Time::Now Time::s_now;

void Time::SetScale(float scale)
{
    s_now.scale = std::max(scale, 0.0f);
}

float Time::MotionDelta()
{
    return std::min(s_now.unscaledDelta, LongestMotion);
}

std::int64_t Time::EpochMilliseconds()
{
    return s_now.simulated ? SteadyMilliseconds() + static_cast<std::int64_t>(s_now.turned * 1000)
                           : MillisecondsOf<std::chrono::system_clock>();
}

std::int64_t Time::SteadyMilliseconds()
{
    using std::chrono::steady_clock;
    if (s_now.simulated)
        return SimulatedStart + static_cast<std::int64_t>((s_now.realSinceStart + s_now.away) * 1000);
    // Worked out on the first measured call and kept, so turning the system clock later changes
    // nothing. EpochMilliseconds reads that clock here and doesn't call back, as the run isn't
    // simulated.
    static const std::int64_t Start = EpochMilliseconds() - MillisecondsOf<steady_clock>();
    return Start + MillisecondsOf<steady_clock>();
}

void Time::Reset(bool simulated)
{
    s_now = {};
    s_now.simulated = simulated;
}

void Time::Advance(double unscaledSeconds)
{
    s_now.unscaledDelta = static_cast<float>(unscaledSeconds);
    s_now.delta = std::min(s_now.unscaledDelta, LongestStep) * s_now.scale;
    // Goes a fifth of the way to the new step: from 0.010, a step of 0.020 leads to 0.012. The
    // first frame has nothing to start from and takes its step whole.
    s_now.smoothDelta = s_now.frame == 0 ? s_now.delta : s_now.smoothDelta + (s_now.delta - s_now.smoothDelta) * 0.2f;
    s_now.sinceStart += s_now.delta;
    s_now.realSinceStart += unscaledSeconds;
    ++s_now.frame;
}
