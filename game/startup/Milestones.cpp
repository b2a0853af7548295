#include "game/startup/Milestones.h"

#include "analytics/vocabulary/GenericEvent.h"
#include "boot/Riredara.h"
#include "game/records/GameBuckets.h"

void MilestoneAnalyticsEvents::SendMilestone(MilestoneContext context, bool constant)
{
    // Misspelt as its receivers know it.
    constexpr const char* Names[] = {"ftue_tutorial_tovaloscreen_start", "ftue_tutorial_tovaloscreen_end",
                                     "ftue_tutorial_splashscreen_start", "ftue_tutorial_splashcreen_end",
                                     "ftue_tutorial_first_session_start"};
    const int number = static_cast<int>(context);
    auto event = std::make_unique<GenericEvent>();
    event->SetEventName("milestone");
    event->SetStringParam(0, Names[number]);
    event->SetFloatParam(0, static_cast<float>(number + 1));
    event->SetBoolParam(0, constant);
    GenericEvent::Send(std::move(event));
}

void MilestoneAnalyticsEvents::SendMilestoneOnce(MilestoneContext context, const std::string& key)
{
    if (!Riredara::Analytics || BucketGameplay::GetMilestone(key, false)) // scenes also go when the program ends
        return;
    SendMilestone(context, true);
    BucketGameplay::SetMilestone(key, true);
    SaveDataManager::Current().Save(false);
}
