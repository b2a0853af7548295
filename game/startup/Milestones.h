#pragma once

#include <string>

// The first steps of a new player.
struct MilestoneAnalyticsEvents {
    enum class MilestoneContext {
        FTUE_QX_SCREEN_START,
        FTUE_QX_SCREEN_END,
        FTUE_SPLASH_START,
        FTUE_SPLASH_END,
        FTUE_SESSION_START
    };
    static void SendMilestone(MilestoneContext context, bool constant);
    // Once for each install. The key remembers that it was told.
    static void SendMilestoneOnce(MilestoneContext context, const std::string& key);
};
