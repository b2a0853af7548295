#pragma once

#include "engine/scene/SceneObject.h"
#include "game/startup/Milestones.h"

// Tells when the first splash screen of a new player comes and goes.
class SendSplashMilestone : public Component {
public:
    using Milestones = MilestoneAnalyticsEvents;
    void OnCreated() override
    {
        Milestones::SendMilestoneOnce(Milestones::MilestoneContext::FTUE_SPLASH_START, "ftue_splash");
    }
    void OnDestroyed() override
    {
        Milestones::SendMilestoneOnce(Milestones::MilestoneContext::FTUE_SPLASH_END, "ftue_splash_end");
    }

private:
    BOOST_DESCRIBE_CLASS(SendSplashMilestone, (Component), (), (), ())
};
