/*
 * Keeps achievements in the save data and sends them on in passes. QueueAchievement merges a
 * report into the stored list. ProcessQueue, called from outside or when the network returns,
 * sends a copy of that list through GooglePlayAchievements::Send, and TakeAnswer removes from the
 * stored list what has arrived. One pass has to be answered in full before the next may start.
 */
#include "social/OfflineAchievementQueue.h"

#include "boot/CoreEvents.h"
#include "boot/CoreServices.h"
#include "boot/QXConfig.h"
#include "boot/QXConnectivityManager.h"
#include "boot/Riredara.h"
#include "social/GooglePlayAchievements.h"
#include "social/GooglePlayPlatform.h"
#include "social/SocialPlatformsUtils.h"

#include <algorithm>

using Queue = std::vector<QueuedAchievement>;

namespace {

// Name and kind together identify an entry, since the two kinds merge differently;
// QueueAchievement thereby adds no second entry for the same pair.
Queue::iterator Find(Queue& queue, const std::string& name, bool isIncrement)
{
    return std::ranges::find_if(queue, [&](const QueuedAchievement& queued) {
        return queued.achievementName == name && queued.isIncrement == isIncrement;
    });
}

std::string Describe(const std::string& name, float progress, bool isIncrement)
{
    return "Queued achievement '" + name + "' with progress " + JsonSerializer::JsonEncode(progress)
        + " (increment: " + (isIncrement ? "True" : "False") + ")";
}

void PrintQueue(const Queue& queue)
{
    SocialPlatformsUtils::Log("OfflineAchievementQueue - PrintQueue :: Queue size: " + std::to_string(queue.size()));
    std::string lines;
    for (const QueuedAchievement& queued : queue)
        lines += "OfflineAchievementQueue - PrintQueue :: "
            + Describe(queued.achievementName, queued.progress, queued.isIncrement) + "\n";
    SocialPlatformsUtils::Log(lines);
}

} // namespace

// The owner hands itself over while it is still being constructed, so the reference is stored and
// nothing may be called on it here.
OfflineAchievementQueue::OfflineAchievementQueue(GooglePlayAchievements& achievements)
    : m_achievements(achievements)
{
    CoreEvents::OnConnectivityStatusChanged += {this, &OfflineAchievementQueue::HandleConnectivityChanged};
}

OfflineAchievementQueue::~OfflineAchievementQueue()
{
    CoreEvents::OnConnectivityStatusChanged -= {this, &OfflineAchievementQueue::HandleConnectivityChanged};
}

void OfflineAchievementQueue::QueueAchievement(const std::string& name, float progress, bool isIncrement)
{
    Queue queue = BucketSocialPlatforms::OfflineAchievementsQueue();
    // Increments add up, so 2 and then 3 become 5. Of set values the higher stays, so 40 and then
    // 25 remain 40.
    const auto same = Find(queue, name, isIncrement);
    if (same == queue.end())
        queue.push_back({name, progress, isIncrement});
    else
        same->progress = isIncrement ? same->progress + progress : std::max(same->progress, progress);
    // The list above is a copy, so without this the change would be lost.
    BucketSocialPlatforms::SetOfflineAchievementsQueue(queue);
    SocialPlatformsUtils::Log("OfflineAchievementQueue :: " + Describe(name, progress, isIncrement)
                              + ". Queue size: " + std::to_string(queue.size()));
    if (QXConfig::SocialPlatforms().m_enableDetailedLogging)
        PrintQueue(queue);
}

void OfflineAchievementQueue::HandleConnectivityChanged(bool isConnected)
{
    if (!isConnected || BucketSocialPlatforms::OfflineAchievementsQueue().empty())
        return;
    SocialPlatformsUtils::Log("OfflineAchievementQueue :: Connection restored, processing queued achievements");
    ProcessQueue();
}

void OfflineAchievementQueue::ProcessQueue()
{
    const Queue queue = BucketSocialPlatforms::OfflineAchievementsQueue();
    if (queue.empty() || !m_achievements.m_platform.IsLoggedIn())
        return;
    if (!Riredara::Core->connectivity->IsConnected())
        return SocialPlatformsUtils::Log(
            "OfflineAchievementQueue :: No internet connection, skipping queue processing");
    if (m_pendingAnswers > 0) // perhaps only since the last line: it tells everybody if the network is back
        return SocialPlatformsUtils::Log("OfflineAchievementQueue :: Already processing queue");
    SocialPlatformsUtils::Log("OfflineAchievementQueue :: Processing " + std::to_string(queue.size())
                              + " queued achievements");
    // Set for the whole pass before the first Send: if an answer came at once, a count kept along
    // the way would reach zero too early. Send owes one answer for each entry, or the count stays
    // above zero and later passes are turned away.
    m_pendingAnswers = queue.size();
    for (const QueuedAchievement& queued : queue)
        m_achievements.Send(
            queued.achievementName, queued.progress, [this, queued](bool success) { TakeAnswer(queued, success); },
            queued.isIncrement);
}

// Only what has arrived leaves the queue: the player may have added to it meanwhile.
void OfflineAchievementQueue::TakeAnswer(const QueuedAchievement& reported, bool success)
{
    Queue queue = BucketSocialPlatforms::OfflineAchievementsQueue();
    if (success) {
        SocialPlatformsUtils::Log("OfflineAchievementQueue :: Successfully reported queued achievement '"
                                  + reported.achievementName + "'");
        const auto queued = Find(queue, reported.achievementName, reported.isIncrement);
        if (queued != queue.end()) {
            // Example for increments: 3 were sent and 2 added since, so the entry says 5 and 2
            // stay for the next pass. For set values: 40 was sent and 60 reported since, so the
            // entry stays at 60, because the difference of 20 isn't itself a goal.
            const float left = queued->progress - reported.progress;
            if (left <= 0)
                queue.erase(queued);
            else if (reported.isIncrement)
                queued->progress = left;
            BucketSocialPlatforms::SetOfflineAchievementsQueue(queue);
        }
    } else {
        // The entry is left in the save data, so the next pass takes it up again.
        SocialPlatformsUtils::Log("OfflineAchievementQueue :: Failed to report queued achievement '"
                                  + reported.achievementName + "', will retry later");
    }
    if (--m_pendingAnswers == 0)
        SocialPlatformsUtils::Log("OfflineAchievementQueue :: Achievements processing complete. Remaining in queue: "
                                  + std::to_string(queue.size()));
}
