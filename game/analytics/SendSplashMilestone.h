#pragma once

#include "boot/Riredara.h"
#include "engine/scene/SceneObject.h"
#include "game/analytics/GameAnalytics.h"

// Tells when the first splash screen of a new player comes and goes.
class SendSplashMilestone : public Component {
public:
    void OnCreated() override { Send(MilestoneAnalyticsEvents::MilestoneContext::FTUE_SPLASH_START, "ftue_splash"); }
    void OnDestroyed() override
    {
        Send(MilestoneAnalyticsEvents::MilestoneContext::FTUE_SPLASH_END, "ftue_splash_end");
    }

private:
    void Send(MilestoneAnalyticsEvents::MilestoneContext context, const char* key)
    {
        if (Riredara::Analytics) // or the program ends
            MilestoneAnalyticsEvents::SendMilestoneOnce(context, key);
    }

    BOOST_DESCRIBE_CLASS(SendSplashMilestone, (Component), (), (), ())
};
