/*
 * Sends milestones as game events whose name and number follow from the place in the enum, and
 * keeps a saved flag for those that may be sent only once.
 */
#include "game/startup/Milestones.h"

#include "boot/Riredara.h"
#include "game/records/GameBuckets.h"
#include "game/vocabulary/GameEventCatalogue.h"

void MilestoneAnalyticsEvents::SendMilestone(MilestoneContext context, bool constant)
{
    // Misspelt as its receivers know it.
    constexpr const char* Names[] = {"ftue_tutorial_tovaloscreen_start", "ftue_tutorial_tovaloscreen_end",
                                     "ftue_tutorial_splashscreen_start", "ftue_tutorial_splashcreen_end",
                                     "ftue_tutorial_first_session_start"};
    // Names must keep the order and length of the enum. FTUE_SPLASH_START is 2, so it picks the
    // third name and sends 3 as its number.
    const int number = static_cast<int>(context);
    SendGameEvent(MilestoneEvent{Names[number], static_cast<float>(number + 1), constant});
}

void MilestoneAnalyticsEvents::SendMilestoneOnce(MilestoneContext context, const std::string& key)
{
    if (!Riredara::Analytics || BucketGameplay::GetMilestone(key, false)) // scenes also go when the program ends
        return;
    SendMilestone(context, true);
    BucketGameplay::SetMilestone(key, true);
    SaveDataManager::Current().Save(false);
}
