/*
 * Measures the frame rate between StartTracking and StopTracking. OnFrame adds up frame times and
 * makes one sample of about each second, and StopTracking sums the samples up. The state is
 * static, so all callers share a single measurement.
 */
#include "game/quality/FrameRateTracker.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// An empty range gives 0 instead of a division by zero.
float Mean(auto first, auto last)
{
    return first == last ? 0 : std::accumulate(first, last, 0.0f) / static_cast<float>(last - first);
}

} // namespace

void FrameRateTracker::StartTracking()
{
    if (s_isTracking)
        return;
    s_isTracking = true;
    s_frameCount = 0;
    s_rollingFrameCount = 0;
    s_totalFrameTime = s_rollingFrameTime = 0;
    s_fpss.clear();
    s_fpss.reserve(300);
}

void FrameRateTracker::OnFrame()
{
    if (!s_isTracking)
        return;
    const float seconds = Time::UnscaledDelta();
    ++s_frameCount;
    s_totalFrameTime += seconds;
    s_rollingFrameTime += seconds;
    s_frames[s_rollingFrameCount] = seconds;
    if (s_rollingFrameTime <= 1) {
        s_rollingFrameCount = (s_rollingFrameCount + 1) % s_frames.size();
        return;
    }
    // The frame that went over the second is left out of the mean.
    if (const float mean = Mean(s_frames.begin(), s_frames.begin() + s_rollingFrameCount); mean > 0)
        s_fpss.push_back(1 / mean); // a frame of more than a second has none before it
    // Carries the rest over: after 1.01 seconds the next one begins with 0.01.
    s_rollingFrameTime -= 1;
    s_rollingFrameCount = 0;
}

FrameRateTracker::FrameRateData FrameRateTracker::StopTracking()
{
    s_isTracking = false;
    FrameRateData data{.numFrames = static_cast<int>(s_fpss.size())};
    if (s_totalFrameTime > 0)
        data.averageFrameRate = static_cast<float>(std::max(s_frameCount, 1) / s_totalFrameTime);
    if (s_fpss.empty())
        return data;
    std::ranges::sort(s_fpss);
    const auto last = s_fpss.size() - 1;
    // In ascending order the low end is what nearly all samples reach: 50 samples give index 3,
    // from 2.5 rounded up. A single one would give 1, which is held at 0.
    data.percentile95 =
        s_fpss[std::min(static_cast<std::size_t>(std::ceil(0.05 * static_cast<double>(last + 1))), last)];
    const float mean = Mean(s_fpss.begin(), s_fpss.end());
    float squares = 0;
    for (const float fps : s_fpss)
        squares += (fps - mean) * (fps - mean);
    data.frameRateStd = std::sqrt(squares / static_cast<float>(s_fpss.size()));
    return data;
}
