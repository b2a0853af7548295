#pragma once

#include "savedata/SdkBuckets.h"

class GooglePlayAchievements;

// Achievements that were reported while the player was signed out. They wait in the save data until the player has
// signed in, or a signed-in player has a network again.
class OfflineAchievementQueue {
public:
    explicit OfflineAchievementQueue(GooglePlayAchievements& achievements);
    ~OfflineAchievementQueue();
    OfflineAchievementQueue(const OfflineAchievementQueue&) = delete;
    OfflineAchievementQueue& operator=(const OfflineAchievementQueue&) = delete;

    void QueueAchievement(const std::string& name, float progress, bool isIncrement);
    void ProcessQueue();

private:
    void HandleConnectivityChanged(bool isConnected);
    void TakeAnswer(const QueuedAchievement& reported, bool success);

    GooglePlayAchievements& m_achievements;
    std::size_t m_pendingAnswers = 0; // of the pass that is running
};
