#pragma once

#include "engine/scene/Component.h"

#include <array>
#include <vector>

// How many frames a second the player sees, from the start of a class to its end. One in the scene counts for everybody
// who asks.
class FrameRateTracker : public Component {
public:
    struct FrameRateData {
        float averageFrameRate = 0;
        float frameRateStd = 0; // the standard deviation of the seconds
        float percentile95 = 0; // what 95 % of the seconds reach
        int numFrames = 0; // how many seconds there were
    };

    static void StartTracking();
    static FrameRateData StopTracking();
    static bool IsTracking() { return s_isTracking; }

    void OnFrame() override;

private:
    static inline bool s_isTracking = false;
    static inline int s_frameCount = 0;
    static inline double s_totalFrameTime = 0;

    static inline std::array<float, 120> s_frames{}; // seconds, of the second that runs
    static inline std::size_t s_rollingFrameCount = 0;
    static inline float s_rollingFrameTime = 0;
    static inline std::vector<float> s_fpss; // one for each second

    BOOST_DESCRIBE_CLASS(FrameRateTracker, (Component), (), (), ())
};
